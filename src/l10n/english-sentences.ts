// Where a language lacks a text, the page shows it in English. `markEnglishSentences` marks it, or a screen reader would read it with the
// wrong voice. One or two words are left alone: they may be the same in both languages.

/** Lines of English texts that a page in another language has used. */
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

/** Marks the sentences on the page, and later ones until the returned function is called. */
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
