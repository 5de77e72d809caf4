// `Legend` explains the signs and words of the lists of games.
import type { ReactNode } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { useCompetition } from '../../foundation/scope';
import { type AppText, type SportRules, useFormat, useSportRules, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { FormatBadge, InPlayBadge, SlateBadge } from './game-tags';
import { gameFormats, gamesLabel } from './labels';
import styles from './legend.module.css';
import { Mark } from './mark';

/**
 * `text` is optional: a row without it shows just its sign and title, with no empty paragraph.
 */
interface LegendRow {
  title: string;
  text?: string;
  sign: ReactNode;
}

/**
 * `Legend` uses the titles as React keys, so the sections need different titles, and so do the
 * rows within one section.
 */
interface LegendSection {
  title: string;
  rows: LegendRow[];
}

/**
 * The results of the hooks in `Legend`, handed over together because `sectionsOf` is no component
 * or hook and can't call them.
 */
interface Words {
  t: AppText;
  sport: SportRules;
  /** As inside a sentence. */
  noun: (label: string) => string;
}

/**
 * For signs that are plain icons. The marks of games are drawn a little larger, at 20.
 */
const sign = (name: IconName) => <Icon name={name} size={18} />;

/** What enters a game, and the sign for a user's own. */
const entryKinds = [
  ['teams', 'teams'],
  ['lineups', 'lineups'],
  ['predictions', 'predictions'],
  ['picks', 'picks'],
] as const;

/**
 * Returns data only, and `Legend` turns it into elements. The order of the arrays is the order on
 * the screen, so a section or row is moved by moving its object.
 */
function sectionsOf({ t, sport, noun }: Words): LegendSection[] {
  // Gives four rows for each title, one for each entry kind. The kind's text goes into the title
  // as it is, and into the explanation through `noun`. The key of the explanation is `title` with
  // 'Explanation' added, so 'totalEntered' needs the text 'totalEnteredExplanation'. With `icon`,
  // all four rows share one sign.
  const entries = (title: 'myEntered' | 'totalEntered', icon?: IconName): LegendRow[] =>
    entryKinds.map(([kind, own]) => ({
      title: t(title, { entries: t(kind) }),
      text: t(`${title}Explanation`, { entries: noun(t(kind)) }),
      sign: sign(icon ?? own),
    }));
  // The first item of a pair is both the text key of the title and the slate given to
  // `SlateBadge`, and the second is the key of the explanation. `as const` keeps the exact strings
  // in the types, where plain arrays would widen to `string`.
  const slates = [
    ['single', 'singleExplanation'],
    ['daily', 'dailyExplanation'],
    ['weekly', 'weeklyExplanation'],
  ] as const;
  // The conditional parts are spread as arrays, so with `appSettings.isFree` the entry fee and the
  // payout section vanish without leaving an empty item behind.
  return [
    {
      title: t('gameTypes'),
      rows: [
        {
          title: gamesLabel(t, 'league'),
          text: t('leaguesExplanation', { periods: noun(sport.gamePeriodsWord) }),
          sign: <Mark name="league" size={20} silent />,
        },
        {
          title: gamesLabel(t, 'contest'),
          text: t('contestsExplanation', { fixture: noun(sport.fixtureWord), period: noun(sport.gamePeriodWord) }),
          sign: <Mark name="contest" size={20} silent />,
        },
      ],
    },
    {
      title: t('gameFormats'),
      rows: [
        ...Object.entries(gameFormats).map(([format, { label, explanation }]) => ({
          title: t(label),
          text: t(explanation),
          sign: <FormatBadge format={format} />,
        })),
        { title: t('inPlay'), text: t('inPlayExplanation'), sign: <InPlayBadge /> },
      ],
    },
    {
      title: t('gameCategories'),
      rows: [
        { title: t('featured'), sign: <Mark name="featured" size={20} silent /> },
        { title: t('trending'), sign: <Mark name="trending" size={20} silent /> },
        { title: t('prize'), text: t('prizeExplanation'), sign: <Mark name="prizes" size={20} silent /> },
        { title: t('privateGame'), sign: <Mark name="private" size={20} silent /> },
      ],
    },
    {
      title: t('entries'),
      rows: [
        ...(appSettings.isFree
          ? []
          : [{ title: t('entryFee'), text: t('entryFeeExplanation'), sign: sign('entryFee') }]),
        ...entries('myEntered'),
        ...entries('totalEntered', 'entrants'),
      ],
    },
    {
      title: t('myGamesLegend'),
      rows: [
        { title: t('rank'), text: t('rankExplanation'), sign: sign('rank') },
        { title: t('copies'), text: t('copiesExplanation'), sign: sign('copy') },
      ],
    },
    {
      title: t('slateType'),
      rows: slates.map(([slate, text]) => ({ title: t(slate), text: t(text), sign: <SlateBadge slate={slate} /> })),
    },
    ...(appSettings.isFree ? [] : [{ title: t('payoutStructure'), rows: [] }]),
  ];
}

/**
 * Shows the sections in a panel without padding, each with a heading and a list.
 */
export function Legend() {
  const t = useText();
  const { formatNoun } = useFormat();
  // The rules depend on the current competition, so the words for fixtures and periods change with
  // it.
  const sport = useSportRules(useCompetition());
  // `sectionsOf` runs on each render and keeps nothing, so a change of language or competition
  // needs no reset here.
  return (
    <ModalPanel title={t('legend')} padded={false}>
      {sectionsOf({ t, sport, noun: formatNoun }).map(({ title, rows }) => (
        <section key={title} className={styles.section}>
          <h3 className={styles.title}>{title}</h3>
          <ul className={styles.rows}>
            {rows.map((row) => (
              <li key={row.title} className={styles.row}>
                <span className={styles.sign}>{row.sign}</span>
                <strong>{row.title}</strong>
                {row.text && <p>{row.text}</p>}
              </li>
            ))}
          </ul>
        </section>
      ))}
    </ModalPanel>
  );
}
