// Asks which team the user supports, and whether it may write to them.
import { useState } from 'react';
import type { ReadRow } from '../../data/reads';
import { appSettings } from '../../foundation/app-settings';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { type StoreList, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { ActionButton } from '../../ui/kit/action-button';
import { Checkbox } from '../../ui/kit/checkbox';
import { HtmlText } from '../../ui/kit/html-text';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { TeamImage } from '../../ui/kit/team-image';
import styles from './favourite-team-sheet.module.css';

type Team = ReadRow<'teams'>;

/**
 * Carries the whole row and not just an id, since saving also needs its competition, season and
 * slug.
 */
export interface FavouriteTeamChoice {
  team: Team;
  /** The team may write to the user. */
  isOptedIn: boolean;
}

interface FavouriteTeamSheetProps {
  /** The id of the team that is selected at first. */
  initialTeamId?: string | null;
  /** The label of the button, "Next" by default. */
  action?: string;
  /** The button is busy while a returned promise is pending. */
  onChosen: (choice: FavouriteTeamChoice) => unknown;
}

/**
 * The button stays disabled until a team is known, and hands the team and the consent to
 * `onChosen` together. The offer appears only if the team both enables it and has a message to
 * show. The result of `onChosen` is returned to the button, which is how it learns of a pending
 * promise.
 */
export function FavouriteTeamSheet({ initialTeamId, action, onChosen }: FavouriteTeamSheetProps) {
  const t = useText();
  const teams: StoreList<Team> = useStore('teams', useSeasonScope());
  // Undefined until the user taps a row, so that a tap can be told from the initial selection.
  const [chosenTeam, setTeam] = useState<Team>();
  // Worked out on each render instead of copied into state, because the rows may arrive after the
  // sheet opens: the initial team is then selected as soon as it is in the list. A tap wins from
  // then on. An id that is null or not in the list selects nothing.
  const team = chosenTeam ?? teams.rows.find(({ id }) => id === initialTeamId);
  const [isOptedIn, setOptedIn] = useState(false);
  // Consent is given to one team's message, so it is withdrawn with every tap on a row. Without
  // this, a tick for one team would be passed on with the next, even if that one shows no
  // checkbox.
  const choose = (next: Team) => {
    setTeam(next);
    setOptedIn(false);
  };
  return (
    <ModalPanel
      title={t('selectYourFavouriteTeam')}
      padded={false}
      footer={
        <>
          {team?.marketingOptInEnabled && team.marketingOptInMessage && (
            <div className={styles.offer}>
              <HtmlText html={team.marketingOptInMessage} site={appSettings.get('website', 'text', '')} />
              <Checkbox label={t('agreeToAbove')} selected={isOptedIn} onChange={setOptedIn} />
            </div>
          )}
          <ActionButton
            expanded
            label={action ?? t('next')}
            enabled={team !== undefined}
            onAction={() => team && onChosen({ team, isOptedIn })}
          />
        </>
      }
    >
      <ListStates list={teams} resetKey="">
        {(rows) =>
          rows.map((one) => (
            <ListRow
              key={one.id}
              title={one.name}
              leading={<TeamImage team={one} width={32} />}
              trailing={one.id === team?.id && <Icon name="selected" size={20} />}
              selected={one.id === team?.id}
              onPress={() => choose(one)}
            />
          ))
        }
      </ListStates>
    </ModalPanel>
  );
}
