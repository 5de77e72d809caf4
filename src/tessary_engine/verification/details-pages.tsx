// The first two steps: who the user is, and where they live. What is known of that is filled in already.
import { ListStates } from '../../foundation/season/list-states';
import { operate, useModel, useStore } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { LoadingState } from '../../ui/kit/states';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import { StepCard } from './step-card';
import { openStepAfter } from './steps';

/**
 * Fills the form from the first account in the list; with an empty list, the names start out
 * blank. The birth date is cut to its UTC day: 1990-05-17T00:00:00.000Z gives 1990-05-17.
 */
export function IdentityPage() {
  const t = useAccountText();
  const accounts = useStore('account', null);
  return (
    <StepCard step={1}>
      <ListStates list={accounts} resetKey="account">
        {([account]) => (
          <FormView
            form={forms.personalDetails}
            initialValues={{
              firstName: account?.firstName ?? '',
              lastName: account?.lastName ?? '',
              bornAt: account?.bornAt?.toISOString().slice(0, 10),
            }}
            draft="own-details"
            action={t('continue')}
            onSubmit={(details) => openStepAfter(operate('saveDetails', details), 2)}
          />
        )}
      </ListStates>
    </StepCard>
  );
}

/**
 * An address without a country takes the one of the account. Saving passes on the id of the known
 * address, or undefined if there is none yet.
 */
export function HomeAddressPage() {
  const t = useAccountText();
  const account = useModel('account', null).model;
  // The form waits while this is loading, so that its initial values come from the saved address.
  // With any other status it appears, even if no address was found.
  const { model: address, status } = useModel('accountAddress', null);
  return (
    <StepCard step={2}>
      {status === 'loading' ? (
        <LoadingState />
      ) : (
        <FormView
          form={forms.address}
          initialValues={{
            ...address,
            line2: address?.line2 ?? '',
            country: address?.countryId || account?.countryId || '',
          }}
          draft="own-address"
          action={t('continue')}
          onSubmit={({ country: countryId, ...lines }) =>
            openStepAfter(operate('saveAddress', { ...lines, countryId, id: address?.id }), 3)
          }
        />
      )}
    </StepCard>
  );
}
