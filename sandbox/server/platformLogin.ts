import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js'

/** The prefix of accounts that log in through the platform. Accounts typed at the login do not have it. */
const PREFIX = 'web_'

/**
 * The key with which the login service signs accounts, and game servers check the signature. Each start of the server
 * makes a new one.
 */
const secret = randomBytes(32)

export function platformAccount(name: string) {
  return PREFIX + name
}

export function nameWithoutPrefix(account: string) {
  return account.startsWith(PREFIX) ? account.slice(PREFIX.length) : account
}

export function sign(account: string, time: number) {
  return bytesToHex(hmac(sha256, secret, utf8ToBytes(`${account}|${time}`)))
}

/** Typed accounts need no signature: in the sandbox anyone may use any name. */
export function isSigned(account: string, time: number, given: string) {
  return !account.startsWith(PREFIX) || given === sign(account, time)
}
