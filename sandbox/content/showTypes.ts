/** The kinds of rows in the table `OpenActivityTemplateInfo`, as the client numbers them. */
export const ShowType = {
  luckyBags: 1,
  doubleRecharge: 2,
  /** The star races, one for each weekday from Monday to Sunday. */
  firstRace: 3,
  lastRace: 9,
  // Rewards for places in a ranking
  club: 10,
  combat: 11,
  atlas: 12,
  /** The appearance rush, which has its own window. */
  rush: 30,
  login: 101,
  recharge: 102,
  holidaySign: 111,
} as const
