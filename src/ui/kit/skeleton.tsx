// `Skeleton` holds the place of something that is still loading, in its size, so that nothing jumps when it arrives.
import type { ReactNode } from 'react';
import styles from './skeleton.module.css';

type SkeletonProps = {
  /** True by default. If false, the children are shown. */
  loading?: boolean;
  width?: number | string;
  height?: number | string;
  children?: ReactNode;
};

export const Skeleton = ({ loading = true, width = '100%', height = '1em', children }: SkeletonProps) =>
  loading ? <span className={styles.skeleton} style={{ width, height }} aria-hidden="true" /> : children;
