/*
 * Lays out the picture components in rows, with and without an image to show. The inputs are made
 * up here: one drawing held in a data address, three teams without images, and short lists of
 * codes and names that are mapped to components.
 */
import { Artwork } from './artwork';
import { CountryFlag } from './country-flag';
import { GameAvatar, GameCover } from './game-pictures';
import { NamedFlag } from './named-flag';
import { CircleImage, RemoteImage } from './remote-image';
import type { Samples } from './samples';
import { TeamChip, TeamImage } from './team-image';

/**
 * Encoding is required: a bare `#` in the colours would begin the address's fragment and cut the
 * drawing short. Held inline, the picture needs no request.
 */
const helmet = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="#0b3c8c" d="M0 0h9v9H0z"/><path fill="#fff" d="M2 7V4l2-2h2l2 3v2z"/></svg>',
)}`;
/**
 * All three image addresses are null, so the team samples show what is drawn from the abbreviation
 * and colours alone. The abbreviation is also the React key of a sample, so it has to be unique.
 */
const team = (name: string, primaryColor: string, onPrimaryColor: string) => ({
  abbreviation: name,
  primaryColor,
  onPrimaryColor,
  badgeImageUrl: null,
  jerseyImageUrl: null,
  logoImageUrl: null,
});
/**
 * Each team pairs a background with a colour to be read on it: white on dark blue, black on orange
 * and on teal.
 */
const teams = [team('VEL', '#0b3c8c', '#ffffff'), team('KES', '#ff7a00', '#000000'), team('NOR', '#00a19b', '#000000')];

/**
 * The first row passes an image that loads, then undefined, a path that is meant to fail, and
 * null. Flag codes come in both cases, and "../x" stands for input that is no country code at all.
 * The covers sit in spans of 160 by 64 pixels, which give them a size to fill. `as const` keeps
 * the drawings' names as literal types; as plain strings they would lose the check against the
 * names `Artwork` knows.
 */
export default {
  title: 'Pictures',
  rows: [
    [
      'Pictures: there, missing, failed',
      <>
        <RemoteImage src={helmet} width={64} alt="A helmet" />
        <RemoteImage src={undefined} width={64} placeholder="driver" />
        <RemoteImage src="/no-such-picture.png" width={64} placeholder="rider" />
        <RemoteImage src={null} width={112} height={64} />
      </>,
    ],
    [
      'Avatars',
      <>
        <CircleImage src={helmet} size={48} border />
        <CircleImage src={null} size={48} />
        <CircleImage src={null} size={32} placeholder="driver" />
        <CircleImage src={null} size={32} placeholder="league" />
        <CircleImage src={null} size={24} placeholder="team" />
      </>,
    ],
    [
      'Games: avatars and covers, drawn where there is no picture',
      ['league', 'contest'].map((type) => (
        <span key={type} style={{ display: 'flex', alignItems: 'center', gap: 8 }}>
          <GameAvatar game={{ type }} size={34} />
          <span style={{ width: 160, height: 64 }}>
            <GameCover game={{ type }} />
          </span>
        </span>
      )),
    ],
    [
      'Teams: badge, livery, chip',
      teams.map((sample) => (
        <span key={sample.abbreviation} style={{ display: 'flex', alignItems: 'center', gap: 8 }}>
          <TeamImage team={sample} width={24} />
          <TeamImage team={sample} kind="livery" width={80} height={22} />
          <TeamChip team={sample} />
        </span>
      )),
    ],
    [
      'Flags',
      <>
        {['GB', 'it', 'JP', 'BR', 'DE'].map((code) => (
          <CountryFlag key={code} code={code} border />
        ))}
        <CountryFlag code="ES" size={32} border />
        <CountryFlag code="ch" size={32} shape="circle" border />
        <NamedFlag code="FR" size={32} shape="circle" border />
        <CountryFlag code="../x" size={32} />
      </>,
    ],
    [
      'Drawings',
      (['driver', 'rider', 'team', 'league', 'person', 'car', 'motorbike'] as const).map((name) => (
        <span key={name} style={{ width: 64, color: 'var(--color-text-muted)' }}>
          <Artwork name={name} />
        </span>
      )),
    ],
  ],
} satisfies Samples;
