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
import { type Mail, mailsOf } from '../mails'
import { findMoneyOfItem } from '../money'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'

/** Mails expire after this many days. */
const VALID_DAYS = 30
/** The greatest count of an item in a mail, which is sent as a 16-bit number. */
const MAX_ITEM_COUNT = 0x7fff
/** With this count the client shows the item without a number. */
const HIDDEN_COUNT = -1

/** The mails of each role, and the gifts in them. */
export default function addMail(world: World) {
  world.loginData.addDaily('MAIL_UPDATE', player => sendMails(player, mailsOf(player.role)))
  world.mailReceived.listen((role, mail) => {
    const player = world.findPlayer(role.id)
    if (player) sendMails(player, [mail])
  })
  world.answer(readMailRequest, (player, { id }) => {
    for (const mail of findMails(player, [id])) mail.isRead = true
  })
  world.answer(claimMailsRequest, takeGifts)
  world.answer(removeMailsRequest, removeMails)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) removeExpired(role)
  })
}

function findMails({ role }: ActivePlayer, ids: readonly number[]) {
  return mailsOf(role).filter(({ id }) => ids.includes(id))
}

/** Gives the player the gifts of these mails. A mail keeps all its gifts if they do not fit into the bag. */
function takeGifts(player: ActivePlayer, { ids }: { ids: readonly number[] }) {
  const mails = findMails(player, ids)
  for (const mail of mails) {
    if (mail.isTaken || !hasRoomFor(player.role.inventory, mail.gifts)) continue
    give(player, mail.gifts)
    mail.isTaken = true
    mail.isRead = true
  }
  if (mails.some(({ isTaken }) => !isTaken)) player.tip('背包空间不足')
  player.post(claimMailsReply, {
    mails: mails.map(({ id, isTaken }) => ({ id, fetchState: Number(isTaken) })),
  })
}

// ---- removing

/** A mail with unclaimed gifts can neither be deleted nor does it expire. */
const hasUnclaimedGifts = ({ isTaken, gifts }: Mail) => !isTaken && gifts.length > 0

function removeMails(player: ActivePlayer, { ids }: { ids: readonly number[] }) {
  const chosen = findMails(player, ids)
  removeFromMailbox(
    player.role,
    chosen.filter(mail => !hasUnclaimedGifts(mail)),
  )
  player.post(removeMailsReply, {
    mails: chosen.map(mail => ({ id: mail.id, isKept: hasUnclaimedGifts(mail) })),
  })
}

/** Expired mails disappear at midnight. The client shows how many days are left. */
function removeExpired(role: Role) {
  const { calendar } = role.world
  const expired = mailsOf(role).filter(
    mail => !hasUnclaimedGifts(mail) && mail.sentAt + VALID_DAYS * DAY <= calendar.midnight(),
  )
  if (expired.length === 0) return
  removeFromMailbox(role, expired)
  const removed = expired.map(({ id }) => ({ id, mail: null }))
  role.world.findPlayer(role.id)?.postAll(mailsReply, 'mails', removed)
}

function removeFromMailbox(role: Role, removed: readonly Mail[]) {
  const mails = mailsOf(role)
  for (const mail of removed) mails.splice(mails.indexOf(mail), 1)
}

// ---- sending

function sendMails(player: ActivePlayer, mails: readonly Mail[]) {
  const changes = mails.map(mail => ({ id: mail.id, mail: toRecord(mail) }))
  player.postAll(mailsReply, 'mails', changes)
}

/**
 * Three kinds of money have fields of their own in a mail; everything else is listed as an item. A count that is too
 * great for an item, such as that of experience, is written below the text.
 */
function toRecord({ title, text, gifts, sentAt, isRead, isTaken }: Mail) {
  const money = { diamonds: 0, boundDiamonds: 0, copper: 0 }
  const itemRecords: ItemRecord[] = []
  const lines = [text]
  for (const [templateId, count, qhLevel = 0, quality = findItemRow(templateId)?.quality] of gifts) {
    const kind = findMoneyOfItem(templateId)
    if (kind && kind in money) {
      money[kind as keyof typeof money] += count
      continue
    }
    const isTooGreat = count > MAX_ITEM_COUNT
    const shownCount = isTooGreat ? HIDDEN_COUNT : count
    itemRecords.push(filled(ItemRecord, { templateId, count: shownCount, qhLevel, quality }))
    if (isTooGreat) lines.push(`${findItemRow(templateId)?.name}×${count}`)
  }
  return filled(MailRecord, {
    fromNick: '系统',
    title,
    content: lines.join('\n'),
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
