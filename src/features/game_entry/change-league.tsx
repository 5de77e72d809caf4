// Users are automatically in the leagues of their favourite team and country. These sheets change the team or country, and so the league.
import { useDeferredValue, useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { operate, refetchList, useModel, useStore } from '../../foundation/store/use-store';
import { useFormat, useLanguage, useText } from '../../l10n';
import type { Game } from '../../models/game';
import { toPlainLetters } from '../../shared/names';
import { ActionButton } from '../../ui/kit/action-button';
import { bannedCountries, CountryFlag } from '../../ui/kit/country-flag';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import { showSnackMessage } from '../../ui/kit/snacks';
import { EmptyState } from '../../ui/kit/states';
import { type FavouriteTeamChoice, FavouriteTeamSheet, saveFavouriteTeam } from '../picker';

/** Suggests the team of the given league. */
export const changeTeamLeague = ({ teamId }: Pick<Game, 'teamId'>) =>
  showAppModal((close) => <TeamLeagueSheet suggestedTeamId={teamId} onDone={close} />);

export const changeCountryLeague = () => showAppModal((close) => <CountryLeagueSheet onDone={close} />);

/**
 * Passes the suggestion to the picker and does its own work in `save`, which the picker calls with
 * the chosen team.
 */
function TeamLeagueSheet({ suggestedTeamId, onDone }: { suggestedTeamId: string | null; onDone: () => void }) {
  const t = useText();
  const save = async (choice: FavouriteTeamChoice) => {
    const { competitionUuid, seasonUuid, id } = choice.team;
    const { rows, error } = await refetchList('favouriteTeam', { competitionUuid, seasonUuid }); // another phone may have changed it
    // Throwing skips `onDone`, so a failed read neither saves nor closes the sheet.
    if (error) throw error;
    // Compares with the row just read. With no favourite yet, `rows[0]` is undefined, which
    // differs from the chosen id, so the team is saved. If the team is already the favourite, the
    // sheet closes without a save or a message.
    if (id !== rows[0]?.teamId) {
      await saveFavouriteTeam(choice);
      showSnackMessage(t('teamLeagueChanged'));
    }
    onDone();
  };
  return <FavouriteTeamSheet initialTeamId={suggestedTeamId} action={t('save')} onChosen={save} />;
}

function CountryLeagueSheet({ onDone }: { onDone: () => void }) {
  const t = useText();
  const scope = useSeasonScope();
  const { model: user } = useModel('gameUser', scope);
  const [chosenId, setChosenId] = useState<string>();
  const [query, setQuery] = useState('');
  // The user's own country counts as chosen until another row is pressed. The list can therefore
  // mark it from the start, and Save is enabled without a press once a user with a country is
  // loaded.
  const countryId = chosenId ?? user?.countryId;
  const save = async () => {
    if (!scope || !countryId) return;
    const { rows, error } = await refetchList('gameUser', scope); // the save sends the whole user, also the consent to mails
    if (error) throw error;
    const [latest] = rows;
    // The fresh row decides whether there is something to save, not the `user` from the render,
    // which may be older.
    if (latest && countryId !== latest.countryId) {
      // `countryId` comes after the spread so that it replaces the old country, while the other
      // fields are sent back as they were just read.
      await operate('saveGameUser', { ...scope, user: { ...latest, countryId } });
      showSnackMessage(t('countryLeagueChanged'));
    }
    onDone();
  };
  return (
    <ModalPanel
      title={t('selectYourCountry')}
      search={{ query, onQuery: setQuery }}
      padded={false}
      footer={<ActionButton expanded label={t('save')} enabled={Boolean(user && countryId)} onAction={save} />}
    >
      <Countries query={useDeferredValue(query)} chosenId={countryId} onChoose={setChosenId} />
    </ModalPanel>
  );
}

interface CountriesProps {
  query: string;
  /**
   * Null or undefined marks no row, since neither equals a country's id.
   */
  chosenId: string | null | undefined;
  onChoose: (id: string) => void;
}

/** Runs once, when the list is rendered. */
const scrollToChosen = (list: HTMLElement | null) =>
  list?.querySelector('[data-selected]')?.scrollIntoView({ block: 'center' });

function Countries({ query, chosenId, onChoose }: CountriesProps) {
  const { formatCountry } = useFormat();
  const { language } = useLanguage();
  const t = useText();
  // The query and the names go through the same conversion, so they are compared in the same form.
  // An empty query keeps all names, because every string includes the empty one.
  const search = toPlainLetters(query.trim());
  // Names are formatted before the search and the sort, as both work on the text in the user's
  // language. `sort` changes its array in place, which is harmless here: it gets the new array
  // made by the steps before it, not the one from the store.
  const matchingCountries = (countries: readonly { id: string }[]) =>
    countries
      .filter(({ id }) => !bannedCountries.includes(id))
      .map(({ id }) => ({ id, name: formatCountry(id) }))
      .filter(({ name }) => toPlainLetters(name).includes(search))
      .sort((one, other) => one.name.localeCompare(other.name, language));
  const row = ({ id, name }: { id: string; name: string }) => (
    <ListRow
      key={id}
      title={name}
      leading={<CountryFlag code={id} size={24} />}
      trailing={id === chosenId && <Icon name="selected" size={20} />}
      selected={id === chosenId}
      onPress={() => onChoose(id)}
    />
  );
  return (
    <ListStates list={useStore('countries', null)} resetKey="">
      {(countries) => {
        const rows = matchingCountries(countries).map(row);
        // The ref function is the same on each render, so choosing a country doesn't scroll the
        // list. A search without results replaces this element, and the next match mounts it
        // again, which scrolls to the chosen row once more.
        return rows.length ? <div ref={scrollToChosen}>{rows}</div> : <EmptyState title={t('noResultsFound')} />;
      }}
    </ListStates>
  );
}
