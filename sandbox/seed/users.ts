// The game back end's users from the start: two with an account, and generated ones, against whom they play.
import type { Random } from '../random';

export interface GameUser {
  /** At the game back end. */
  id: number;
  /** The account's id at the account service: what the app calls the user's id. */
  external_id: string;
  first_name: string | null;
  last_name: string | null;
  username: string;
  locale: string;
  sign_in_country_iso: string;
  favourite_competitions: { competition: { slug: string } }[];
  disable_image_uploads: boolean;
  consented_to_favourite_team: boolean;
  z1_aroziri_email_consent: boolean;
  seen_z1_aroziri_email_consent: boolean;
}

/** The ids of the accounts that exist from the start, for both back ends. */
export const DRIVER_USER = 'u1';
export const RIVAL_USER = 'u2';
/** Has no user at the game back end before the verification. */
export const ROOKIE_USER = 'u999';

/** With these tokens, tests can send requests without a sign-in. */
export const initialTokens = { 'driver-token': DRIVER_USER, 'rival-token': RIVAL_USER } as const;

const firstNames = [
  'Mika',
  'Alba',
  'Jonas',
  'Petra',
  'Idris',
  'Nuria',
  'Theo',
  'Greta',
  'Ravi',
  'Lena',
  'Oskar',
  'Yuna',
];
const lastNames = ['Varga', 'Holm', 'Castell', 'Brandt', 'Okoye', 'Lindqvist', 'Moreau', 'Tanaka', 'Rossi', 'Keller'];
export const countries = ['GB', 'ES', 'IT', 'DE', 'FR', 'US', 'JP', 'BR'];

const GENERATED_USER_COUNT = 400;

/** Generated users have no saved teams: `generatedTeam` makes them up. */
export const isGenerated = ({ id }: Pick<GameUser, 'id'>) => id > 2 && id <= GENERATED_USER_COUNT + 2;

export const newUser = (id: number, first_name: string, last_name: string, country: string): GameUser => ({
  id,
  external_id: `u${id}`,
  first_name,
  last_name,
  username: `${first_name}${last_name}${id}`.toLowerCase(),
  locale: 'en',
  sign_in_country_iso: country,
  favourite_competitions: [],
  disable_image_uploads: false,
  consented_to_favourite_team: false,
  z1_aroziri_email_consent: false,
  seen_z1_aroziri_email_consent: true,
});

export function seedUsers(random: Random): GameUser[] {
  const driver: GameUser = {
    ...newUser(1, 'Dana', 'Driver', 'GB'),
    favourite_competitions: [{ competition: { slug: 'motorsport' } }],
  };
  const rival = { ...newUser(2, 'Riva', 'Rival', 'ES'), first_name: null, last_name: null }; // not every user has a name
  const others = Array.from({ length: GENERATED_USER_COUNT }, (_, index) =>
    newUser(index + 3, random.pick(firstNames), random.pick(lastNames), random.pick(countries)),
  );
  return [driver, rival, ...others];
}
