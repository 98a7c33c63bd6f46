/*
 * Offers the colours, stroke width and font size that suit the current tool, and emits a changed
 * copy of the options for each choice. It keeps no options of its own: the parent has to pass the
 * emitted ones back through currentOptions for the choice to show. Tool and fold state decide
 * which colour property is being edited, and that property decides the palette and its columns.
 * Choices from the palette can also be remembered through AnnotationToolOptionsStorage, whose list
 * is mirrored in a signal here.
 */
import {
  Component,
  EventEmitter,
  Output,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColorPickerComponent } from '@/ui/widgets/color-picker/color-picker.component';
import { AnnotationTool, AnnotationToolOptions, RgbaColor } from '../public/pdf/annotation-tool';
import { AnnotationColorPalettes } from './annotation-color-palettes';
import { AnnotationToolOptionsStorage, AnnotationToolsInstance } from './annotation-tool-options-storage';
import { ApplePencilToggleComponent } from './apple-pencil-toggle.component';
import { NumberRangeComponent } from './number-range.component';
import { RadioButtonComponent } from './radio-button.component';
import { RgbaColorToStringPipe } from './rgba-color-to-string.pipe';

type ColorProperty = keyof AnnotationToolOptions['colors'];

const { baseColors, black, greyColors, highlightColors, transparent } = AnnotationColorPalettes;

/** The style of a tool or of an annotation: folded, the colours last used; unfolded, all there is to choose. */
@Component({
  selector: 'app-annotation-tool-options',
  imports: [
    ApplePencilToggleComponent,
    ColorPickerComponent,
    IconButtonComponent,
    NumberRangeComponent,
    RadioButtonComponent,
    RgbaColorToStringPipe,
    TranslatePipe,
  ],
  templateUrl: './annotation-tool-options.component.html',
  styleUrl: './annotation-tool-options.component.css',
  host: { '[class.is-ipad]': 'isIpad()', '[class.expanded]': 'expanded()' },
})
export class AnnotationToolOptionsComponent {
  private readonly annotationToolOptionsStorage = inject(AnnotationToolOptionsStorage);

  readonly instance = input.required<AnnotationToolsInstance>();
  readonly currentTool = input.required<AnnotationTool>();
  /**
   * Without options nothing is emitted, as there is nothing to copy and change.
   */
  readonly currentOptions = input<AnnotationToolOptions>();
  /**
   * Folding or unfolding is up to the parent, which hears of it through expandedChange. As with
   * the other flags, the bare attribute counts as true and the text "false" as false.
   */
  readonly expanded = input(false, { transform: booleanAttribute });
  /** Whether there may be a pencil. */
  readonly isIpad = input(false, { transform: booleanAttribute });
  readonly useApplePencil = input(false, { transform: booleanAttribute });
  /**
   * Off unless asked for: setColor then emits the colour but leaves the stored list alone.
   */
  readonly saveLastUsedColors = input(false, { transform: booleanAttribute });

  readonly currentOptionsChange = output<AnnotationToolOptions>();
  readonly expandedChange = output<boolean>();
  readonly useApplePencilChange = output<boolean>();
  /** Whoever listens gets a button to close in place of the one to fold. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- no element inside fires an event of that name
  @Output() readonly close = new EventEmitter<void>();

  protected readonly annotationToolStrokeWidthLimits = { min: 1, max: 20 };
  protected readonly annotationToolFontSizeLimits = { min: 5, max: 45 };
  /**
   * The text colour is missing here because currentColorProperty starts with it for free text.
   */
  protected readonly colorOptions: readonly { readonly value: ColorProperty; readonly labelTranslationKey: string }[] =
    [
      { value: 'strokeColor', labelTranslationKey: 'DOCUMENT_VIEWER.TOOLS.STROKE_COLOR' },
      { value: 'fillColor', labelTranslationKey: 'DOCUMENT_VIEWER.TOOLS.FILL_COLOR' },
    ];

  protected readonly hasFill = computed(() =>
    [AnnotationTool.RECTANGLE, AnnotationTool.CIRCLE].includes(this.currentTool()),
  );
  /**
   * Whatever has a fill has an outline too, so rectangle and circle count as well as freehand and
   * line; highlight and free text have no width.
   */
  protected readonly hasStrokeWidth = computed(
    () => this.hasFill() || [AnnotationTool.FREEHAND, AnnotationTool.LINE].includes(this.currentTool()),
  );
  protected readonly hasFontSize = computed(() => this.currentTool() === AnnotationTool.FREETEXT);

  /** Begins anew with each tool, and each time the panel was folded. */
  protected readonly currentColorProperty = linkedSignal<unknown, ColorProperty>({
    // The array is a new one on each run, so a change of tool or of fold state counts as a new
    // source and discards a property set in between, such as fillColor.
    source: () => [this.currentTool(), this.expanded()],
    computation: () => (this.hasFontSize() ? 'textColor' : 'strokeColor'),
  });
  protected readonly allColors = computed<readonly RgbaColor[]>(() => {
    // Only a fill can be chosen as transparent; the palettes below have no such colour.
    if (this.currentColorProperty() === 'fillColor') return [transparent, black, ...baseColors];
    return this.currentTool() === AnnotationTool.HIGHLIGHT ? highlightColors : [...baseColors, ...greyColors];
  });
  /**
   * Keeps the rows full. Fill has 2 + 7 = 9 colours, one row of nine; highlight has 4 × 7 = 28,
   * four rows of seven with one opacity each; the rest have 7 + 7 = 14, two rows of seven.
   */
  protected readonly columns = computed(() => (this.allColors().length % 9 === 0 ? 9 : 7));
  protected readonly currentColor = computed(() => this.currentOptions()?.colors[this.currentColorProperty()]);
  /**
   * Read again when tool or place changes. The storage is no signal, so a colour added there shows
   * only once setColor has set the list anew.
   */
  protected readonly lastUsedColors = linkedSignal(() =>
    this.annotationToolOptionsStorage.getLastUsedColors(this.currentTool(), this.instance()),
  );

  protected setColor(index: number): void {
    // The index counts within allColors as it is now, so the template has to show the colours in
    // that order.
    const color = this.allColors()[index];
    if (!color) return;
    this.change(color);
    // Transparent is applied but not remembered. Base colours have no opacity given, which is not
    // 0, so they are.
    if (!this.saveLastUsedColors() || color.a === 0) return;
    const [tool, instance] = [this.currentTool(), this.instance()];
    this.annotationToolOptionsStorage.addLastUsedColor(tool, color, instance);
    this.lastUsedColors.set(this.annotationToolOptionsStorage.getLastUsedColors(tool, instance));
  }
  protected setColorFromLastUsed(index: number): void {
    // Choosing from this list leaves its order as it is, so the buttons do not move under the
    // finger.
    const color = this.lastUsedColors()[index];
    if (color) this.change(color);
  }
  protected setNumber(change: Pick<AnnotationToolOptions, 'strokeWidth' | 'fontSize'>): void {
    const options = this.currentOptions();
    // Only the number given is replaced; colours and the other number are carried over.
    if (options) this.currentOptionsChange.emit({ ...options, ...change });
  }

  private change(color: RgbaColor): void {
    const options = this.currentOptions();
    if (!options) return;
    // Both levels are copied, so the object passed in stays unchanged and the other colour
    // properties survive.
    const colors = { ...options.colors, [this.currentColorProperty()]: color };
    this.currentOptionsChange.emit({ ...options, colors });
  }
}
