/** Noon of an ordinary Wednesday in the world's zone, so that no test meets midnight or an event by chance. */
export const NOON = Date.UTC(2030, 4, 15, 4)
