import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'

/** Accounts that come from the platform. Whoever types a name by himself has no such one. */
const PREFIX = 'web_'

/** What the login service signs, the game servers believe, as long as the process lives. */
const secret = randomBytes(32)

export function platformAccount(name: string) {
  return PREFIX + name
}

export function sign(account: string, time: number) {
  return createHmac('sha256', secret).update(`${account}|${time}`).digest('hex')
}

/** A typed name needs no sign: the sandbox lets everybody be who he says. */
export function isSigned(account: string, time: number, given: string) {
  if (!account.startsWith(PREFIX)) return true
  const wanted = Buffer.from(sign(account, time))
  const offered = Buffer.from(given)
  return wanted.length === offered.length && timingSafeEqual(wanted, offered)
}
