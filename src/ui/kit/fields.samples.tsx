/*
 * Exports a titled table of samples of the form controls, in which a row has a caption, an element
 * and mostly the word `wide`. The controls get their value from outside, so nearly all samples sit
 * in a `WithState`, which holds one value and hands it to a render function together with its
 * setter. The constants before the table supply options, number formats and a request that fails.
 * Nothing is stored: a sample starts afresh whenever it is mounted again.
 */
import { type ReactNode, useState } from 'react';
import { formatsOf } from '../../l10n';
import { AdapterError, failureCodes } from '../../shared/errors';
import { Checkbox } from './checkbox';
import { DateInputField } from './date-input-field';
import { RadioGroup } from './radio-group';
import type { Samples } from './samples';
import { SearchField } from './search-field';
import { SelectField } from './select-field';
import { Slider, type SliderRange } from './slider';
import { StarButton } from './star-button';
import { Switch } from './switch';
import { TextField } from './text-field';

/**
 * Adds no element of its own. `Value` is inferred from `start`, except for the sliders with two
 * thumbs: they name `SliderRange`, since an array literal like `[1, 3]` would be inferred as
 * `number[]`.
 */
function WithState<Value>({
  start,
  children,
}: {
  /**
   * Only the first one counts, as with any `useState`. It mustn't be a function, which `useState`
   * would call for its result.
   */
  start: Value;
  /**
   * Called as a plain function while `WithState` renders, so it mustn't use hooks of its own.
   */
  children: (value: Value, set: (value: Value) => void) => ReactNode;
}) {
  const [value, setValue] = useState(start);
  return children(value, setValue);
}

/**
 * No option has the value "", with which both select fields start. The first field leaves that
 * state when a country is chosen; the second has a fixed "" and keeps showing its error.
 */
const countries = [
  { value: 'GB', label: 'United Kingdom' },
  { value: 'IT', label: 'Italy' },
  { value: 'BR', label: 'Brazil' },
];
/**
 * The radio sample starts with `single`. The last option has no `detail` and is the only one that
 * sets `enabled`, so the list covers both variations.
 */
const formats = [
  { value: 'single', label: 'One on one', detail: 'Two players, one winner' },
  { value: 'multi', label: 'Multiplayer', detail: 'Up to a thousand entries' },
  { value: 'none', label: 'Not offered now', enabled: false },
];

/**
 * The slider's values are indexes into this list: its start of `[1, 3]` reads "Port Avel" and
 * "Lake Terrin". Its `max` of 3 is the last index, so it has to change along with the number of
 * names.
 */
const raceweeks = ['Fjordheim', 'Port Avel', 'Sierra Roja', 'Lake Terrin'];
/**
 * Uses the English format whatever the user's language is. The price slider runs from 453 to 3017
 * in steps of 10, and its end lies off the steps: counted from 453, they reach 3013 and then 3023.
 */
const price = (value: number) => formatsOf('en').formatPrice(value);
/**
 * The threshold sliders start at 49, one below the lowest real percentage, so that their first
 * position can mean "Off". 50 gives "50%", and the start value 62 gives "62%".
 */
const threshold = (value: number) => (value < 50 ? 'Off' : `${value}%`);

/**
 * An `onChange` that ignores its argument and always rejects, after 0.7 seconds. Meanwhile the
 * control has a request under way. The samples that use it also have a fixed `selected={false}`,
 * so the state they return to is the unselected one.
 */
const refuse = async () => {
  await new Promise((done) => setTimeout(done, 700));
  throw new AdapterError(failureCodes.noAnswer, 'No answer');
};

/**
 * Where a control has a literal instead of `value`, it is given the same state at every render,
 * which keeps an error or a disabled look on show. The hint of the date sample repeats the current
 * value, so one can watch it become "" while a part of the date is missing. `satisfies` checks the
 * table against `Samples` without widening its type.
 */
