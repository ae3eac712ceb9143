import { ItemRecord } from '../../../src/features/player/PlayerRecords'
import {
  claimMailsReply,
  claimMailsRequest,
  MailRecord,
  mailsReply,
  readMailRequest,
  removeMailsReply,
  removeMailsRequest,
} from '../../../src/features/social/mailMessages'
import { filled } from '../../../src/net/wire'
import { DAY, HOUR } from '../Clock'
import { give, hasRoomFor } from '../goods'
import { type Letter, lettersOf } from '../letters'
import { findMoneyOfItem } from '../money'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'

/** Letters expire after this many days. */
const VALID_DAYS = 30

/** The letters of each role, and the gifts in them. */
export default function addMail(world: World) {
  world.loginData.addDaily('MAIL_UPDATE', player => sendLetters(player, lettersOf(player.role)))
  world.letterReceived.listen((role, letter) => {
    const player = world.findPlayer(role.id)
    if (player) sendLetters(player, [letter])
  })
  world.answer(readMailRequest, (player, { id }) => {
    for (const letter of findLetters(player, [id])) letter.isRead = true
  })
  world.answer(claimMailsRequest, takeGifts)
  world.answer(removeMailsRequest, removeLetters)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) removeExpired(role)
  })
}

function findLetters({ role }: ActivePlayer, ids: readonly number[]) {
  return lettersOf(role).filter(({ id }) => ids.includes(id))
}

/** Gives the player the gifts of these letters. A letter keeps all its gifts if they do not fit into the bag. */
function takeGifts(player: ActivePlayer, { ids }: { ids: readonly number[] }) {
  const letters = findLetters(player, ids)
  for (const letter of letters) {
    if (letter.isTaken || !hasRoomFor(player.role.inventory, letter.gifts)) continue
    letter.isTaken = letter.isRead = give(player, letter.gifts)
  }
  if (letters.some(({ isTaken }) => !isTaken)) player.tip('背包空间不足')
  player.post(claimMailsReply, {
    mails: letters.map(({ id, isTaken }) => ({ id, fetchState: Number(isTaken) })),
  })
}

// ---- removing

/** A letter with unclaimed gifts can neither be deleted nor does it expire. */
const hasUnclaimedGifts = ({ isTaken, gifts }: Letter) => !isTaken && gifts.length > 0

function removeLetters(player: ActivePlayer, { ids }: { ids: readonly number[] }) {
  const chosen = findLetters(player, ids)
  removeFromMailbox(
    player.role,
    chosen.filter(letter => !hasUnclaimedGifts(letter)),
  )
  player.post(removeMailsReply, {
    mails: chosen.map(letter => ({ id: letter.id, isKept: hasUnclaimedGifts(letter) })),
  })
}

/** Expired letters disappear at midnight. The client shows how many days are left. */
function removeExpired(role: Role) {
  const { calendar } = role.world
  const expired = lettersOf(role).filter(
    letter => !hasUnclaimedGifts(letter) && letter.sentAt + VALID_DAYS * DAY <= calendar.midnight(),
  )
  if (expired.length === 0) return
  removeFromMailbox(role, expired)
  const removed = expired.map(({ id }) => ({ id, mail: null }))
  role.world.findPlayer(role.id)?.postAll(mailsReply, 'mails', removed)
}

function removeFromMailbox(role: Role, removed: readonly Letter[]) {
  const letters = lettersOf(role)
  for (const letter of removed) letters.splice(letters.indexOf(letter), 1)
}

// ---- sending

function sendLetters(player: ActivePlayer, letters: readonly Letter[]) {
  const mails = letters.map(letter => ({ id: letter.id, mail: toRecord(letter) }))
  player.postAll(mailsReply, 'mails', mails)
}

/** Three kinds of money have fields of their own in a letter; everything else is listed as an item. */
function toRecord({ title, text, gifts, sentAt, isRead, isTaken }: Letter) {
  const money = { diamonds: 0, boundDiamonds: 0, copper: 0 }
  const itemRecords: ItemRecord[] = []
  for (const [templateId, count, qhLevel = 0, quality = findItemRow(templateId)?.quality] of gifts) {
    const kind = findMoneyOfItem(templateId)
    if (kind && kind in money) money[kind as keyof typeof money] += count
    else itemRecords.push(filled(ItemRecord, { templateId, count, qhLevel, quality }))
  }
  return filled(MailRecord, {
    fromNick: '系统',
    title,
    content: text,
    sendDate: sentAt,
    read: isRead,
    money0: money.diamonds,
    money1: money.boundDiamonds,
    money2: money.copper,
    fetchState: Number(isTaken),
    validDate: (VALID_DAYS * DAY) / HOUR,
    itemRecords,
  })
}
