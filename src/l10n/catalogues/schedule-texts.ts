// English texts of the season's calendar.
export const scheduleTexts = {
  calendar: 'Calendar',
  inYourTime: 'All times are in your own time zone.',
  noCircuit: 'The circuit isn’t known yet',
  noEventsAvailable: 'There are no events currently available.',
  schedule: 'Schedule',
  scheduleAndInfo: 'Schedule & Info',
} as const;
