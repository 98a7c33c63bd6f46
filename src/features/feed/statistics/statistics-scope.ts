/** The length of time that one point of a chart stands for. */
export type StatisticsScope = 'daily' | 'weekly' | 'monthly';
