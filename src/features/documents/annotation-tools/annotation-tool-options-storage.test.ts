/*
 * Checks that a style or colour saved for one place leaves the other place with its defaults,
 * which the expected values spell out, so nothing may be stored for these tools when a test
 * starts.
 */
import { TestBed } from '@angular/core/testing';
import { AnnotationTool } from '../public/pdf/annotation-tool';
import { AnnotationToolOptionsStorage, AnnotationToolsInstance } from './annotation-tool-options-storage';

const { DOCUMENT_VIEWER, SKETCH } = AnnotationToolsInstance;
const { FREEHAND, FREETEXT } = AnnotationTool;

test('each place remembers the style of its own tools', () => {
  const storage = TestBed.inject(AnnotationToolOptionsStorage);
  const thickBlue = { colors: { strokeColor: { r: 0, g: 142, b: 255 } }, strokeWidth: 10 };
  storage.saveToolOptions(FREEHAND, thickBlue, DOCUMENT_VIEWER);
  expect(storage.getToolOptions(FREEHAND, DOCUMENT_VIEWER)).toEqual(thickBlue);
  expect(storage.getToolOptions(FREEHAND, SKETCH)).toEqual({
    colors: { strokeColor: { r: 250, g: 50, b: 86 } },
    strokeWidth: 4,
  });
});

test('the five colours last used come first, each once', () => {
  const storage = TestBed.inject(AnnotationToolOptionsStorage);
  // Black and the first four base colours, five in all, so others holds two.
  const [black, red, yellow, ...others] = storage.getLastUsedColors(FREETEXT, SKETCH);
  storage.addLastUsedColor(FREETEXT, yellow!, SKETCH);
  // Yellow moves from third to first and the list stays at five, as its old entry is dropped.
  expect(storage.getLastUsedColors(FREETEXT, SKETCH)).toEqual([yellow, black, red, ...others]);
  // The same without its opacity is another
  const newBlack = { r: 0, g: 0, b: 0 };
  storage.addLastUsedColor(FREETEXT, newBlack, SKETCH);
  // newBlack does not count as black, which makes six colours, and the last of others falls out.
  expect(storage.getLastUsedColors(FREETEXT, SKETCH)).toEqual([newBlack, yellow, black, red, others[0]]);
  expect(storage.getLastUsedColors(FREETEXT, DOCUMENT_VIEWER)[0]).toEqual(black);
});
