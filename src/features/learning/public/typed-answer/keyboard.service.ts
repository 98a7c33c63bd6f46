/*
 * Answers questions about keyboard events and handles line breaks at the end of a text, without
 * any state of its own. The checks are arrow functions in fields, so they also work when passed on
 * without the service.
 */
import { Injectable } from '@angular/core';

/** Physical keys. The keypad's Enter is another one. */
export const KeyboardCode = { ENTER: 'Enter', K: 'KeyK', SPACE: 'Space' } as const;
/** Characters, whichever key gives them. */
export const NumberKey = { NUMBER_1: '1', NUMBER_2: '2', NUMBER_3: '3', NUMBER_4: '4' } as const;

/**
 * Adding and recognising must share this sequence. A text that ends in a lone '\n' does not count
 * as ending with a line break.
 */
const LINE_BREAK = '\r\n';

@Injectable({ providedIn: 'root' })
export class KeyboardService {
  isEnter = ({ code }: KeyboardEvent): boolean => code === KeyboardCode.ENTER;
  isSpace = ({ code }: KeyboardEvent): boolean => code === KeyboardCode.SPACE;
  isK = ({ code }: KeyboardEvent): boolean => code === KeyboardCode.K;
  is1 = ({ key }: KeyboardEvent): boolean => key === NumberKey.NUMBER_1;
  is2 = ({ key }: KeyboardEvent): boolean => key === NumberKey.NUMBER_2;
  is3 = ({ key }: KeyboardEvent): boolean => key === NumberKey.NUMBER_3;
  is4 = ({ key }: KeyboardEvent): boolean => key === NumberKey.NUMBER_4;
  isHoldingShift = ({ shiftKey }: KeyboardEvent): boolean => shiftKey;
  isHoldingCommand = ({ metaKey }: KeyboardEvent): boolean => metaKey;
  isHoldingControl = ({ ctrlKey }: KeyboardEvent): boolean => ctrlKey;
  /**
   * Command on a Mac, Control elsewhere, but either one will do on any platform.
   */
  isHoldingCommandOrControl = ({ metaKey, ctrlKey }: KeyboardEvent): boolean => metaKey || ctrlKey;

  addLineBreak = (text: string): string => text + LINE_BREAK;
  isEndingWithLineBreak = (text: string): boolean => text.endsWith(LINE_BREAK);
}
