/** Animated pictures for moments that deserve one. */
export const EmoteGif = {
  CONFETTI_BALL: 'assets/gifs/emotes/confetti_ball.gif',
  DIRECT_HIT: 'assets/gifs/emotes/direct_hit.gif',
  PARTY_POPPER: 'assets/gifs/emotes/party_popper.gif',
  PARTYING_FACE: 'assets/gifs/emotes/partying_face.gif',
  SMILING_FACE_WITH_HALO: 'assets/gifs/emotes/smiling_face_with_halo.gif',
  STAR_STRUCK: 'assets/gifs/emotes/star_struck.gif',
  TROPHY: 'assets/gifs/emotes/trophy.gif',
  SMILING_FACE_WITH_SUNGLASSES: 'assets/gifs/emotes/smiling_face_with_sunglasses.gif',
  FIRE: 'assets/gifs/emotes/fire.gif',
  ROCKET: 'assets/gifs/emotes/rocket.gif',
  HUNDRED_POINTS: 'assets/gifs/emotes/hundred_points.gif',
  HUGGING_FACE: 'assets/gifs/emotes/hugging_face.gif',
  COWBOY_HAT_FACE: 'assets/gifs/emotes/cowboy_hat_face.gif',
  RELIEVED_FACE: 'assets/gifs/emotes/relieved_face.gif',
  HANDSHAKE: 'assets/gifs/emotes/handshake.gif',
  EYES: 'assets/gifs/emotes/eyes.gif',
  FACE_WITH_MONOCLE: 'assets/gifs/emotes/face_with_monocle.gif',
  THINKING_FACE: 'assets/gifs/emotes/thinking_face.gif',
  EXPLODING_HEAD: 'assets/gifs/emotes/exploding_head.gif',
  COLD_FACE: 'assets/gifs/emotes/cold_face.gif',
  BEAMING_FACE_WITH_SMILING_EYES: 'assets/gifs/emotes/beaming_face_with_smiling_eyes.gif',
  CLAPPING_HANDS: 'assets/gifs/emotes/clapping_hands.gif',
  FLEXED_BICEPS: 'assets/gifs/emotes/flexed_biceps.gif',
  RAISING_HANDS: 'assets/gifs/emotes/raising_hands.gif',
  THUMBS_UP: 'assets/gifs/emotes/thumbs_up.gif',
  HEAR_NO_EVIL_MONKEY: 'assets/gifs/emotes/hear_no_evil_monkey.gif',
  SEE_NO_EVIL_MONKEY: 'assets/gifs/emotes/see_no_evil_monkey.gif',
  SPEAK_NO_EVIL_MONKEY: 'assets/gifs/emotes/speak_no_evil_monkey.gif',
  UPSIDE_DOWN_FACE: 'assets/gifs/emotes/upside_down_face.gif',
  BACKHAND_INDEX_POINTING_RIGHT: 'assets/gifs/emotes/backhand_index_pointing_right.gif',
} as const;
/**
 * The union of all paths above, under the same name as the object, so one import serves as both
 * value and type. `keyof typeof` gives the keys, and indexing with them gives the values:
 * EmoteGif.FIRE has the type 'assets/gifs/emotes/fire.gif'. This rests on `as const`; without it
 * each value would widen to string and any text would be accepted. A new entry joins the union by
 * itself.
 */
export type EmoteGif = (typeof EmoteGif)[keyof typeof EmoteGif];

/** The mood by which a screen picks an emote. */
export const EmoteSentiment = { POSITIVE: 'positive', NEGATIVE: 'negative' } as const;
/**
 * Built the same way, it comes to 'positive' | 'negative'. A variable of this type takes
 * EmoteSentiment.POSITIVE or the literal 'positive', but not the key name 'POSITIVE' and not a
 * plain string.
 */
export type EmoteSentiment = (typeof EmoteSentiment)[keyof typeof EmoteSentiment];
