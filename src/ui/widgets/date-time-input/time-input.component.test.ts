import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { TimeInputComponent } from './time-input.component';

it('starts at the next quarter of an hour, and tells this and every time that it is given', () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 30, 23, 50) });
  const translationService = { language$: EMPTY, get: (key: string) => key };
  TestBed.configureTestingModule({ providers: [{ provide: TranslationService, useValue: translationService }] });
  const fixture = TestBed.createComponent(TimeInputComponent);
  const told: string[] = [];
  fixture.componentInstance.timeChange.subscribe((time) => told.push(time));
  for (const time of [undefined, '18:00:00', '', 'soon', '7:5']) {
    fixture.componentRef.setInput('time', time);
    fixture.detectChanges();
  }
  expect(told).toEqual(['00:00', '18:00', '7:5']);
  expect(fixture.nativeElement.textContent).toContain('7:05');
  vi.useRealTimers();
});
