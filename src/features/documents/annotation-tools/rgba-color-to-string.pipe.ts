/*
 * Turns colours into CSS strings, one or a whole list, in templates or through the plain function.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { RgbaColor } from '../public/pdf/annotation-tool';

/**
 * A missing opacity counts as 1: { r: 0, g: 142, b: 255 } gives rgba(0, 142, 255, 1).
 */
export const rgbaColorToString = ({ r, g, b, a = 1 }: RgbaColor): string =>
  a === 0 ? 'transparent' : `rgba(${r}, ${g}, ${b}, ${a})`;

/** As CSS has it. */
@Pipe({ name: 'rgbaColorToString' })
export class RgbaColorToStringPipe implements PipeTransform {
  transform(color: readonly RgbaColor[]): string[];
  transform(color: RgbaColor | undefined): string;
  transform(color: RgbaColor | readonly RgbaColor[] | undefined): string | string[] {
    if (!color) return '';
    // An array has no property r, which tells the two apart.
    return 'r' in color ? rgbaColorToString(color) : color.map(rgbaColorToString);
  }
}
