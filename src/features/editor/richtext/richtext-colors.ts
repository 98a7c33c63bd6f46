/**
 * Holds the colours that texts and backgrounds can be given. The two longer lists join the same
 * three rows of seven, each in its own order.
 */
const DarkColors = ['#D10044', '#C84801', '#B78503', '#00A84C', '#03777B', '#06528F', '#000A64'];
const MediumColors = ['#FA3273', '#F44D4A', '#EEAB00', '#00C75A', '#00A5AA', '#1478C8', '#0A3282'];
const BrightColors = ['#FF5959', '#FFD600', '#FAFF00', '#66FF7A', '#59B5FF', '#9188FF', '#FF5AE4'];

/** Of a flashcard, beginning with whatever colour the theme gives to texts. */
export const richtextSmallTextColors: readonly string[] = [
  'var(--clr-text-default, #000000)',
  '#FA3F6E',
  '#F5A623',
  '#00DCB4',
  '#1478C8',
  '#4C56C7',
  '#0A3282',
];
/** Of a summary. */
export const richtextTextColors: readonly string[] = [
  ...['#000000', '#333343', '#636B7E', '#BBBFC9', '#FFFFFF'],
  ...DarkColors,
  ...MediumColors,
  ...BrightColors,
];
/**
 * Goes from bright to dark, the reverse of the text colours. The first entry is the word that
 * normalizeColor returns for a background without colour.
 */
export const richtextBackgroundColors: readonly string[] = [
  'transparent',
  ...BrightColors,
  ...MediumColors,
  ...DarkColors,
  '#000000',
];
