// The texts of the account and wallet module in English: the template of the Spanish ones.
export const accountTexts = {
  accountSettings: 'Account Settings',
  nationality: 'Nationality',

  // Documents that prove who someone is or where they live
  selfie: 'Selfie',
  passport: 'Passport',
  nationalIdentityCard: 'National Identity Card',
  drivingLicence: 'Driving Licence',
  residencePermit: 'Residence Permit',
  visa: 'Visa',
  voterId: 'Voter ID',
  taxId: 'Tax ID',
  utilityBill: 'Utility Bill',
  carInsurancePolicy: 'Current Car Insurance Policy',
  homeInsurancePolicy: 'Current Home Insurance Policy',
  otherAddressDocument: 'Document issued by a government with your address',
} as const;
