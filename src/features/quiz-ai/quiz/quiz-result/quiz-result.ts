/*
 * Rates a quiz: correct answers become a whole percentage, which picks a bucket, which in turn is
 * the key to the animations that suit it.
 */
import { Studyset } from '@/models/studyset';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';

export interface QuizScore {
  readonly studyset: Studyset;
  readonly correctAnswersCount: number;
  readonly totalFlashcardsCount: number;
  /** Answers that the AI did not judge do not count. */
  readonly reviewsSkipped: number;
  readonly reviewsWithErrors: number;
}

/** By the percentage from which they are shown, the highest first. */
const Buckets = [100, 90, 70, 50, 20, 0] as const;
export type ResultBucket = (typeof Buckets)[number];

/**
 * Each bucket needs a list, or this does not compile, and no list may be empty, as one entry is
 * picked from it at random.
 */
export const QuizResultAnimations: Readonly<Record<ResultBucket, readonly EmoteGif[]>> = {
  100: [EmoteGif.HUNDRED_POINTS],
  90: [
    EmoteGif.CONFETTI_BALL,
    EmoteGif.DIRECT_HIT,
    EmoteGif.HUNDRED_POINTS,
    EmoteGif.PARTY_POPPER,
    EmoteGif.PARTYING_FACE,
    EmoteGif.SMILING_FACE_WITH_HALO,
    EmoteGif.STAR_STRUCK,
    EmoteGif.TROPHY,
    EmoteGif.SMILING_FACE_WITH_SUNGLASSES,
    EmoteGif.FIRE,
    EmoteGif.ROCKET,
  ],
  70: [EmoteGif.SMILING_FACE_WITH_SUNGLASSES, EmoteGif.HUGGING_FACE, EmoteGif.ROCKET, EmoteGif.SMILING_FACE_WITH_HALO],
  50: [EmoteGif.COWBOY_HAT_FACE, EmoteGif.RELIEVED_FACE, EmoteGif.HANDSHAKE],
  20: [EmoteGif.EYES, EmoteGif.FACE_WITH_MONOCLE, EmoteGif.THINKING_FACE, EmoteGif.EXPLODING_HEAD],
  0: [EmoteGif.COLD_FACE, EmoteGif.EXPLODING_HEAD],
};

/**
 * No questions give 0 instead of NaN. Rounding can lift a score into the next bucket: 299 of 300
 * gives 100.
 */
export function getCorrectPercentage(correctCount: number, questionCount: number): number {
  return questionCount ? Math.round((correctCount / questionCount) * 100) : 0;
}

/**
 * The first threshold reached wins, so the descending order matters: 75 gives 70. NaN or a
 * negative number matches none and falls back to 0.
 */
export function getResultBucket(percentage: number): ResultBucket {
  return Buckets.find((bucket) => percentage >= bucket) ?? 0;
}
