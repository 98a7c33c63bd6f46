import { ComponentFixture, TestBed } from '@angular/core/testing';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { StudysetCardFavoriteSectionComponent } from './studyset-card-favorite-section.component';

let fixture: ComponentFixture<StudysetCardFavoriteSectionComponent>;
const studyset = StudysetFactory.create({ id: 1, consumerCount: 4, contributionGroup: ContributionGroup.CONSUMER });

function pass(changes: Partial<Studyset>): void {
  fixture.componentRef.setInput('studyset', { ...studyset, ...changes });
  fixture.detectChanges();
}
function notify(studysetId: number, isFavorite: boolean): void {
  TestBed.inject(StudysetMessageService).sendOnFavoriteStateChangedForStudysetWithId({ studysetId, isFavorite });
  fixture.detectChanges();
}
function shown(): string {
  const heart = fixture.nativeElement.querySelector('[role=checkbox]').getAttribute('aria-checked');
  return `${fixture.nativeElement.textContent.trim()} ${heart}`;
}

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: TranslationService, useValue: { get: String } }] });
  fixture = TestBed.createComponent(StudysetCardFavoriteSectionComponent);
  pass({});
});

it('counts a new favourite once, though the studyset and its count follow one after the other', () => {
  notify(1, true);
  expect(shown()).toBe('5 true');
  pass({ isFavorite: true });
  expect(shown()).toBe('5 true');
  pass({ isFavorite: true, consumerCount: 5 });
  expect(shown()).toBe('5 true');
});

it('takes a refused favourite back, and follows no other studyset', () => {
  notify(2, true);
  expect(shown()).toBe('4 false');
  notify(1, true);
  notify(1, false);
  expect(shown()).toBe('4 false');
});
