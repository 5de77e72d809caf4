export { CircuitCell } from './circuit-cell';
export { FixturesButton, OverviewButton, showGamePeriodOverviewModal } from './open-overview';
