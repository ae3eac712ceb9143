/** What the goals of a character's first week count. The panel shows them in this order. */
export const goalKinds = ['level', 'combat', 'strengthened', 'kills'] as const
