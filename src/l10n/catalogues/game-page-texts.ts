// English texts of a game's page.
export const gamePageTexts = {
  copyCode: 'Copy Code',
  copyLink: 'Copy Link',
  deleteGame: 'Delete {game}',
  errorDeletingGame: 'An error occurred deleting your {game}',
  gameDeleted: 'You have successfully deleted your {game}.',
  gameGone: 'This game no longer exists',
  gameGoneAbout: 'Its creator may have deleted it.',
  gameIsClosed: 'This game is closed to new entries.',
  gameIsFull: 'All places in this game are taken.',
  gameSettingsOf: 'Edit {game} Settings',
  gameWillBeDeleted: 'Your {game} will be deleted',
  inviteFriends: 'Invite Friends',
  linkCopied: 'Link copied',
  rankingsUpdating: 'Rankings Updating',
  visitSite: 'Visit site',
  wantToDeleteGame: 'Would you like to delete your {game}?',

  // Rules
  freeSubstitutions: 'Free substitutions per {period}',
  furtherSubstitution: 'Each additional substitution',
  rulesAbout: 'What you can pick, when you can change it, and all the other rules.',

  // Pictures
  imageTooLarge: 'This image is larger than 512 kB. Choose a smaller one.',
  imageWrongType: 'This is not a .jpg or .png image. Choose another one.',
  selectImageToUpload: 'Click and select an image to be uploaded',
  uploadingImage: 'Uploading image...',
} as const;
