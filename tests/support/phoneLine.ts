import type { Clock } from '../../sandbox/server/Clock'

/** Milliseconds there and back: `LINE=300` plays anything on a slow line. */
const DELAY = Number(process.env.LINE ?? 0)
export const isSlowLine = DELAY > 0
/** Nothing arrives in the last two seconds of every ten, and then all at once. */
const [HALT, EVERY] = [2000, 10_000]

let oneWay = 0

/** From now on each word is on its way for so many milliseconds, and whoever plays does not wait for answers. */
export function delayLine(milliseconds: number) {
  oneWay = milliseconds
}

/** Hands on what is said, in the order of saying; on a line without delay that is between two frames. */
export function carry(clock: Clock, arrive: () => void) {
  if (oneWay > 0) clock.after(oneWay, arrive)
  else if (DELAY > 0) clock.after(arrivalAfter(clock.time) - clock.time, arrive)
  else setImmediate(arrive)
}

/** When there is an answer to what is said now. */
export const answerTime = ({ time }: Clock) => (DELAY === 0 ? time : arrivalAfter(arrivalAfter(time)))

function arrivalAfter(time: number) {
  const arrival = time + DELAY / 2
  const end = Math.ceil(arrival / EVERY) * EVERY
  return end - arrival < HALT ? end : arrival
}
