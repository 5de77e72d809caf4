// `usePanelSteps` is for a panel that shows a list or one of its items. "Back" returns to what was shown before, and to the item's row.
//
//   const { openId, lastOpenId, show, goBack } = usePanelSteps(periodId);
//   <ModalPanel onBack={goBack} step={openId}>
//     {openId ? <Period id={openId} /> : periods.map(({ id }) => <ListRow wasOpen={id === lastOpenId} onPress={() => show(id)} … />)}
//   </ModalPanel>
import { useState } from 'react';

/** Undefined stands for the list. */
type Steps = readonly (string | undefined)[];

export function usePanelSteps(first: string | undefined) {
  const [{ steps, lastOpenId }, setState] = useState<{ steps: Steps; lastOpenId?: string }>({ steps: [first] });
  const openId = steps.at(-1);
  const goTo = (next: Steps) => setState({ steps: next, lastOpenId: openId });
  return {
    /** Undefined for the list. */
    openId,
    lastOpenId,
    /** Undefined shows the list. "Back" skips an item that another one has replaced. */
    show: (next: string | undefined) => {
      if (next === undefined && steps.includes(undefined)) return goTo(steps.slice(0, steps.indexOf(undefined) + 1));
      goTo([...(next && openId ? steps.slice(0, -1) : steps), next]);
    },
    goBack: steps.length > 1 ? () => goTo(steps.slice(0, -1)) : undefined,
  };
}
