import type { Clock } from '../../sandbox/server/Clock'

/** The round trip time in milliseconds. `LATENCY=300` plays anything on a slow connection. */
const ROUND_TRIP_MS = Number(process.env.LATENCY ?? 0)
export const isSlowConnection = ROUND_TRIP_MS > 0
/** A slow connection also stalls: in the last two seconds of every ten nothing arrives, and then everything at once. */
const STALL_MS = 2000
const STALL_INTERVAL_MS = 10_000

let oneWayDelayMs = 0

/**
 * Delays each message by this time from now on, in both directions. Unlike with `LATENCY`, `Game.step` does not wait
 * for answers.
 */
export function delayMessages(milliseconds: number) {
  oneWayDelayMs = milliseconds
}

/**
 * Delivers a message after the delay of the connection, or between two frames if there is none. Messages keep their
 * order.
 */
export function deliverLater(clock: Clock, deliver: () => void) {
  if (oneWayDelayMs > 0) clock.after(oneWayDelayMs, deliver)
  else if (ROUND_TRIP_MS > 0) clock.after(findArrivalTime(clock.time) - clock.time, deliver)
  else setImmediate(deliver)
}

/** The time by which the answer to a message has arrived, if the message is sent now. */
export const answerTime = ({ time }: Clock) =>
  ROUND_TRIP_MS === 0 ? time : findArrivalTime(findArrivalTime(time))

function findArrivalTime(time: number) {
  const arrival = time + ROUND_TRIP_MS / 2
  const stallEnd = Math.ceil(arrival / STALL_INTERVAL_MS) * STALL_INTERVAL_MS
  return stallEnd - arrival < STALL_MS ? stallEnd : arrival
}
