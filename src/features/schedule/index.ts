export { FixturesButton, OverviewButton, showGamePeriodOverviewModal } from './open-overview';
