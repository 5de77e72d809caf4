// `RemoteImage` shows a picture that some server holds, `CircleImage` the same as an avatar. Their place has its size from the
// start, and shows a drawing until the picture is there, or for good when there is none.
import { type CSSProperties, type ReactNode, useEffect, useState } from 'react';
import { Artwork, type ArtworkName } from './artwork';
import { classNames } from './class-names';
import styles from './remote-image.module.css';

type RemoteImageProps = {
  src: string | null | undefined;
  /** In pixels. One of them alone gives a square; without both, the place takes the size that its class gives it. */
  width?: number;
  height?: number;
  fit?: 'contain' | 'cover';
  /** What stands in for the picture: a drawing of the kit, or anything else of the same size. */
  placeholder?: ArtworkName | ReactNode;
  /** Only for a picture that says what no text beside it says. */
  alt?: string;
  /** For what is seen first: it doesn't wait until the layout is done. */
  eager?: boolean;
  className?: string;
};

export function RemoteImage(props: RemoteImageProps) {
  const { src, width, height = width, fit = 'contain', placeholder, alt, eager, className } = props;
  const size = { width: width ?? height, height, '--fit': fit } as CSSProperties;
  return (
    <span className={classNames(styles.place, className)} style={size} {...(alt && { role: 'img', 'aria-label': alt })}>
      {src ? (
        <Picture key={src} src={src} eager={eager} placeholder={placeholder} />
      ) : (
        <Placeholder placeholder={placeholder} />
      )}
    </span>
  );
}

/** Addresses of pictures that the browser has. One that is shown again needs no drawing first, nor to be drawn twice. */
const loadedUrls = new Set<string>();

function Picture({ src, eager, placeholder }: Pick<RemoteImageProps, 'eager' | 'placeholder'> & { src: string }) {
  const [state, setState] = useState(loadedUrls.has(src) ? 'ready' : 'loading');
  const markLoaded = () => {
    loadedUrls.add(src);
    setState('ready');
  };
  useEffect(() => {
    if (state !== 'failed') return;
    const retry = () => setState('loading'); // with the network, it may come
    window.addEventListener('online', retry);
    return () => window.removeEventListener('online', retry);
  }, [state]);
  // A picture out of the browser's cache is there before anyone listens.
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
