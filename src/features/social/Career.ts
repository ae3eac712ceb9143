/** The two careers of players. They also decide the sex of the character. */
export const Career = { male: 1, female: 2 } as const
