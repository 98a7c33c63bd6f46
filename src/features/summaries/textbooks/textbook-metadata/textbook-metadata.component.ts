import { Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Textbook } from '@/models/textbook';

/** Cover, title and facts of a textbook; what it contains stands beside the title. */
@Component({
  selector: 'app-textbook-metadata',
  imports: [TranslatePipe],
  templateUrl: './textbook-metadata.component.html',
  styleUrl: './textbook-metadata.component.css',
  host: { '[class.card-layout]': 'cardLayout()' },
})
export class TextbookMetadataComponent {
  readonly textbook = input.required<Textbook>();
  readonly showExerciseCount = input(false, { transform: booleanAttribute });
  readonly cardLayout = input(false, { transform: booleanAttribute });
}
