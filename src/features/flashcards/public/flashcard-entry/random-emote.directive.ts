/*
 * Gives an image a random picture that suits the sentiment it is bound to. The draw sits in a
 * computed signal, so the picture holds until the sentiment changes or a new element is created.
 */
import { Directive, computed, input } from '@angular/core';
import { randomInt } from '@/core/util/functions';
import { EmoteGif, EmoteSentiment } from '@/ui/kit/emotes/emote-gif';

const NegativeEmotes = [
  EmoteGif.EXPLODING_HEAD,
  EmoteGif.UPSIDE_DOWN_FACE,
  EmoteGif.EYES,
  EmoteGif.HEAR_NO_EVIL_MONKEY,
  EmoteGif.SEE_NO_EVIL_MONKEY,
  EmoteGif.SPEAK_NO_EVIL_MONKEY,
];
const PositiveEmotes = [
  EmoteGif.BEAMING_FACE_WITH_SMILING_EYES,
  EmoteGif.CLAPPING_HANDS,
  EmoteGif.FIRE,
  EmoteGif.FLEXED_BICEPS,
  EmoteGif.HUNDRED_POINTS,
  EmoteGif.RAISING_HANDS,
  EmoteGif.ROCKET,
  EmoteGif.SMILING_FACE_WITH_HALO,
  EmoteGif.SMILING_FACE_WITH_SUNGLASSES,
  EmoteGif.STAR_STRUCK,
  EmoteGif.THUMBS_UP,
  EmoteGif.PARTY_POPPER,
  EmoteGif.CONFETTI_BALL,
  EmoteGif.PARTYING_FACE,
  EmoteGif.HANDSHAKE,
];

/** Another picture for every verdict: `<img alt="" [appRandomEmote]="EmoteSentiment.POSITIVE" />` */
@Directive({ selector: 'img[appRandomEmote]', host: { '[src]': 'emote()' } })
export class RandomEmoteDirective {
  readonly appRandomEmote = input.required<EmoteSentiment>();

  /**
   * Drawn in the host binding itself, the picture could change with every change detection.
   */
  protected readonly emote = computed(() => {
    // Whatever is not negative gets a positive picture.
    const emotes = this.appRandomEmote() === EmoteSentiment.NEGATIVE ? NegativeEmotes : PositiveEmotes;
    // The index has to stay below the length: 0 to 5 for the six negative pictures. Two draws can
    // give the same one.
    return emotes[randomInt(emotes.length)];
  });
}
