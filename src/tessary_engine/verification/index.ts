export { HomeAddressPage, IdentityPage } from './details-pages';
export { DocumentPage } from './document-page';
export { GetVerifiedPage } from './get-verified-page';
