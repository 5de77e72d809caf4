// `RemoteImage` shows a picture from a server, `CircleImage` a round one. Both have their size from the start, and show a placeholder
// until the picture has loaded, or for good if there is none.
import { type CSSProperties, type ReactNode, useEffect, useState } from 'react';
import { Artwork, type ArtworkName } from './artwork';
import { classNames } from './class-names';
import styles from './remote-image.module.css';

type RemoteImageProps = {
  src: string | null | undefined;
  /** In pixels. One of them alone gives a square; without both, `className` sets the size. */
  width?: number;
  height?: number;
  fit?: 'contain' | 'cover';
  /** The name of an `Artwork`, or any content of the picture's size. */
  placeholder?: ArtworkName | ReactNode;
  /** Only for a picture that says what no text beside it says. */
  alt?: string;
  /** For pictures that are seen first: others wait for the layout before they load. */
  eager?: boolean;
  className?: string;
};

export function RemoteImage(props: RemoteImageProps) {
  const { src, width, height = width, fit = 'contain', placeholder, alt, eager, className } = props;
  const size = { width: width ?? height, height, '--fit': fit } as CSSProperties;
  return (
    <span className={classNames(styles.frame, className)} style={size} {...(alt && { role: 'img', 'aria-label': alt })}>
      {src ? (
        <Picture key={src} src={src} eager={eager} placeholder={placeholder} />
      ) : (
        <Placeholder placeholder={placeholder} />
      )}
    </span>
  );
}

/** Pictures that have loaded before: shown again, they need no placeholder and no second render. */
const loadedUrls = new Set<string>();

function Picture({ src, eager, placeholder }: Pick<RemoteImageProps, 'eager' | 'placeholder'> & { src: string }) {
  const [state, setState] = useState(loadedUrls.has(src) ? 'ready' : 'loading');
  const markLoaded = () => {
    loadedUrls.add(src);
    setState('ready');
  };
  useEffect(() => {
    if (state !== 'failed') return;
    const retry = () => setState('loading'); // the connection is back
    window.addEventListener('online', retry);
    return () => window.removeEventListener('online', retry);
  }, [state]);
  // A picture from the browser's cache may have loaded before React listens for its event.
  const markLoadedIfCached = (image: HTMLImageElement | null) => {
    if (state === 'loading' && image?.complete && image.naturalWidth) markLoaded();
  };
  return (
    <>
      {state !== 'failed' && (
        <img
          ref={markLoadedIfCached}
          className={styles.picture}
          data-state={state}
          src={src}
          alt=""
          loading={eager ? 'eager' : 'lazy'}
          decoding="async"
          draggable={false}
          onLoad={markLoaded}
          onError={() => setState('failed')}
        />
      )}
      {state !== 'ready' && <Placeholder placeholder={placeholder} />}
    </>
  );
}

const Placeholder = ({ placeholder }: Pick<RemoteImageProps, 'placeholder'>) => (
  <span className={styles.placeholder}>
    {typeof placeholder === 'string' ? <Artwork name={placeholder as ArtworkName} /> : placeholder}
  </span>
);

type CircleImageProps = Omit<RemoteImageProps, 'width' | 'height' | 'fit'> & {
  size: number;
  /** A line around it, for an avatar that lies over a picture. */
  border?: boolean;
};

export const CircleImage = ({ size, border, placeholder = 'person', className, ...image }: CircleImageProps) => (
  <RemoteImage
    {...image}
    width={size}
    fit="cover"
    placeholder={placeholder}
    className={classNames(styles.circle, border && styles.border, className)}
  />
);
