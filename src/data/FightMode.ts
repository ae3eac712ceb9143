/** The kinds of maps for which the main menu has different buttons: the city, other open maps, and copies. */
export const FightMode = { city: 0, field: 1, copy: 2 } as const
