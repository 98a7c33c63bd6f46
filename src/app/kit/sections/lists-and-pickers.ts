/*
 * Groups the examples for choosing or entering a value, from menus and selection lists to number,
 * date and time inputs.
 */
import { DateInputExample } from '../examples/date-input.example';
import { FeedbackFooterExample } from '../examples/feedback-footer.example';
import { FilterDialogExample } from '../examples/filter-dialog.example';
import { InfiniteScrollExample } from '../examples/infinite-scroll.example';
import { MenuExample } from '../examples/menu.example';
import { NumberInputExample } from '../examples/number-input.example';
import { SelectionListExample } from '../examples/selection-list.example';
import { SmallControlsExample } from '../examples/small-controls.example';
import { TimeInputExample } from '../examples/time-input.example';
import type { KitSection } from './kit-section';

/**
 * SmallControlsExample brings four widgets of its own, among them the colour picker and the
 * collapsible, so look there before adding a separate example for one.
 */
export const ListsAndPickersSection: KitSection = {
  name: 'lists-and-pickers',
  examples: [
    SelectionListExample,
    MenuExample,
    NumberInputExample,
    DateInputExample,
    TimeInputExample,
    FilterDialogExample,
    SmallControlsExample,
    FeedbackFooterExample,
    InfiniteScrollExample,
  ],
};
