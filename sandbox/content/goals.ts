/** What the goals of a role's first week count, in the order of a day's page. */
export const goalKinds = ['level', 'combat', 'strengthened', 'kills'] as const
