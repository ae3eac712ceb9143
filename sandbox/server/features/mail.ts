import { ItemRecord } from '../../../src/features/player/PlayerRecords'
import {
  MailRecord,
  mailsReply,
  readMailRequest,
  removeMailsReply,
  removeMailsRequest,
  takeMailsReply,
  takeMailsRequest,
} from '../../../src/features/social/mailMessages'
import { filled } from '../../../src/net/wire'
import { give, hasRoomFor } from '../goods'
import { type Letter, lettersOf } from '../letters'
import { findMoneyThing } from '../money'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'

/** Thirty days, in hours. */
const VALIDITY = 720
const HOUR = 3600

/** The letters of each role, and what lies in them. */
export default function addMail(world: World) {
  world.ownData.addDaily('MAIL_UPDATE', player => sendLetters(player, lettersOf(player.role)))
  world.letterCame.follow((role, letter) => {
    const player = world.findPlayer(role.id)
    if (player) sendLetters(player, [letter])
  })
  world.answer(readMailRequest, (player, { id }) => {
    for (const letter of findLetters(player, [id])) letter.isRead = true
  })
  world.answer(takeMailsRequest, take)
  world.answer(removeMailsRequest, remove)
  world.day.follow(() => {
    for (const role of world.roles.values()) dropOld(role)
  })
}

function sendLetters(player: Playing, letters: readonly Letter[]) {
  const mails = letters.map(letter => ({ id: letter.id, mail: toRecord(letter) }))
  player.postAll(mailsReply, 'mails', mails)
}

/** What finds no room waits in its letter, all of it. The player has the rest before he hears of it. */
function take(player: Playing, { ids }: { ids: readonly number[] }) {
  const letters = findLetters(player, ids)
  for (const letter of letters) {
    if (letter.isTaken || !hasRoomFor(player.role.inventory, letter.gifts)) continue
    letter.isTaken = letter.isRead = give(player, letter.gifts)
  }
  if (letters.some(({ isTaken }) => !isTaken)) player.tip('背包空间不足')
  player.post(takeMailsReply, {
    mails: letters.map(({ id, isTaken }) => ({ id, fetchState: Number(isTaken) })),
  })
}

/** Nobody throws away what he has not taken, and no time takes it from him. */
const isKept = ({ isTaken, gifts }: Letter) => !isTaken && gifts.length > 0

/** Whose days have run out: the page counts them down. */
function dropOld(role: Role) {
  const { calendar } = role.world
  const letters = lettersOf(role)
  const isOver = (letter: Letter) => !isKept(letter) && letter.sentAt + VALIDITY * HOUR <= calendar.midnight()
  const old = letters.filter(isOver)
  if (old.length === 0) return
  for (const letter of old) letters.splice(letters.indexOf(letter), 1)
  const gone = old.map(({ id }) => ({ id, mail: null }))
  role.world.findPlayer(role.id)?.postAll(mailsReply, 'mails', gone)
}

function remove(player: Playing, { ids }: { ids: readonly number[] }) {
  const letters = findLetters(player, ids)
  const kept = lettersOf(player.role)
  for (const letter of letters) if (!isKept(letter)) kept.splice(kept.indexOf(letter), 1)
  player.post(removeMailsReply, { mails: letters.map(letter => ({ id: letter.id, isKept: isKept(letter) })) })
}

function findLetters({ role }: Playing, ids: readonly number[]) {
  return lettersOf(role).filter(({ id }) => ids.includes(id))
}

/** Three kinds of money have places of their own in a letter; all else lies in it as a thing. */
function toRecord({ title, text, gifts, sentAt, isRead, isTaken }: Letter) {
  const money = { diamonds: 0, boundDiamonds: 0, copper: 0 }
  const things: ItemRecord[] = []
  for (const [templateId, count, qhLevel = 0, quality = findItemRow(templateId)?.quality] of gifts) {
    const kind = findMoneyThing(templateId)
    if (kind && kind in money) money[kind as keyof typeof money] += count
    else things.push(filled(ItemRecord, { templateId, count, qhLevel, quality }))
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
    validDate: VALIDITY,
    things,
  })
}