export default {
  title: 'Fields',
  rows: [
    [
      'Text',
      <WithState key="text" start="">
        {(value, set) => (
          <TextField
            label="Email"
            type="email"
            hint="We send a code to it"
            placeholder="you@example.com"
            value={value}
            onChange={set}
          />
        )}
      </WithState>,
      'wide',
    ],
    [
      'Text with an error, disabled',
      <WithState key="error" start="abc">
        {(value, set) => (
          <>
            <TextField
              label="Password"
              type="password"
              error="The Password must be at least 8 characters."
              value={value}
              onChange={set}
            />
            <TextField label="Team name" enabled={false} value="Night Shift Racing" onChange={set} />
          </>
        )}
      </WithState>,
      'wide',
    ],
    [
      'Several lines',
      <WithState key="lines" start="">
        {(value, set) => <TextField label="What is wrong with this game?" rows={3} value={value} onChange={set} />}
      </WithState>,
      'wide',
    ],
    [
      'Date',
      <WithState key="date" start="1994-03-14">
        {(value, set) => (
          <DateInputField label="Date of birth" hint={`Its value: "${value}"`} value={value} onChange={set} />
        )}
      </WithState>,
      'wide',
    ],
    [
      'Select',
      <WithState key="select" start="">
        {(value, set) => (
          <>
            <SelectField
              label="Country"
              placeholder="Select your country"
              options={countries}
              value={value}
              onChange={set}
            />
            <SelectField
              label="Country"
              error="The Country field is required."
              options={countries}
              value=""
              onChange={set}
            />
          </>
        )}
      </WithState>,
      'wide',
    ],
    [
      'Search',
      <WithState key="search" start="">
        {(value, set) => <SearchField query={value} onQuery={set} />}
      </WithState>,
      'wide',
    ],
    [
      'Check box',
      <WithState key="checkbox" start={true}>
        {(value, set) => (
          <>
            <Checkbox label="I am happy to receive news" selected={value} onChange={set} />
            <Checkbox label="I am 18 or older" error="Please confirm your age." selected={false} onChange={set} />
            <Checkbox label="Disabled" enabled={false} selected onChange={set} />
          </>
        )}
      </WithState>,
      'wide',
    ],
    [
      'Switch',
      <WithState key="switch" start={true}>
        {(value, set) => (
          <>
            <Switch
              icon="notifications"
              label="Deadline reminders"
              detail="Before a race locks your teams"
              selected={value}
              onChange={set}
            />
            <Switch label="Disabled" enabled={false} selected={false} onChange={set} />
            <Switch
              label="Price changes"
              hint="Its request fails: the switch goes back"
              selected={false}
              onChange={refuse}
            />
          </>
        )}
      </WithState>,
      'wide',
    ],
    [
      'Star',
      <WithState key="star" start={false}>
        {(value, set) => (
          <>
            <StarButton label="Star Ayla Novak" selected={value} onChange={set} />
            <StarButton label="Star Bruno Keita" selected onChange={set} />
            <StarButton label="Star Chiara Lindqvist" selected={false} onChange={refuse} />
            <StarButton label="Star nobody" enabled={false} selected={false} onChange={set} />
          </>
        )}
      </WithState>,
    ],
    [
      'Slider',
      <WithState key="slider" start={62}>
        {(value, set) => (
          <>
            <Slider label="Threshold 1" min={49} max={99} value={value} onChange={set} format={threshold} />
            <Slider
              label="Threshold 2"
              enabled={false}
              min={49}
              max={99}
              value={49}
              onChange={set}
              format={threshold}
            />
          </>
        )}
      </WithState>,
      'wide',
    ],
    [
      'Slider with two thumbs',
      <>
        <WithState<SliderRange> key="prices" start={[453, 3017]}>
          {(value, set) => (
            <Slider label="Price" min={453} max={3017} step={10} value={value} onChange={set} format={price} />
          )}
        </WithState>
        <WithState<SliderRange> key="periods" start={[1, 3]}>
          {(value, set) => (
            <Slider
              label="Raceweeks"
              min={0}
              max={3}
              value={value}
              onChange={set}
              format={(index) => raceweeks[index] ?? ''}
            />
          )}
        </WithState>
      </>,
      'wide',
    ],
    [
      'Radio buttons',
      <WithState key="radio" start="single">
        {(value, set) => <RadioGroup label="Structure" options={formats} value={value} onChange={set} />}
      </WithState>,
      'wide',
    ],
  ],
} satisfies Samples;
