/** How large the platform is, for texts that mention it. */
export const benchmarks = {
  totalUsers: 850_000,
  totalPupilExcercises: 20_000,
  totalSharedStudysets: 2_000_000,
  totalFlashcardMillions: 62,
} as const;
