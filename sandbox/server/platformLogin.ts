import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js'

/** Accounts that come from the platform. Whoever types a name by himself has no such one. */
const PREFIX = 'web_'

/** What the login service signs, the game servers believe, as long as the process lives. */
const secret = randomBytes(32)

export function platformAccount(name: string) {
  return PREFIX + name
}

export function typedName(account: string) {
  return account.startsWith(PREFIX) ? account.slice(PREFIX.length) : account
}

export function sign(account: string, time: number) {
  return bytesToHex(hmac(sha256, secret, utf8ToBytes(`${account}|${time}`)))
}

/** A typed name needs no sign: the sandbox lets everybody be who he says. */
export function isSigned(account: string, time: number, given: string) {
  return !account.startsWith(PREFIX) || given === sign(account, time)
}
