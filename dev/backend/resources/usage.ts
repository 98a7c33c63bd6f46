/*
 * Records study time and reports its total, for the user and for single studysets alike.
 */
import { readBody, type ApiRequest, type Route } from '../api.ts';
import { addStudyTime, studyTimeOf } from '../study-time.ts';

function addTimeslot({ account, body }: ApiRequest) {
  const { start_time: start, end_time: end } = readBody(body, ['start_time', 'end_time', 'feature', 'is_mobile']);
  // The time is added before the total is read, so the answer already includes this slot.
  addStudyTime(account, String(start), String(end));
  return { seconds_total: studyTimeOf(account) };
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'users/:userId/gamification/',
    // Both fields give the same total, without regard to the device.
    answer: ({ account }) => ({ seconds_total: studyTimeOf(account), seconds_total_mobile: studyTimeOf(account) }),
  },
  { method: 'POST', path: 'users/:userId/timeslots/', answer: addTimeslot },
  { method: 'POST', path: 'studysets/:studysetId/timeslots/', answer: addTimeslot },
];
