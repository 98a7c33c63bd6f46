/*
 * Shows one event of a study plan, with its date and its reminders as short texts. Both texts are
 * computed from the same required input, so they follow when the event changes. Taps go to one of
 * two services: one navigates to a studyset by its id, the other opens the menu in which the event
 * is edited or deleted. The card keeps no state of its own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { CalendarDate } from '@/models/calendar-date';
import { StudyplanEvent } from '@/models/studyplan-event';
import { NavigationService } from '@/session/navigation.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { StudyplanEventContextMenuService } from '../studyplan-event-context-menu.service';

@Component({
  selector: 'app-studyplan-event-card',
  imports: [IconButtonComponent, LinkButtonComponent, TranslatePipe],
  templateUrl: './studyplan-event-card.component.html',
  styleUrl: './studyplan-event-card.component.css',
})
export class StudyplanEventCardComponent {
  readonly studyplanEvent = input.required<StudyplanEvent>();

  private readonly navigationService = inject(NavigationService);
  private readonly studyplanEventContextMenuService = inject(StudyplanEventContextMenuService);
  private readonly translationService = inject(TranslationService);

  /** "05.03.2024" in every language. */
  protected readonly date = computed(() =>
    CalendarDate.toText(CalendarDate.fromText(this.studyplanEvent().date)).split('-').reverse().join('.'),
  );
  /** "09:00 (Mo,We)", or empty. */
  protected readonly reminders = computed(() => {
    // The default stands in when the event has no days, so that map below has a list to work on.
    const { reminderTime, reminderDays = [] } = this.studyplanEvent();
    if (!reminderTime) return '';
    const weekDays = this.translationService.getWeekDays();
    // Days count from 1 and the array from 0, so day 1 reads index 0. A time of "09:00:00" is cut
    // to "09:00", and the names to their first two letters. A day outside the array becomes an
    // empty entry instead of an error.
    return `${reminderTime.slice(0, 5)} (${reminderDays.map((day) => weekDays[day - 1]?.slice(0, 2)).join()})`;
  });

  protected goToStudyset(studysetId: number): void {
    void this.navigationService.navigateForwardToStudyset(studysetId);
  }
  protected openContextMenu(): void {
    void this.studyplanEventContextMenuService.openContextMenu(this.studyplanEvent());
  }
}
