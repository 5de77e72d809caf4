// Converts names, identifiers and codes from one notation to another.

const words = (text: string, splitsAtCapitals: boolean) =>
  text.split(splitsAtCapitals ? /[ ./_\\-]+|(?=[A-Z])/ : /[ ./_\\-]+/).filter(Boolean);

/** The words of an identifier: "GamePeriod" and "game_period" have two, "USER" has one. */
export const splitIdentifierWords = (text: string) => words(text, text !== text.toUpperCase());

/** "British Grand Prix" gives "british-grand-prix". */
export const toKebabCase = (text: string) => splitIdentifierWords(text).join('-').toLowerCase();

export const toSnakeCase = (text: string) => splitIdentifierWords(text).join('_').toLowerCase();

/** Letters that `normalize` doesn't split into a plain letter and an accent. */
const otherLetters: Record<string, string> = {
  ß: 'ss',
  æ: 'ae',
  œ: 'oe',
  ø: 'o',
  ł: 'l',
  đ: 'd',
  ð: 'd',
  þ: 'th',
  ı: 'i',
};

/** Small letters without accents, by which a name is found however it is typed: "Équipe Étoile" gives "equipe etoile". */
export const toPlainLetters = (text: string) =>
  text
    .normalize('NFKD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[ßæœøłđðþı]/g, (letter) => otherLetters[letter] ?? letter);

interface Person {
  firstName?: string | null;
  lastName?: string | null;
}

/** The full name, or the part that is known. A phone's keyboard adds a space to each name that it completes. */
export const personName = ({ firstName, lastName }: Person) =>
  [firstName, lastName].flatMap((name) => name?.trim() || []).join(' ');

/** A label for a back end's code that has no text of its own: "team_points" gives "Team Points". */
export const codeLabel = (code: string) =>
  words(code, true)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

/** A field's name or label inside a sentence: "first_name" and "firstName" give "first name". */
export const humanizeFieldName = (name: string) =>
  name.replace(/[_-]/g, ' ').replace(/(?<=[a-z])[A-Z]/g, (capital) => ` ${capital.toLowerCase()}`);

/** How long the name of a team or a game may be, in letters. */
export const nameBounds = { min: 3, max: 50 };

/** The key of the error text for a name that is too short or too long. */
export function nameFault({ length }: string): 'nameMinLength' | 'nameMaxLength' | undefined {
  if (length > nameBounds.max) return 'nameMaxLength';
  return length < nameBounds.min ? 'nameMinLength' : undefined;
}
