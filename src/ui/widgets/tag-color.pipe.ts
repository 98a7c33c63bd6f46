/*
 * Turns the colour id of a tag into one of six colour names.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { Tag } from '@/models/tag';

const TagColors = ['pink', 'orange', 'mint', 'denim', 'purple', 'teal'] as const;

@Pipe({ name: 'tagColor' })
export class TagColorPipe implements PipeTransform {
  transform({ colorId }: Pick<Tag, 'colorId'>): string {
    // Ids past the end start over: 6 gives 'pink', 8 gives 'mint'. The fallback catches what is no
    // index, such as -1.
    return TagColors[colorId % TagColors.length] ?? TagColors[0];
  }
}
