import { beforeEach, expect, test } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { FakeServer } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { MailList } from './MailList'

const DAY = 86400

let server: FakeServer
let list: MailList

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  gameData.serverTime.syncTime(100)
  list = gameData.mailItemList
})

const id = (value: number) => value.toString(16).padStart(16, '0')
const int = (value: number) => value.toString(16).padStart(8, '0')
const potions = `${int(items.healingPotion)} 01 00 0002 0000 0000 00000000 00`

/** The order of `money` is that of the message: copper, diamonds, bound diamonds. */
interface MailValues {
  sent?: number
  read?: '00' | '01'
  money?: readonly [number, number, number]
  fetched?: '00' | '01'
  hours?: number
  gifts?: readonly string[]
}

function mail({
  sent = 100,
  read = '00',
  money = [0, 0, 0],
  fetched = '00',
  hours = 48,
  gifts = [],
}: MailValues) {
  const from = `012d ${id(9)} "仙翁" "贺礼" "请收" ${int(sent)} ${read}`
  return `${from} ${money.map(int).join('')} ${fetched} 00 ${int(hours)} 0${gifts.length} ${gifts.join(' ')}`
}

/** Sends new or changed mails to the client, by their ids. */
function announce(mails: Record<number, MailValues>) {
  const entries = Object.entries(mails).map(([key, values]) => `${id(Number(key))} 01 ${mail(values)}`)
  server.send(ProtocolCodes.MAIL_UPDATE, `000${entries.length} ${entries.join(' ')}`)
}

const ids = () => list.mailList.map(mail => mail.id)

test('a mail lists its items first, then its diamonds, then its copper', () => {
  announce({ 7: { money: [500, 10, 0], gifts: [potions] }, 8: { money: [0, 0, 3] }, 9: {} })
  const mail = list.getMail(7)!
  expect(mail).toMatchObject({ fromNick: '仙翁', title: '贺礼', content: '请收', itemCount: 1, leftDay: 2 })
  expect(mail.items.map(item => [item.templateId, item.count])).toEqual([
    [items.healingPotion, 2],
    [items.diamond, 10],
    [items.copper, 500],
  ])
  expect([7, 8, 9].map(key => list.getMail(key)!.hasItemReceive())).toEqual([true, true, false])
})

test.each([
  [36, 0, 1.5],
  [167, 0, 6.958333333333333],
  [48, -2 * DAY, 0],
])('a mail that is valid for %i hours, sent %i seconds from now, has %d days left', (hours, sent, left) => {
  gameData.serverTime.syncTime(3 * DAY)
  announce({ 1: { hours, sent: 3 * DAY + sent } })
  expect(list.getMail(1)!.leftDay).toBe(left)
})

test('unread mails come first, then the latest', () => {
  announce({ 1: { sent: 5 }, 2: { sent: 9, read: '01' }, 3: { sent: 5 }, 4: { sent: 6 } })
  expect(ids()).toEqual([4, 3, 1, 2])
})

test('a mail that is sent again replaces the old one', () => {
  announce({ 1: { gifts: [potions] }, 2: {} })
  const before = list.getMail(1)
  announce({ 1: { money: [7, 0, 0] } })
  expect(list.getMail(1)).not.toBe(before)
  expect([ids(), list.getMail(1)!.items.length]).toEqual([[2, 1], 1])
})

test('a claimed mail counts as read, and one whose items did not fit can still be claimed', () => {
  announce({ 1: { gifts: [potions] }, 2: { gifts: [potions] } })
  const heard = recordEvents(facade.dispatcher, 'common_mailFetchUpdate', 'common_mailReadUpdate')
  server.send(ProtocolCodes.MAIL_ATTACH, `0003 ${id(1)} 01 ${id(2)} 00 ${id(3)} 01`)
  expect(heard).toEqual([
    ['common_mailFetchUpdate', 1],
    ['common_mailReadUpdate', 1],
  ])
  expect([1, 2].map(key => list.getMail(key)!.hasItemReceive())).toEqual([false, true])
})

test('a mail disappears when the server has deleted it', () => {
  announce({ 1: {}, 2: {}, 3: {} })
  const seen: unknown[] = []
  const heard = recordEvents(list, 'common_mailDelete', 'common_mailListUpdate')
  list.addEventListener(
    EventNames.common_mailDelete,
    event => seen.push(list.getMail(event.data)?.title),
    seen,
  )
  server.send(ProtocolCodes.MAIL_REMOVE, `0003 ${id(1)} 00 ${id(2)} 01 ${id(9)} 00`)
  server.send(ProtocolCodes.MAIL_UPDATE, `0001 ${id(3)} 00`)
  server.send(ProtocolCodes.MAIL_UPDATE, '0000')
  expect([ids(), seen]).toEqual([[2], ['贺礼', '贺礼']])
  expect(heard).toEqual([
    ['common_mailDelete', 1],
    ['common_mailListUpdate'],
    ['common_mailDelete', 3],
    ['common_mailListUpdate'],
  ])
})

test('several changes to mails in a row update the count in the menu only once', () => {
  const heard = recordEvents(list, 'mainmenu_mailBtn')
  announce({ 1: {}, 2: {}, 3: { read: '01' }, 4: { read: '01', money: [1, 0, 0] } })
  runFrames(50)
  for (const mail of list.mailList) mail.setRead(true)
  runFrames(59)
  expect(heard).toEqual([])
  runFrames(100)
  list.clearData()
  list.updateMailCount()
  runFrames(100)
  expect(heard).toEqual([
    ['mainmenu_mailBtn', 1],
    ['mainmenu_mailBtn', -1],
  ])
})
