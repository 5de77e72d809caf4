/*
 * Sets out a loading, an empty and a failed state, each as a row of name, element and `'wide'`;
 * the handlers are empty, so pressing a button does nothing.
 */
import { KitButton } from './kit-button';
import type { Samples } from './samples';
import { EmptyState, ErrorState, LoadingState } from './states';

export default {
  title: 'States of a list',
  rows: [
    ['Loading', <LoadingState key="loading" />, 'wide'],
    [
      'Empty',
      <EmptyState
        key="empty"
        title="No games yet"
        message="Join a league or start your own."
        action={<KitButton label="Go to the lobby" onPress={() => {}} />}
      />,
      'wide',
    ],
    ['Failed', <ErrorState key="failed" onRetry={() => {}} />, 'wide'],
  ],
} satisfies Samples;
