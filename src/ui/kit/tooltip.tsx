// `Tooltip` explains a short sign: on hover, on focus and on a tap.
import { type ReactNode, useEffect, useState } from 'react';
import { Button } from 'react-aria-components/Button';
import { Tooltip as AriaTooltip, TooltipTrigger } from 'react-aria-components/Tooltip';
import styles from './tooltip.module.css';

type TooltipProps = {
  /** Also the sign's name for screen readers. */
  text: string;
  /** The sign's letters, if it has any. The name begins with them, for users of voice control. */
  letters?: string;
  children: ReactNode;
};

export function Tooltip({ text, letters, children }: TooltipProps) {
  const [open, setOpen] = useState(false);
  useEffect(() => {
    if (!open) return;
    const close = () => setOpen(false);
    addEventListener('pointerdown', close);
    return () => removeEventListener('pointerdown', close);
  }, [open]);
  return (
    <TooltipTrigger delay={300} closeDelay={100} isOpen={open} onOpenChange={setOpen}>
      <Button className={styles.sign} aria-label={letters ? `${letters}, ${text}` : text} onPress={() => setOpen(true)}>
        {children}
      </Button>
      <AriaTooltip className={styles.bubble} offset={8}>
        {text}
      </AriaTooltip>
    </TooltipTrigger>
  );
}
