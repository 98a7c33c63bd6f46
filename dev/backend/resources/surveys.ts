/*
 * Accepts survey answers without storing them, and ends the NPS survey for a user by taking its
 * group out of the feature groups.
 */
import { readBody, type Route } from '../api.ts';

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'survey-response/',
    answer: ({ body, account }) => {
      readBody(body, ['survey_id', 'survey_responses']);
      return { id: account.id };
    },
  },
  {
    method: 'POST',
    path: 'users/:userId/remove-nps-survey/',
    answer: ({ body, account }) => {
      readBody(body, []);
      const groups = account.user['feature_groups'] as readonly string[];
      // Other groups stay, and repeating the call changes nothing.
      account.user = { ...account.user, feature_groups: groups.filter((group) => group !== 'nps_survey') };
      return {};
    },
  },
];
