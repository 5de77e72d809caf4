export { OverviewButton, PeriodFixtures, showGamePeriodOverviewModal } from './open-overview';
