import type { Clock } from '../../sandbox/server/Clock'

/** Milliseconds there and back: `LINE=300` plays anything on a slow line. */
const DELAY = Number(process.env.LINE ?? 0)
/** Nothing arrives in the last two seconds of every ten, and then all at once. */
const [HALT, EVERY] = [2000, 10_000]

/** Hands on what is said, in the order of saying; on a line without delay that is between two frames. */
export function carry(clock: Clock, arrive: () => void) {
  if (DELAY === 0) setImmediate(arrive)
  else clock.after(arrivalAfter(clock.time) - clock.time, arrive)
}

/** When there is an answer to what is said now. */
export const answerTime = ({ time }: Clock) => (DELAY === 0 ? time : arrivalAfter(arrivalAfter(time)))

function arrivalAfter(time: number) {
  const arrival = time + DELAY / 2
  const end = Math.ceil(arrival / EVERY) * EVERY
  return end - arrival < HALT ? end : arrival
}
