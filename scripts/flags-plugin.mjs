// Draws the flags of lists as bitmaps while the app is built: an SVG costs a slow phone as much as a page of its own, and whoever
// scrolls a leaderboard meets new ones all the time. `GB.svg?bitmap=60` gives the address of a picture that is 60 wide.
import { readFileSync } from 'node:fs';
import { Resvg } from '@resvg/resvg-js';

const flag = /^(.+\/country-flag-icons\/)(.+\/(..)\.svg)\?bitmap=(\d+)$/;

export function flagBitmaps() {
  let isBuild = false;
  return {
    name: 'flag-bitmaps',
    enforce: 'pre',
    configResolved({ command }) {
      isBuild = command === 'build';
    },
    load: {
      filter: { id: flag },
      handler(id) {
        const [, library, file, code, width] = flag.exec(id);
        const drawn = new Resvg(readFileSync(library + file), { fitTo: { mode: 'width', value: Number(width) } });
        const source = drawn.render().asPng();
        if (!isBuild) return `export default 'data:image/png;base64,${source.toString('base64')}'`;
        // A name that tells what it was made of, as a mark of its own in each of them would make the list twice as long.
        const { version } = JSON.parse(readFileSync(`${library}package.json`, 'utf8'));
        const fileName = `assets/flags-${version}-${width}/${code}.png`;
        return `export default import.meta.ROLLUP_FILE_URL_${this.emitFile({ type: 'asset', fileName, source })}`;
      },
    },
  };
}
