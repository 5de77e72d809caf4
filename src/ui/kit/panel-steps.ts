// For a panel with a list that leads to one thing after another: "back" takes the user the same way, to the row that they came from.
//
//   const { shown, lastOpen, show, goBack } = usePanelSteps(periodId);
//   <ModalPanel onBack={goBack} step={shown}>
//     {shown ? <Period id={shown} /> : periods.map(({ id }) => <ListRow wasOpen={id === lastOpen} onPress={() => show(id)} … />)}
//   </ModalPanel>
import { useState } from 'react';

/** Nothing stands for the list. */
type Steps = readonly (string | undefined)[];

export function usePanelSteps(first: string | undefined) {
  const [{ steps, lastOpen }, set] = useState<{ steps: Steps; lastOpen?: string }>({ steps: [first] });
  const shown = steps.at(-1);
  const goTo = (next: Steps) => set({ steps: next, lastOpen: shown });
  return {
    /** What the panel is about now. */
    shown,
    lastOpen,
    /** One thing takes the place of another. */
    show: (next: string | undefined) => {
      if (next === undefined && steps.includes(undefined)) return goTo(steps.slice(0, steps.indexOf(undefined) + 1));
      goTo([...(next && shown ? steps.slice(0, -1) : steps), next]);
    },
    goBack: steps.length > 1 ? () => goTo(steps.slice(0, -1)) : undefined,
  };
}
