// The transactions, as far as the user has scrolled. "Back" restores as many.
import { useEffect, useRef, useState } from 'react';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useResult } from '../../foundation/store/use-result';
import { useModel } from '../../foundation/store/use-store';

/** How far below the window the next ones are fetched. */
const PRELOAD_PX = 600;

const pagesSeen = pageExtra('transactionPages', 1);

export function useTransactions() {
  const pages = useExtra(pagesSeen);
  const { result, error, refresh } = useResult('transactions', { pages });
  const balance = useModel('account', null).model?.balance;
  const lastBalance = useRef(balance);
  useEffect(() => {
    // There are new transactions, such as a withdrawal.
    if (lastBalance.current !== undefined && lastBalance.current !== balance) refresh();
    lastBalance.current = balance;
  }, [balance, refresh]);
  const [list, setList] = useState(result); // kept while more are loading
  if (result && result !== list) setList(result);
  const hasMore = result?.hasMore ?? false;
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!end.current || !hasMore) return;
    const loadMore = () => setExtra(pagesSeen, currentExtra(pagesSeen) + 1);
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && loadMore(), {
      rootMargin: `0px 0px ${PRELOAD_PX}px`,
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [hasMore]);
  return { list, error, refresh, end, isLoadingMore: list !== undefined && result === undefined };
}
