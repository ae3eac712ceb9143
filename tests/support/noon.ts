/**
 * Noon of an ordinary Wednesday in the world's time zone, so that no test runs into midnight or a timed event by
 * chance.
 */
export const NOON = Date.UTC(2030, 4, 15, 4)
