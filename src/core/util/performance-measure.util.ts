/** Measures once how long something takes, from its creation on. Two at a time need different names. */
export class PerformanceMeasureUtil {
  constructor(private readonly name: string) {
    performance.mark(`${name}_START`);
  }

  /** Milliseconds, or nothing when it has been measured before. */
  measure(): number | undefined {
    const [start, end] = [`${this.name}_START`, `${this.name}_END`];
    if (!performance.getEntriesByName(start).length) {
      console.warn(`PerformanceMeasureUtil: No start mark found for ${this.name}.`);
      return undefined;
    }
    performance.mark(end);
    performance.measure(this.name, start, end);
    const duration = performance.getEntriesByName(this.name, 'measure')[0]?.duration ?? 0;
    performance.clearMarks(start);
    performance.clearMarks(end);
    performance.clearMeasures(this.name);
    return duration;
  }
}
