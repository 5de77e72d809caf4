// `NamedFlag` is a flag without words beside it. It says the country's name on hover, and to screen readers.
import { useFormat } from '../../l10n';
import { CountryFlag, type CountryFlagProps } from './country-flag';
import { Tooltip } from './tooltip';

export function NamedFlag(props: CountryFlagProps) {
  const { formatCountry } = useFormat();
  const flag = <CountryFlag {...props} />;
  return props.code ? <Tooltip text={formatCountry(props.code)}>{flag}</Tooltip> : flag;
}
