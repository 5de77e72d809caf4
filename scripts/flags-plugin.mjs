// Makes bitmaps of the flags in lists: the browser opens a document for each SVG image, which is slow on a phone, and scrolling a
// leaderboard shows new flags all the time. Importing `GB.svg?bitmap=60` gives the address of a PNG that is 60 pixels wide.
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
        // The folder names the version: a hash in each file's name would double the length of the script that lists them.
        const { version } = JSON.parse(readFileSync(`${library}package.json`, 'utf8'));
        const fileName = `assets/flags-${version}-${width}/${code}.png`;
        return `export default import.meta.ROLLUP_FILE_URL_${this.emitFile({ type: 'asset', fileName, source })}`;
      },
    },
  };
}
