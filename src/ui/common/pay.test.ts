import { beforeEach, expect, test } from 'vitest'
import { FakeServer, FakeSocket, request } from '../../../tests/support/FakeServer'
import { hearAlerts } from '../../../tests/support/hearAlerts'
import { hearTips } from '../../../tests/support/hearTips'
import { steps } from '../../../tests/support/steps'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { Alert } from '../layers/Alert'
import { QVNode } from '../widgets/QVNode'
import { Money, type Purchase, pay } from './pay'

const ANSWER = ProtocolCodes.COPY_REST

let server: FakeServer
let tips: string[]
let panel: QVNode
let sent: number

beforeEach(() => {
  server = FakeServer.connect()
  facade.messageManager.addSocketHandler(ANSWER, () => {})
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.moneyInfo.list = [30, 20, 500, 0, 0, 0]
  tips = hearTips()
  panel = new QVNode()
  sent = 0
})

const send = () => sent++

test.each([
  [{ price: 50 }, true, []],
  [{ price: 51 }, false, ['钻石不足']],
  [{ price: 31, money: Money.diamonds, missing: '去充值吧' }, false, ['去充值吧']],
  [{ price: 501, money: Money.copper }, false, ['铜币不足']],
  [{ price: 0 }, true, []],
])('%o', (purchase, isPaid, said) => {
  expect([pay(panel, () => ({ ...purchase, send })), sent, tips]).toEqual([isPaid, Number(isPaid), said])
})

test('a question has the note on bound diamonds, and a yes counts only as long as there is money and somebody who asked', () => {
  const questions = hearAlerts()
  const purchase = { price: 50, question: '花费50钻石？', key: 'home_hunt', send }
  pay(panel, () => purchase)
  pay(panel, () => ({ ...purchase, price: 5, money: Money.copper }))
  const [[, text, key, , , yes], [, plainText]] = questions as [Parameters<Alert['show']>, [number, string]]
  expect([text, plainText, key]).toEqual([
    '花费50钻石？\n[0x00FF00]温馨提示：优先扣除绑定钻石[-]',
    '花费50钻石？',
    'home_hunt',
  ])
  expect(sent).toBe(0)
  gameData.selfPlayerInfo!.moneyInfo.list[0] = 29
  yes!()
  expect([sent, tips]).toEqual([0, ['钻石不足']])
  gameData.selfPlayerInfo!.moneyInfo.list[0] = 30
  yes!()
  expect(sent).toBe(1)
})

test('what has become dearer is asked anew, what is cheaper costs less, and what is gone costs nothing', () => {
  const questions = hearAlerts() as Parameters<Alert['show']>[]
  const prices: number[] = []
  let price = 5
  const offer = (): Purchase | null =>
    price > 0 ? { price, question: `花费${price}钻石？`, send: () => prices.push(price) } : null
  const agreeAt = (now: number) => {
    price = now
    questions.at(-1)![5]!()
  }
  pay(panel, offer)
  agreeAt(8)
  expect([questions.length, questions.at(-1)![1].includes('8'), prices]).toEqual([2, true, []])
  agreeAt(3)
  agreeAt(0)
  expect([questions.length, prices]).toEqual([2, [3]])
})

test('five presses buy once, and a refusal, silence or a new connection lets the player try again', () => {
  const button = new QVNode()
  const press = () => pay(panel, () => ({ price: 1, what: 'soil', send, answer: ANSWER, button }))
  for (let i = 0; i < 5; i++) press()
  expect([sent, button.opacity < 255, tips]).toEqual([1, true, []])
  server.send(ANSWER)
  expect(button.opacity).toBe(255)
  press()
  steps(600)
  press()
  press()
  server.takeRequests()
  server.send(ProtocolCodes.SYS_MESS, '0003 00000000 00 "材料不足"')
  steps(60)
  // The words may be about something else: what the server is asked then is answered behind all that it had to say.
  press()
  expect([sent, server.takeRequests()]).toEqual([3, [request(ProtocolCodes.FRIEND_RECOMMEND_COUNT)]])
  server.send(ProtocolCodes.FRIEND_RECOMMEND_COUNT, '01')
  press()
  press()
  facade.messageManager.connect('127.0.0.1', 9)
  FakeSocket.all.at(-1)!.open()
  press()
  panel.dispose()
  steps(600)
  press()
  expect(sent).toBe(5)
})

test('what is on its way is not asked for by another window, and each answer ends one wait', () => {
  const open = (what: string) => {
    const window = new QVNode()
    const button = new QVNode()
    const request = { price: 1, what, send, answer: ANSWER, button, question: `${what}？` }
    return { window, button, press: () => pay(window, () => request) }
  }
  const questions = hearAlerts() as Parameters<Alert['show']>[]
  const agree = () => questions.at(-1)![5]!()
  const first = open('soil')
  first.press()
  agree()
  first.window.dispose()
  const [again, other] = [open('soil'), open('seed')]
  again.press()
  expect([sent, questions.length, tips]).toEqual([1, 1, ['请稍候']])
  other.press()
  agree()
  expect([sent, other.button.opacity < 255]).toEqual([2, true])
  server.send(ANSWER)
  expect(other.button.opacity < 255).toBe(true)
  again.press()
  agree()
  server.send(ANSWER)
  expect([sent, other.button.opacity, again.button.opacity < 255]).toEqual([3, 255, true])
})
