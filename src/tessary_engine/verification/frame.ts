// Where the camera's page draws its frame, and what of the camera's picture lies within it.

interface Size {
  width: number;
  height: number;
}

export interface Area extends Size {
  x: number;
  y: number;
}

/** Kept free above and below the frame, in pixels, as far as the page is high enough. */
const TOP = 56;
const BOTTOM = 200;

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

export function frameIn(page: Size, isFace: boolean): Area {
  const width = isFace ? 300 : clamp(page.width - 40, 300, 620);
  const height = isFace ? 400 : width * 0.6;
  const scale = Math.min(1, Math.max(page.height - TOP - BOTTOM, page.height / 2) / height);
  const free = page.height - TOP - BOTTOM - height * scale;
  return {
    width: width * scale,
    height: height * scale,
    x: (page.width - width * scale) / 2,
    y: TOP + Math.trunc(free / 4),
  };
}

/** Converts the frame to pixels of the camera's picture, which covers the page and reaches beyond it on two sides. */
export function cropArea(frame: Area, page: Size, picture: Size): Area {
  const scale = Math.max(page.width / picture.width, page.height / picture.height);
  const toPicture = (framePosition: number, pageLength: number, pictureLength: number) =>
    Math.round((pictureLength - pageLength / scale) / 2 + framePosition / scale);
  return {
    width: Math.round(frame.width / scale),
    height: Math.round(frame.height / scale),
    x: toPicture(frame.x, page.width, picture.width),
    y: toPicture(frame.y, page.height, picture.height),
  };
}
