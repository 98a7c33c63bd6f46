/*
 * Checks EditedValue with answers that the test gives by hand. Saving types a text and leaves the
 * field at once; what goes out is queued in sent, and answer settles that request later, so late
 * and failed answers can be placed between other steps.
 */
import { signal } from '@angular/core';
import { EditedValue } from './edited-value';

describe('EditedValue', () => {
  const stored = signal('Mia');
  let field: EditedValue;
  let sent: { text: string; answer: (isStored: boolean) => Promise<void> }[];
  const save = (text: string) => {
    field.type(text);
    void field.save(text, () => {
      const { promise, resolve } = Promise.withResolvers<boolean>();
      const answer = async (isStored: boolean) => {
        if (isStored) stored.set(text);
        resolve(isStored);
        await new Promise((done) => setTimeout(done));
      };
      sent.push({ text, answer });
      return promise;
    });
  };

  beforeEach(() => {
    stored.set('Mia');
    field = new EditedValue(stored);
    sent = [];
  });

  it('keeps what is being typed when an earlier change is stored late', async () => {
    save('Mar');
    field.type('Mara');
    await sent[0]?.answer(true);
    expect(field.shown()).toBe('Mara');
    save('Mara');
    await sent[1]?.answer(true);
    stored.set('Marie');
    expect(field.shown()).toBe('Marie');
  });

  it('sends a text once, again after a failure, and the first one when a change is taken back too late', async () => {
    save('Mia');
    save('Lea');
    save('Lea');
    await sent[0]?.answer(false);
    expect(field.shown()).toBe('Lea');
    save('Lea');
    // Mia is still what is stored, yet it has to go out: Lea is on its way and would otherwise be
    // stored last.
    save('Mia');
    await sent[1]?.answer(true);
    expect(field.shown()).toBe('Mia');
    expect(sent.map(({ text }) => text)).toEqual(['Lea', 'Lea', 'Mia']);
  });
});
