// Banner adverts. The shell of a phone app provides them with `provideAdverts`; a browser has none.

export interface BannerSize {
  width: number;
  height: number;
}

export interface Adverts {
  /** Shows a banner of this ad unit in `holder`. Resolves to its actual size, or undefined if there is none. */
  showBanner(holder: HTMLElement, unit: string, size: BannerSize): Promise<BannerSize | undefined>;
}

let providedAdverts: Adverts | undefined;

/** To be called before the first page is shown. */
export const provideAdverts = (adverts: Adverts | undefined) => {
  providedAdverts = adverts;
};
export const currentAdverts = () => providedAdverts;
