// The most that somebody learns in a hunt, by his immortal rank: the client shows it, and the server goes by it.

export const mostFromImps = (rank: number) => 900_000 * Math.max(1, rank)

export const mostFromDemons = (rank: number) => 600_000 + 100_000 * Math.max(0, rank - 1)
