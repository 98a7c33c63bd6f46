/**
 * Holds wordings for mock exams, flashcards and topic lists, each under a key and with the names
 * to be filled in. The exam texts exist in English and, marked by _de, _fr and _es, in German,
 * French and Spanish; the flashcard and topic texts have no such variants. Some make sense only
 * later in a conversation: the next question refers to a text given before, and the score to an
 * answer given before. For flashcards the rules and the bare input are separate texts, to be used
 * together. Nothing is filled in here; that is left to the caller.
 */
export interface PromptTemplate {
  /** What a caller gives values for; `{name}` in the text takes the value. */
  readonly placeholders: readonly string[];
  /**
   * Only names in braces are for filling in. With Rome as user_answer and English as language,
   * exam_review begins "This is my answer: Rome" and goes on in a new line with "Review it in
   * English." Square brackets, as in [question], stay in the text and show the AI where its own
   * words go. The compiler does not compare the braces with placeholders, since both are plain
   * strings to it, so a renamed one has to be changed in both places and in each language. Marks
   * such as __Q:__ set the form of the reply; another wording there changes what comes back.
   */
  readonly text: string;
}

/**
 * Texts that ask the AI for something. The backend keeps its own under the same keys: these only serve to try out other
 * wordings on the phone.
 */
export const PromptTemplates = {
  exam_system_intro: {
    placeholders: ['language'],
    text: 'You are a friendly study assistant. You write questions for mock exams and review the answers of the user.',
  },
  exam_question_from_flashcards: {
    placeholders: ['language', 'flashcard_content', 'studyset_name'],
    text:
      'Write one short exam question about the most important topic of the text input. Write it in {language} and ' +
      'exactly in this form: "Question: [question]".\nText input: {flashcard_content}',
  },
  exam_next_question: {
    placeholders: ['language'],
    text:
      'Write another short exam question about the text input that you were given before. Write it in {language} and ' +
      'exactly in this form: "Question: [question]".',
  },
  exam_review: {
    placeholders: ['language', 'user_answer'],
    text:
      'This is my answer: {user_answer}\nReview it in {language}. If it is correct and complete, congratulate me. If ' +
      'not, give me detailed feedback that I can act on, and an example of a correct answer.',
  },
  exam_review_empty_answer: {
    placeholders: ['language'],
    text:
      'I do not know the answer. Give me an example of a correct and complete answer in {language}. Begin with "A ' +
      'correct answer could be:".',
  },
  exam_review_score: {
    placeholders: [],
    text:
      'Grade my answer from 0 to 10: 10 is perfect, no answer is 0. Reply strictly in the form "[grade]", with exactly ' +
      'one number and nothing else.',
  },

  exam_system_intro_de: {
    placeholders: [],
    text: 'Du bist ein freundlicher Lernassistent. Du stellst Fragen für Probeprüfungen und bewertest die Antworten.',
  },
  exam_question_from_flashcards_de: {
    placeholders: ['flashcard_content', 'studyset_name'],
    text:
      'Stelle eine kurze Prüfungsfrage zum wichtigsten Thema des Textes, auf Deutsch und genau in dieser Form: "Frage: ' +
      '[Frage]".\nText: {flashcard_content}',
  },
  exam_next_question_de: {
    placeholders: [],
    text:
      'Stelle eine weitere kurze Prüfungsfrage zu dem Text, den du schon bekommen hast, auf Deutsch und genau in dieser ' +
      'Form: "Frage: [Frage]".',
  },
  exam_review_de: {
    placeholders: ['user_answer'],
    text:
      'Das ist meine Antwort: {user_answer}\nBewerte sie auf Deutsch. Ist sie richtig und vollständig, dann gratuliere ' +
      'mir. Sonst sage mir genau, was ich besser machen kann, und nenne ein Beispiel für eine richtige Antwort.',
  },
  exam_review_empty_answer_de: {
    placeholders: [],
    text:
      'Ich weiß die Antwort nicht. Nenne mir auf Deutsch ein Beispiel für eine richtige und vollständige Antwort. ' +
      'Beginne mit "Eine richtige Antwort wäre zum Beispiel:".',
  },
  exam_review_score_de: {
    placeholders: [],
    text:
      'Benote meine Antwort von 0 bis 10: 10 ist perfekt, keine Antwort ist 0. Antworte nur in der Form "[Note]", mit ' +
      'genau einer Zahl und sonst nichts.',
  },

  exam_system_intro_fr: {
    placeholders: [],
    text:
      'Tu es un assistant d’apprentissage bienveillant. Tu poses des questions d’examen blanc et tu corriges les ' +
      'réponses.',
  },
  exam_question_from_flashcards_fr: {
    placeholders: ['flashcard_content', 'studyset_name'],
    text:
      'Pose une courte question d’examen sur le sujet le plus important du texte, en français et exactement sous cette ' +
      'forme : "Question : [Question]".\nTexte : {flashcard_content}',
  },
  exam_next_question_fr: {
    placeholders: [],
    text:
      'Pose une autre courte question d’examen sur le texte que tu as déjà reçu, en français et exactement sous cette ' +
      'forme : "Question : [Question]".',
  },
  exam_review_fr: {
    placeholders: ['user_answer'],
    text:
      'Voici ma réponse : {user_answer}\nCorrige-la en français. Si elle est juste et complète, félicite-moi. Sinon, ' +
      'explique-moi en détail comment l’améliorer et donne un exemple de réponse juste.',
  },
  exam_review_empty_answer_fr: {
    placeholders: [],
    text:
      'Je ne connais pas la réponse. Donne-moi en français un exemple de réponse juste et complète. Commence par "Une ' +
      'réponse juste serait par exemple :".',
  },
  exam_review_score_fr: {
    placeholders: [],
    text:
      'Note ma réponse de 0 à 10 : 10 est parfait, une absence de réponse vaut 0. Réponds uniquement sous la forme ' +
      '"[note]", avec un seul nombre et rien d’autre.',
  },

  exam_system_intro_es: {
    placeholders: [],
    text: 'Eres un asistente de estudio amable. Haces preguntas para exámenes de práctica y corriges las respuestas.',
  },
  exam_question_from_flashcards_es: {
    placeholders: ['flashcard_content', 'studyset_name'],
    text:
      'Haz una pregunta de examen corta sobre el tema más importante del texto, en español y exactamente de esta forma: ' +
      '"Pregunta: [Pregunta]".\nTexto: {flashcard_content}',
  },
  exam_next_question_es: {
    placeholders: [],
    text:
      'Haz otra pregunta de examen corta sobre el texto que ya has recibido, en español y exactamente de esta forma: ' +
      '"Pregunta: [Pregunta]".',
  },
  exam_review_es: {
    placeholders: ['user_answer'],
    text:
      'Esta es mi respuesta: {user_answer}\nCorrígela en español. Si es correcta y completa, felicítame. Si no, explícame ' +
      'en detalle cómo mejorarla y da un ejemplo de una respuesta correcta.',
  },
  exam_review_empty_answer_es: {
    placeholders: [],
    text:
      'No sé la respuesta. Dame en español un ejemplo de una respuesta correcta y completa. Empieza con "Una respuesta ' +
      'correcta sería, por ejemplo:".',
  },
  exam_review_score_es: {
    placeholders: [],
    text:
      'Califica mi respuesta de 0 a 10: 10 es perfecta, no responder es 0. Responde solo de la forma "[grado]", con un ' +
      'único número y nada más.',
  },

  flashcard_question_answer_system_2: {
    placeholders: ['flashcard_amount', 'language', 'school', 'study_field', 'degree', 'country'],
    text:
      'For any topic that I give you, write {flashcard_amount} flashcards in {language}. They are for my studies of ' +
      '{study_field} at the {school}, {degree} in {country}. Write each flashcard as "__Q:__" and the question, a line ' +
      'break, "__A:__" and the answer. Use no bullet points and no numbering.',
  },
  flashcard_from_free_text_system: {
    placeholders: ['flashcard_amount'],
    text:
      'For any text that I give you, write {flashcard_amount} flashcards in the language of that text. Write each ' +
      'flashcard as "__Q:__" and the question, a line break, "__A:__" and the answer. Use no bullet points and no ' +
      'numbering.',
  },
  flashcard_from_free_text_user: { placeholders: ['text'], text: '{text}' },
  flashcard_question_answer_user: { placeholders: ['topic'], text: '{topic}' },
  topics_suggestions: {
    placeholders: ['language', 'studyset_name', 'degree', 'study_field', 'school', 'country'],
    text:
      'In the {language} language, list 10 topics for {studyset_name} that I need to study for the {degree} ' +
      '{study_field} at the {school} in {country}. Reply with nothing but a list in brackets, with each name in quotes ' +
      'and commas between them.',
  },
} as const satisfies Record<string, PromptTemplate>;
/**
 * The exact keys and not just any string. satisfies checks each entry against PromptTemplate but
 * keeps the literal names, so a misspelt key does not compile; annotating the object as
 * Record<string, PromptTemplate> would lose that. A new entry joins this type by itself, and a
 * removed or renamed one fails to compile wherever its key is still written out. The type is gone
 * at run time, so a key that arrives as a plain string has to be looked up in the object before it
 * can count as one of these.
 */
export type PromptTemplateKey = keyof typeof PromptTemplates;
