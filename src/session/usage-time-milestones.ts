/** A total usage time that the outside services hear of. */
interface UsageTimeMilestone {
  readonly seconds: number;
  /** Of the names of its events, such as "10min" or "4h". */
  readonly suffix: string;
  readonly singularEvent?: string;
  readonly facebookEvent?: string;
}

const MINUTES = [5, 10, 15, 20, 30, 40, 50, 60, 90, 120, 150, 180];
const HOURS = [4, 6, 8, 10, 15, 20, 25, 30, 40, 60, 80, 100];

/** What was agreed with the advertisers; follows no rule. */
const ADVERTISING_EVENTS: Readonly<Record<string, Pick<UsageTimeMilestone, 'singularEvent' | 'facebookEvent'>>> = {
  '10min': { singularEvent: 'timetracking-10min', facebookEvent: 'EVENT_NAME_ACHIEVED_LEVEL' },
  '20min': { facebookEvent: 'timetracking-20min' },
  '30min': { singularEvent: 'timetracking-30min', facebookEvent: 'timetracking-30min' },
  '60min': { singularEvent: 'timetracking-60min' },
};

export const UsageTimeMilestones: readonly UsageTimeMilestone[] = [
  ...MINUTES.map((minutes) => ({ seconds: minutes * 60, suffix: `${minutes}min` })),
  ...HOURS.map((hours) => ({ seconds: hours * 3600, suffix: `${hours}h` })),
].map((milestone) => ({ ...milestone, ...ADVERTISING_EVENTS[milestone.suffix] }));
