/*
 * Opens a context menu and two bottom-sheet selections from buttons and writes down what each one
 * answers. The handlers all take the same path: await the service, then pass the answer to note,
 * which appends it to a shared signal. The output element joins that list with commas, so answers
 * appear in the order in which they arrive.
 */
import { Component, inject, signal } from '@angular/core';
import { addIcons } from 'ionicons';
import { cameraOutline, imagesOutline } from 'ionicons/icons';
import { LanguageOptions } from '@/core/i18n/language-options';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { ExampleComponent } from '../example.component';

// Runs once when the module loads, before a sheet can ask for an icon. Ionicons also registers a
// camel-case key in kebab case, which is why 'camera-outline' in choosePicture finds
// cameraOutline.
addIcons({ cameraOutline, imagesOutline });

@Component({
  selector: 'app-sheets-example',
  imports: [ButtonComponent, ExampleComponent],
  template: `
    <app-example name="Context menu" usage="const key = await contextMenuService.showContextMenu(options)">
      <button uiButton secondaryAccent type="button" (click)="openMenu()">Actions</button>
    </app-example>
    <app-example
      name="Bottom-sheet selection"
      usage="const option = await selectModalService.showBottomSheetSelection({ options, selectedValue })"
    >
      <button uiButton secondaryAccent type="button" (click)="chooseLanguage()">Language</button>
      <button uiButton secondaryAccent type="button" (click)="choosePicture()">Picture</button>
      <output data-cy="sheets-log">{{ log().join(', ') }}</output>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SheetsExample {
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly selectModalService = inject(SelectModalService);
  protected readonly log = signal<readonly string[]>([]);

  protected async openMenu(): Promise<void> {
    // The middle entry passes a long German sentence where the others pass a key. Only the delete
    // entry is marked destructive and brings a text for a confirmation.
    const key = await this.contextMenuService.showContextMenu([
      { key: 'edit', translationKey: 'GLOBAL.EDIT', iconClass: 'app-icon-edit' },
      {
        key: 'exam',
        translationKey: 'Wahrscheinlichkeitsverteilungen in die Wiederholung aufnehmen',
        iconClass: 'app-icon-calendar',
      },
      {
        key: 'delete',
        translationKey: 'GLOBAL.DELETE',
        iconClass: 'app-icon-trash',
        isDestructive: true,
        confirmTranslationKey: 'PROFILE.DELETE_ACCOUNT_WARNING',
      },
    ]);
    this.note(key);
  }

  protected async chooseLanguage(): Promise<void> {
    const language = await this.selectModalService.showBottomSheetSelection({
      options: LanguageOptions,
      selectedValue: 'en',
      cssClass: 'auto-height-modal',
    });
    // An undefined result passes through the optional chaining, and the log then shows the word
    // undefined.
    this.note(language?.value);
  }

  protected async choosePicture(): Promise<void> {
    const source = await this.selectModalService.showBottomSheetSelection({
      titleTranslationKey: 'IMAGE_UPLOAD.PHOTO_LIBRARY',
      options: [
        { value: 0, translationKey: 'IMAGE_UPLOAD.CAMERA', icon: 'camera-outline' },
        { value: 1, translationKey: 'IMAGE_UPLOAD.PHOTO_LIBRARY', icon: 'images-outline', isDisabled: true },
      ],
    });
    // The value 0 is a real answer here: ?. stops only at null and undefined, so the camera is
    // noted as "0".
    this.note(source?.value);
  }

  private note(answer: unknown): void {
    // Builds a new array because a signal compares by identity; pushing into the old one would not
    // refresh the output. The template string turns numbers and undefined into text.
    this.log.update((answers) => [...answers, `${answer}`]);
  }
}
