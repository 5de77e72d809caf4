// The name and the price changes of a player, as screens show them.
import { personName } from './names';

interface PlayerName {
  isBlank: boolean;
  firstName: string;
  lastName: string | null;
  shortName: string;
}

const UNANNOUNCED = 'TBC';

/** "TBC" for a player who is not announced yet. */
export const playerName = (player: Omit<PlayerName, 'shortName'>) =>
  player.isBlank ? UNANNOUNCED : personName(player);
export const playerShortName = ({ isBlank, shortName }: Pick<PlayerName, 'isBlank' | 'shortName'>) =>
  isBlank ? UNANNOUNCED : shortName;

interface Prices {
  price: number;
  /** Of the game periods so far, the oldest first. */
  prices: readonly number[];
}

const changeFrom = (price: number, earlierPrice: number | undefined) =>
  earlierPrice === undefined ? 0 : price - earlierPrice;

export const priceChange = ({ price, prices }: Prices) => changeFrom(price, prices.at(-1));
export const priceChangeSinceFirst = ({ price, prices }: Prices) => changeFrom(price, prices[0]);
