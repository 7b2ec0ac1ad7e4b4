import texts from './texts-en.json';

/** Texts in which "*" stands for any words, such as a name. */
const patterns = Object.entries(texts)
  .filter(([spanish]) => spanish.includes('*'))
  .map(([spanish, english]) => {
    const parts = spanish.split('*').map((part) => part.replace(/[.()]/g, '\\$&'));
    return { form: new RegExp(`^${parts.join('(.+?)')}$`), english };
  });

export const sentencesOf = (text: string): string[] => text.split(/(?<=\.) /);

/** Returns undefined for a sentence without a translation. */
export function translateSentence(spanish: string): string | undefined {
  if (Object.hasOwn(texts, spanish)) return texts[spanish as keyof typeof texts];
  for (const { form, english } of patterns) {
    const [, ...words] = form.exec(spanish) ?? [];
    if (words.length) return english.replace(/\*/g, () => toEnglish(words.shift()!));
  }
  return undefined;
}

/** Translates the texts of the demo. Names, and what users write, stay as they are. */
export const toEnglish = (text: string): string =>
  sentencesOf(text)
    .map((sentence) => translateSentence(sentence) ?? sentence)
    .join(' ');
