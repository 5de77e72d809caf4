export { GetStartedTourButton, usePortfolioTour, useTeamsTour } from './offer-tour';
