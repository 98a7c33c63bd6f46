import { expect, test } from './journey.ts';
import { logIn } from './log-in.ts';

test('flashcards come from a text, which stays until they are there', async ({ page }) => {
  const account = await logIn(page, { like: 'oliver' });
  const id = await account.addStudyset({ name: 'Memory', cards: ['Recall | To remember'] });
  await page.goto(`/studyset/${id}`);
  const choose = async (option: string) => {
    await page.getByTestId(`creation-${option}`).click();
    await expect(page.getByTestId(`creation-${option}`)).toHaveCount(0);
  };
  await page.locator('#create-flashcards-button:visible').click();
  await choose('topic_select');
  await choose('generate_from_text');

  const text = page.getByTestId('generation-text');
  const generate = page.getByTestId('generate-flashcards');
  await text.fill('x'.repeat(150));
  await expect(generate).toBeDisabled();
  await text.fill('x'.repeat(3001));
  await expect(page.getByText('That’s too long.')).toBeVisible();
  await expect(generate).toBeDisabled();
  await text.fill('Working memory holds a few things for a short time. '.repeat(4));

  await account.answer({ path: 'studysets/:id/flashcards/bulk-generate/', status: 500, times: 1 });
  await generate.click();
  await page.getByText('We couldn’t create your flashcards.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await generate.click();
  await expect(text).toHaveCount(0);
  await expect(page.getByText('5 flashcards created')).toBeVisible();

  // A topic each, and one message for all of them
  await page.locator('#create-flashcards-button:visible').click();
  await choose('topic_select');
  await choose('generate_from_topic');
  await generate.dblclick();
  await expect(page.getByText('25 flashcards created')).toBeVisible();

  await page.locator('#create-flashcards-button:visible').click();
  await choose('manually');
  await expect(page).toHaveURL(new RegExp(`studyset/${id}/flashcards/create\\?source=flashcards-tab`));
});
