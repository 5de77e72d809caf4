// The invented teams of each competition, the strongest first.

export interface Team {
  id: number;
  name: string;
  short_name: string;
  abbreviation: string;
  /**
   * The full name in lower case with hyphens for spaces: Velocta Racing becomes velocta-racing.
   */
  slug: string;
  team_badge_image: { url: string | null };
  jersey_image: { url: string | null };
  team_logo_image: { url: string | null };
  primary_colour_hex: string;
  on_primary_colour_hex: string;
  /**
   * Set only for the first team of a competition, together with `show_marketing_modal`.
   */
  marketing_modal_text: string | null;
  show_marketing_modal: boolean;
}

/**
 * The order matters beyond the ids: `seedPlayers` assigns drivers to teams two at a time and rates
 * constructors by their place here. Colors must be a hash sign with six hex digits, or `isLight`
 * reads them wrongly.
 */
const names: Record<
  string,
  readonly (readonly [name: string, shortName: string, abbreviation: string, color: string])[]
> = {
  motorsport: [
    ['Velocta Racing', 'Velocta', 'VEL', '#0b3c8c'],
    ['Scuderia Aurelio', 'Aurelio', 'AUR', '#c8102e'],
    ['Kestrel Motors', 'Kestrel', 'KES', '#ff7a00'],
    ['Norrvik Grand Prix', 'Norrvik', 'NOR', '#00a19b'],
    ['Brightwater GP', 'Brightwater', 'BRI', '#1c6e4a'],
    ['Solenne Sport', 'Solenne', 'SOL', '#e83e8c'],
    ['Ironwood Racing', 'Ironwood', 'IRO', '#5b3a29'],
    ['Zephyr Dynamics', 'Zephyr', 'ZEP', '#5aa9e6'],
    ['Tanaro Corse', 'Tanaro', 'TAN', '#6f42c1'],
    ['Quantock Engineering', 'Quantock', 'QUA', '#3a3f47'],
  ],
  zud: [
    ['Falcata Factory', 'Falcata', 'FAL', '#b3001b'],
    ['Hoshino Works', 'Hoshino', 'HOS', '#1446a0'],
    ['Team Altavoz', 'Altavoz', 'ALT', '#f5b700'],
    ['Rondella Racing', 'Rondella', 'RON', '#2e8b57'],
    ['Blackthorn Bikes', 'Blackthorn', 'BLA', '#23272e'],
    ['Mistral Moto', 'Mistral', 'MIS', '#3fb8af'],
    ['Pegaso Verde', 'Pegaso', 'PEG', '#7ac143'],
    ['Lindgard Racing', 'Lindgard', 'LIN', '#8e44ad'],
    ['Copperline', 'Copperline', 'COP', '#b87333'],
    ['Outback Two', 'Outback', 'OUT', '#d2691e'],
  ],
};

/**
 * Decides between black and white text on a team's color. The brightness runs from 0 to 255, with
 * green weighing the most and blue the least. Kestrel's #ff7a00 comes to about 148, above 104, and
 * gets black text; Velocta's #0b3c8c comes to about 54 and gets white.
 */
const isLight = (color: string) => {
  const [red = 0, green = 0, blue = 0] = (color.slice(1).match(/../g) ?? []).map((pair) => Number.parseInt(pair, 16));
  return red * 0.299 + green * 0.587 + blue * 0.114 > 104;
};

/**
 * An unknown competition has no teams.
 */
export const seedTeams = (competition: string): Team[] =>
  (names[competition] ?? []).map(([name, short_name, abbreviation, color], index) => ({
    id: index + 1,
    name,
    short_name,
    abbreviation,
    slug: name.toLowerCase().replaceAll(' ', '-'),
    team_badge_image: { url: null },
    jersey_image: { url: null },
    team_logo_image: { url: null },
    primary_colour_hex: color,
    on_primary_colour_hex: isLight(color) ? '#000000' : '#ffffff',
    marketing_modal_text:
      index === 0
        ? `Do you want to hear the "${short_name}" news by e-mail? <a href="/privacy-policy">Privacy</a>`
        : null,
    show_marketing_modal: index === 0,
  }));
