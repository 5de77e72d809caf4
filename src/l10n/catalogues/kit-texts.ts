// English texts of the design kit, of the frame around every page, and of messages about the whole app.
export const kitTexts = {
  more: 'More',
  logout: 'Logout',

  // The frame around every page
  menu: 'Menu',
  expandMenu: 'Show menu labels',
  shrinkMenu: 'Hide menu labels',
  skipToContent: 'Skip to content',
  language: 'Language',
  competition: 'Competition',

  // Messages about the whole app
  scheduledMaintenance: 'Scheduled Maintenance',
  updateRequired: 'Application update required',
  updateRequiredMessage:
    'This version of the application needs to be updated. Please upgrade to the latest version from the Play Store',
  goToPlayStore: 'Go to Play Store',
  noUpdateYet: 'The game needs a newer version of this app, which isn’t out yet. Please come back a little later.',
  sessionEnded: 'You have been logged out. Please log in again.',
  sessionNotKept: 'This browser doesn’t keep you logged in, so you will have to log in again next time.',
  appFault: 'Sorry, that’s an error. We’re working to get it fixed.',
  couldNotStart: 'The app could not start',
  couldNotStartMessage:
    'Its data on this device cannot be opened. Check your connection, close other windows of the app, and try again.',

  // Controls
  back: 'Back',
  clear: 'Clear',
  closeSearch: 'Close search',
  loading: 'Loading',
  rangeEnd: 'End',
  rangeStart: 'Start',
  search: 'Search',
  selectDate: 'Select Date',
  somethingWentWrong: 'Something went wrong',
  tryAgain: 'Try again',

  // Empty lists and failed requests
  nothingToShow: 'There is nothing to show here yet.',
  couldNotLoad: 'This could not be loaded. Check your connection.',
  linkNotOpened: 'This page could not be opened.',
  notSaved: 'This could not be saved. Check your connection and try again.',

  // A countdown's units
  days: 'Days',
  hours: 'Hours',
  minutes: 'Minutes',
  seconds: 'Seconds',

  // States of a game period
  cancelled: 'Cancelled',
  results: 'Results',
  toBeConfirmed: 'TBC',

  // Errors of form fields. {label} is the name of the field
  requiredMessage: 'The {label} field is required.',
  minCharactersMessage: 'The {label} must be at least {count} characters.',
  maxCharactersMessage: 'The {label} may not be greater than {count} characters.',
  minValueMessage: 'The {label} must be at least {number}.',
  maxValueMessage: 'The {label} may not be greater than {number}.',
  minItemsMessage: 'The {label} must have at least {count} items.',
  maxItemsMessage: 'The {label} may not have more than {count} items.',
  moneyMessage: 'The {label} field must be a valid amount of money.',
  emailMessage: 'The {label} field must be a valid email address.',
  confirmationMessage: 'The {label} confirmation does not match.',
  minYearsMessage: 'You must have at least {years} years.',
  bankAccountNameMessage: 'Account name does not match with your full name',
  incorrectPasswordMessage: 'The password is incorrect.',
} as const;
