// Shows every control in every state, at /#/kit of the development build.
import { KitButton } from './kit-button';
import { OverlayHost } from './overlay-host';

export function KitPage() {
  return (
    <main>
      <KitButton label="Save" onPress={() => {}} />
      <KitButton
        label="Menu"
        menu={{
          entries: [
            { value: 'a', label: 'A', selected: true },
            'divider',
            { heading: 'More' },
            { value: 'b', label: 'B' },
          ],
          onSelected: (v) => console.warn(v),
        }}
      />
      <OverlayHost />
    </main>
  );
}
