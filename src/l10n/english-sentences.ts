// A language may lack texts, and reads English there. `markEnglishSentences` tells a screen reader, which would say them in the wrong
// voice. A word or two may be the same in both languages, and is left alone.

/** Lines that were given out in English, on a page in another language. */
const sentences = new Set<string>();

export function noteEnglish(text: string) {
  for (const line of text.split('\n')) if (/\S \S+ \S/.test(line)) sentences.add(line.trim());
}

const isEnglish = (node: Node) => node instanceof Text && sentences.has(node.data.trim());

function markAround({ parentElement: holder }: Node) {
  if (!holder) return;
  if ([...holder.childNodes].some(isEnglish)) holder.lang = 'en';
  else if (holder.lang === 'en') holder.removeAttribute('lang'); // its text has changed
}

function markWithin(root: Node) {
  const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  if (root instanceof Text) markAround(root);
  while (texts.nextNode()) markAround(texts.currentNode);
}

/** Marks what the page shows, and what it will, until the returned function is called. */
export function markEnglishSentences(): () => void {
  markWithin(document.body);
  const observer = new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === 'characterData') markAround(target);
      for (const node of addedNodes) markWithin(node);
    }
  });
  observer.observe(document.body, { subtree: true, childList: true, characterData: true });
  return () => observer.disconnect();
}
