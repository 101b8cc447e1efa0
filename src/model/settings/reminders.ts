/** So many days ahead the daily reminder is planned; the plan is made anew whenever the app is opened. */
const DAYS = 20;

/** The next times of a daily reminder, of which only hour and minute count. */
export function buildReminderDates(time: Date, now: Date): Date[] {
  const days = Array.from(
    { length: DAYS },
    (_, day) =>
      new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, time.getHours(), time.getMinutes()),
  );
  return days.filter((date) => date > now);
}

/** Each day of the year has its own, apart from those of borrowed books. */
export function reminderId(date: Date): number {
  return (((date.getMonth() + 1) * 100 + date.getDate() + 1300) % 1200) + 1400;
}
