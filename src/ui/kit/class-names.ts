// `classNames` joins class names, without those that are false or undefined.
export const classNames = (...names: (string | false | undefined)[]) => names.filter(Boolean).join(' ');
