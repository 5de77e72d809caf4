// Banner adverts. The shell of a phone app brings what shows them, with `provideAdverts`; a browser has none.

export interface BannerSize {
  width: number;
  height: number;
}

export interface Adverts {
  /** Fills the place with a banner of this unit. Answers with the size in which it came, or nothing when there is none. */
  showBanner(holder: HTMLElement, unit: string, size: BannerSize): Promise<BannerSize | undefined>;
}

let provided: Adverts | undefined;

/** To be called before the first page is shown. */
export const provideAdverts = (adverts: Adverts | undefined) => {
  provided = adverts;
};
export const currentAdverts = () => provided;
