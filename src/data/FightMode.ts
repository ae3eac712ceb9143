/** Where the player is, as the menu goes by it: in the city, on another map of the world, or in a copy. */
export const FightMode = { city: 0, field: 1, copy: 2 } as const
