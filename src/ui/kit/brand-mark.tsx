// `BrandMark` is the app's logo, a tyre at speed, in the colour of the text around it.
export const BrandMark = ({ size = 40, className }: { size?: number; className?: string }) => (
  <svg
    width={size}
    height={size}
    viewBox="0 0 40 40"
    fill="none"
    stroke="currentColor"
    strokeLinecap="round"
    className={className}
    aria-hidden="true"
  >
    <circle cx="23" cy="20" r="13" strokeWidth="5" />
    <circle cx="23" cy="20" r="4" strokeWidth="3" />
    <path d="M2 13h7M1 20h5M2 27h7" strokeWidth="3" />
  </svg>
);
