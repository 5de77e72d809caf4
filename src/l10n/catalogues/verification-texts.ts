// English texts for getting verified.
export const verificationTexts = {
  // The state of the verification
  getVerified: 'Get Verified',
  verified: 'Verified',
  waitingVerification: 'Waiting Verification',
  verificationRejected: 'Verification Rejected',

  // The page where the verification begins and ends
  aboutGettingVerified: 'Get your account verified now so you can access all areas of Tessary.',
  verifyAccount: 'Verify Account',
  whyRejected: 'Your account could not be verified. Check what you sent, and send it again.',
  whyStepsRejected: 'Your account could not be verified. Check what you sent, and send it again: {steps}.',
  benefitsOfVerification: 'Benefits of being verified',
  aboutBenefits:
    'Once your account is verified you can access all areas of Tessary and can enjoy picking teams and entering games. You will also be able to use your Tessary to access multiple gaming environments over time.',
  okUnderstood: 'Ok, understood',
  congratulations: 'Congratulations!',
  aboutVerified: 'Your account has been reviewed and approved, now you can start playing.',
  verificationInProgress: 'Verification in progress',
  aboutVerificationInProgress:
    'Your account is currently being verified, which can take up to 48 hours to complete. We will send you an email once your account is verified so you can begin picking teams and entering games.',
  playNow: 'Play Now',
  logOut: 'Log out',

  // Steps
  stepIdentity: 'Identity',
  stepHome: 'Home',
  stepDocument: 'ID',
  stepAddress: 'Address',
  yourPersonalDetails: 'What are your personal details?',
  yourHomeAddress: 'What is your home address?',
  submitSelfie: 'Submit a photo of you',
  submitIdentityDocument: 'Submit a document which proves your name and date of birth',
  submitAddressDocument: 'Submit a document issued in the last 3 months that proves your home address',
  continue: 'Continue',

  // Pictures of a face or a document
  showFace: 'Please make sure that your face is clearly visible.',
  showFaceToCamera:
    'Please make sure that your face is clearly visible. You can take a picture with your device’s camera.',
  showDocument: 'Please make sure that your {document} is clearly legible and all 4 corners are visible.',
  showRecentDocument:
    'Please make sure that your {document} is clearly legible, issued in the last 3 months and all 4 corners are visible.',
  typeOfDocument: 'Type of Document',
  selectDocumentType: 'Select a Document Type',
  takePicture: 'Take a picture',
  upload: 'Upload',
  checkQuality: 'Check Quality',
  tryAgain: 'Try Again',
  pictureKept: 'This could not be sent. Check your connection and press “Continue”: your picture is still here.',
  pictureNotSent: 'Your picture hasn’t been sent yet',
  leaveWithoutPicture: 'If you leave now, you have to take it again.',
  leave: 'Leave',
  stay: 'Stay',

  // Uploading a picture as a file
  uploadDocument: 'Upload your {document}',
  uploadFront: 'Upload the front of your {document}',
  uploadBack: 'Upload the back of your {document}',
  uploadRule: 'Please make sure that your {document} is clearly visible and legible.',
  uploadRecentRule:
    'Please make sure that your {document} is clearly visible, legible and issued in the last 3 months.',
  fileRule: 'The valid file types are images JPG, GIF and PNG. The file size must be {limit}MB or less.',
  uploadingFile: 'Uploading file',
  uploadTakesTime:
    'Be patient, this could take a few minutes, depending on the size of the file and the speed of the network connection.',
  uploading: 'Uploading…',
  fileNotValid: 'Your selected file is not valid',
  fileTypeNotSupported: 'Your file {name} has a not supported type. You only can send images JPG, GIF and PNG.',
  fileTooLarge: 'Your file size is {size}. The file size must be {limit}MB or less.',
  unknownError: 'Unknown error',
  fileNotTaken: "We can't send your file. Please try again later. If the error persist, please try with other file.",

  // The camera
  takePhotoOfYou: 'Take a photo of you',
  frontSide: 'Front Side',
  backSide: 'Back Side',
  loadingCamera: 'Loading Camera...',
  cameraDenied: 'Camera permission denied.',
  cameraNotFound: 'There is no camera available in your device.',
  cameraFailed: "There is an error with your camera and we can't use it.",
  processingPhoto: 'Processing Photo...',
  error: 'Error',
  photoFailed: 'Error capturing image from camera. Please try again.',
} as const;
