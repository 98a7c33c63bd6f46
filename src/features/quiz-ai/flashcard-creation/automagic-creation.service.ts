/*
 * Gets topic suggestions for a new studyset by sending the AI a prompt filled with the studyset's
 * name and the user's schooling. The user, the countries and the first main topic are gathered
 * into prompt values first, then the request goes out, and finally the answer's text is cut into
 * plain names. Pupils and students are described by different fields but under the same keys, so
 * one template serves both.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom, forkJoin, map, retry, switchMap, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { CountryService } from '@/data/api/countries/country.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Degree } from '@/models/degree';
import { getMaintopicEventName } from '@/models/maintopic';
import { User } from '@/models/user';
import { isPupil } from '@/models/user-predicates';
import { ChatGptPromptService } from '../public/chat-gpt-prompt.service';
import { GenericChatGptService } from '../public/generic-chat-gpt.service';

/** As the prompt names them. */
const DegreeNames: Readonly<Record<Degree, string>> = {
  [Degree.OTHER]: '',
  [Degree.BACHELOR]: 'Bachelor degree',
  [Degree.MASTER]: 'Master degree',
  [Degree.PHD]: 'PhD degree',
  [Degree.STAATSEXAMEN]: 'Staatsexamen degree',
  [Degree.DIPLOM]: 'Diploma degree',
  [Degree.MAGISTER]: 'Magister degree',
};

/** Asks the AI what somebody like the user has to learn. */
@Injectable({ providedIn: 'root' })
export class AutomagicCreationService {
  private readonly chatGptPromptService = inject(ChatGptPromptService);
  private readonly countryService = inject(CountryService);
  private readonly genericChatGptService = inject(GenericChatGptService);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /**
   * Read once, when the service is created. No entry or the text "false" means off, and any other
   * text, such as "true", means on.
   */
  private readonly shouldTransformToContent = !['false', null].includes(
    localStorage.getItem('automatic-creation-should-transform-locally'),
  );

  /** Names of about ten topics. Fails when the AI has given no answer three times. */
  async getTopicsForStudyset(studysetName: string): Promise<string[]> {
    const values = await this.describeUser();
    const message = this.chatGptPromptService.getChatGptInput(
      {
        role: 'system',
        template: 'topics_suggestions',
        values: { ...this.chatGptPromptService.getLanguageParam(), studyset_name: studysetName, ...values },
      },
      { shouldTransformToContent: this.shouldTransformToContent },
    );
    // Nothing is sent yet: the request depends on the subscription below, which lets retry repeat
    // it.
    const answers$ = this.genericChatGptService.getChatCompletions({
      messages: [message],
      feature: 'automagic-creation',
    });
    try {
      // Two retries after the first attempt make three in all. An answer without messages is no
      // failure: the missing content falls back to an empty text and gives an empty list.
      const [answer] = await firstValueFrom(answers$.pipe(retry(2)));
      return toTopics(answer?.content);
    } catch (error) {
      // Logged here and thrown again, so that the caller can still tell a failure from an empty
      // list.
      this.loggerService.error('Error while getting courses', error);
      throw error;
    }
  }

  private describeUser() {
    // forkJoin delivers only when both sources have completed, so the lookup in the store needs
    // its take(1) or this would keep waiting. The outer one settles on the user as of now.
    return firstValueFrom(
      this.userStoreFacade.user$.pipe(
        take(1),
        switchMap((user) =>
          forkJoin({
            countries: this.countryService.getAllCountries(),
            subject: this.maintopicsStoreFacade.maintopicById(user.maintopicIds?.[0]).pipe(take(1)),
          }).pipe(
            map(({ countries, subject }) => {
              // The English name is used whatever the user's language, and an unknown country
              // gives an empty name. Bavaria's pupil in the tests becomes "Bayern (Germany)".
              const country = countries.find(({ id }) => id === user.countryId)?.nameLocalized['en'] ?? '';
              return {
                ...describeSchooling(user, getMaintopicEventName(subject)),
                country: `${user.stateName ?? ''} (${country})`,
              };
            }),
          ),
        ),
      ),
    );
  }
}

/** The values of the prompt. What the user has not told stays empty. */
function describeSchooling(user: User, subjectName: string) {
  // Pupils have no field of study, but the key stays with an empty text so that the template finds
  // each of its values.
  if (isPupil(user))
    return {
      degree: user.classLevel ? `${user.classLevel}. grade` : '',
      school: `${user.schoolTypeName ?? ''} school`,
      study_field: '',
    };
  // The course "Physics" in the field "Science" gives "Physics (Science)"; without a field, filter
  // leaves just "Physics".
  const course = [user.courseOfStudiesName, user.studyFieldName && `(${user.studyFieldName})`]
    .filter(Boolean)
    .join(' ');
  // Without a course name the field alone is not used, and the user's first main topic steps in.
  // If that is empty too, study_field stays empty instead of becoming a lone "in ".
  const studyField = user.courseOfStudiesName ? course : subjectName;
  return {
    degree: DegreeNames[user.degree ?? Degree.OTHER],
    school: `${user.universityName ?? ''} university`,
    study_field: studyField && `in ${studyField}`,
  };
}

/** Asked for a list in brackets with each name in quotes, the AI answers with much else around the names. */
function toTopics(answer = ''): string[] {
  // Each comma separates two names, and from every piece all but letters, combining marks and
  // whitespace is removed. So digits go too: "World War 2" becomes "World War". Pieces with
  // nothing left are dropped, which turns an empty answer into an empty list.
  return answer
    .split(',')
    .map((name) => name.replace(/[^\p{L}\p{M}\s]/gu, '').trim())
    .filter(Boolean);
}
