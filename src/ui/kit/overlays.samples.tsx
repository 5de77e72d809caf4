/*
 * Draws a row of buttons that open overlays of several kinds, and a second row that shows two
 * messages in a row. Most overlays share one searchable list as their content. The results of the
 * two questions come back as promises, and a message then tells which answer arrived. One flag
 * outside the components records that a warning was accepted, so it lasts until the page is loaded
 * again.
 */
import { useRef, useState } from 'react';
import { BarButton } from './bar-button';
import { showConfirmDialog, showInfoDialog } from './confirm-dialog';
import { KitButton } from './kit-button';
import { ListRow } from './list-row';
import { ModalPanel } from './modal-panel';
import { showAppModal, showPopover } from './overlays';
import type { Samples } from './samples';
import { showSnackMessage } from './snacks';

const drivers = [
  ...['Ayla Novak', 'Bruno Keita', 'Chiara Lindqvist', 'Dmitri Okafor', 'Elena Sato', 'Finn Moreau'],
  ...['Greta Vance', 'Hugo Amadi', 'Ines Kovac', 'Jonas Pereira', 'Kira Holm', 'Luca Adeyemi'],
];

function DriversPanel() {
  const [query, setQuery] = useState('');
  // Both sides are lowercased, so "KI" leaves only Kira Holm. An empty query is part of every name
  // and keeps the whole list.
  const matches = drivers.filter((name) => name.toLowerCase().includes(query.toLowerCase()));
  return (
    <ModalPanel
      title="Drivers"
      padded={false}
      search={{ query, onQuery: setQuery }}
      actions={<BarButton icon="filter" aria-label="Filter" onPress={() => {}} />}
      footer={<KitButton label="Done" expanded onPress={() => {}} />}
    >
      {matches.map((name) => (
        <ListRow
          key={name}
          icon="portfolio"
          title={name}
          subtitle="Picked by 12%"
          trailing="$14.2m"
          onPress={() => {}}
        />
      ))}
    </ModalPanel>
  );
}

/**
 * Returns an element instead of calling `DriversPanel`, because an overlay runs its content as a
 * plain function, once, and the panel's `useState` needs a component of its own.
 */
const drawPanel = () => <DriversPanel />;

function PopoverButton() {
  // Read only on press, when the span is in the page; during the first render it is still null. In
  // windows narrower than 768 pixels the popover becomes a sheet and has no use for the anchor.
  const anchor = useRef<HTMLSpanElement>(null);
  return (
    <span ref={anchor}>
      <KitButton
        kind="outlined"
        label="Popover"
        onPress={() => void showPopover(anchor.current, drawPanel, { width: 320 })}
      />
    </span>
  );
}

/**
 * Throws while React renders it, so the error reaches the boundary that `OverlayHost` puts around
 * each overlay. That closes this overlay and shows a message, and the others stay.
 */
const Faulty = () => {
  throw new Error('A fault, to see that nothing else fails');
};

const ask = async () => {
  const yes = await showConfirmDialog({
    title: 'Clear your team?',
    message: 'All five drivers go back to the paddock. You can still undo this before you save.',
    confirmLabel: 'Clear team',
    cancelLabel: 'Keep it',
  });
  showSnackMessage(yes ? 'Team cleared' : 'Nothing changed');
};

/**
 * Kept outside the components, so that drawing the samples again does not reset it.
 */
let isRemembered = false;
const memory = {
  isSet: async () => isRemembered,
  set: () => {
    isRemembered = true;
  },
};

async function warnOnce() {
  const yes = await showConfirmDialog({
    title: 'Team picking closes soon',
    confirmLabel: 'Ok, don’t show again',
    cancelLabel: 'Close',
    memory,
  });
  // The order of the tests matters: right after a confirmation the flag can be true as well, and
  // testing it first would give "You know already" too early.
  showSnackMessage(yes ? 'You won’t be told again' : isRemembered ? 'You know already' : 'You will be told again');
}

export default {
  title: 'Over the page',
  rows: [
    [
      'Panel, sheet, dialogs',
      <>
        <KitButton label="Panel" onPress={() => void showAppModal(drawPanel, { name: 'game_prizes' })} />
        <KitButton kind="outlined" label="Sheet" onPress={() => void showAppModal(drawPanel, { sheet: true })} />
        <KitButton kind="outlined" label="Side panel" onPress={() => void showAppModal(drawPanel, { side: 'end' })} />
        <PopoverButton />
        <KitButton
          kind="outlined"
          label="Few rows"
          onPress={() =>
            void showAppModal(
              (close) => drivers.slice(0, 3).map((name) => <ListRow key={name} title={name} onPress={close} />),
              { sheet: true, label: 'Drivers' },
            )
          }
        />
        <KitButton kind="outlined" label="Question" onPress={() => void ask()} />
        <KitButton
          kind="outlined"
          label="Message"
          onPress={() =>
            void showInfoDialog({ title: 'Over budget', message: 'Your team costs $1.2m more than you have.' })
          }
        />
        <KitButton kind="outlined" label="Once" onPress={() => void warnOnce()} />
        <KitButton kind="outlined" label="Fault" onPress={() => void showAppModal(() => <Faulty />)} />
      </>,
    ],
    [
      'Passing messages, one after the other',
      <KitButton
        key="snacks"
        kind="outlined"
        label="Two messages"
        onPress={() => {
          // Neither call waits, so the second message is requested while the first is still new.
          showSnackMessage('Your team is saved');
          showSnackMessage('The league could not be left', 'failure');
        }}
      />,
    ],
  ],
} satisfies Samples;
