import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer, FakeSocket, request } from '../../../tests/support/FakeServer'
import { loadInterface } from '../../../tests/support/loadInterface'
import { recordAlerts } from '../../../tests/support/recordAlerts'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { engine } from '../../engine/engine'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { Alert } from '../layers/Alert'
import { QVNode } from '../widgets/QVNode'
import { Money, type Purchase, pay } from './pay'

const PROBE = request(ProtocolCodes.FRIEND_RECOMMEND_COUNT)
/** The server answers the next open request. */
const answer = () => server.send(ProtocolCodes.FRIEND_RECOMMEND_COUNT, '01')

let server: FakeServer
let tips: string[]
let panel: QVNode
let sent: number

beforeEach(() => {
  server = FakeServer.connect()
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  gameData.selfPlayerInfo.moneyInfo.list = [30, 20, 500, 0, 0, 0]
  tips = recordTips()
  panel = new QVNode()
  sent = 0
})

const send = () => sent++

test.each([
  [{ price: 50 }, true, []],
  [{ price: 51 }, false, ['钻石不足']],
  [{ price: 31, money: Money.diamonds, notEnoughText: '去充值吧' }, false, ['去充值吧']],
  [{ price: 501, money: Money.copper }, false, ['铜币不足']],
  [{ price: 0 }, true, []],
])('paying %o succeeds only with enough money', (purchase, isPaid, said) => {
  pay(panel, () => ({ ...purchase, send }))
  expect([sent, tips]).toEqual([Number(isPaid), said])
})

test.each([
  ['is asked, if only the question names the price', false, 1, []],
  ['is told so at once, if the panel shows the price', true, 0, ['钻石不足']],
])('a player with too little money %s', (_what, isPriceShown, questionCount, said) => {
  const questions = recordAlerts()
  pay(panel, () => ({ price: 51, isPriceShown, question: '花费51钻石？', send }))
  expect([questions.length, tips]).toEqual([questionCount, said])
})

test('a purchase needs a confirmation, and enough money at the time of the answer', () => {
  const questions = recordAlerts()
  const purchase = { price: 50, question: '花费50钻石？', noAlertKey: 'home_hunt', send }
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

test('the player is asked again if the price rises during the question, but not if it falls', () => {
  const questions = recordAlerts() as Parameters<Alert['show']>[]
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

test('a higher price needs a new confirmation even if the question is switched off for today', () => {
  const questions = recordAlerts() as Parameters<Alert['show']>[]
  let price = 12
  pay(panel, () => ({ price, question: `花费${price}钻石？`, noAlertKey: 'home_hunt', send }))
  price = 24
  questions[0]![5]!()
  const [, text, key] = questions[1]!
  expect([text.includes('24'), key, sent]).toEqual([true, undefined, 0])
})

test('without a question, a press right after a free purchase does not pay for the next one', async () => {
  await loadInterface()
  let now = 0
  vi.spyOn(engine, 'now').mockImplementation(() => now)
  vi.spyOn(facade.noAlertUtils, 'getIsShow').mockReturnValue(false)
  const press = () =>
    pay(panel, () => ({
      price: sent * 10,
      question: '刷新？',
      noAlertKey: 'liemo',
      requestId: 'goods',
      send,
    }))
  press()
  now += 1000
  answer()
  now += 200
  press()
  expect(sent).toBe(1)
  now += 200
  press()
  expect(sent).toBe(2)
})

test('several presses buy once, until the server has answered or the client reconnects', () => {
  const button = new QVNode()
  const ended: string[] = []
  const buy = () => {
    sent++
    facade.messageManager.sendCode(ProtocolCodes.SHOP_BUY)
  }
  const press = (requestId = 'soil', pressed: QVNode | null = button) =>
    pay(panel, () => ({
      price: 1,
      requestId,
      send: buy,
      button: pressed,
      onEnd: () => ended.push(requestId),
    }))
  for (let i = 0; i < 5; i++) press()
  expect([sent, button.opacity < 255, tips]).toEqual([1, true, []])
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.SHOP_BUY), PROBE])
  server.send(ProtocolCodes.SYS_MESS, '0003 00000000 00 "你已被请出队伍"')
  runFrames(6000)
  press()
  expect([sent, server.takeRequests(), ended]).toEqual([1, [], []])
  answer()
  expect([button.opacity, ended]).toEqual([255, ['soil']])
  press()
  press()
  expect([sent, ended.length]).toEqual([2, 1])
  facade.messageManager.connect('127.0.0.1', 9)
  // While the client is still connecting, nothing can be sent, so the request ends at once.
  press('seed', null)
  expect(ended).toEqual(['soil', 'seed'])
  FakeSocket.all.at(-1)!.open()
  expect(ended).toEqual(['soil', 'seed', 'soil'])
  press()
  panel.dispose()
  press()
  expect(sent).toBe(4)
})

test('a button that ignores double taps can be pressed again a moment after the answer', () => {
  const button = new QVNode()
  const press = () =>
    pay(panel, () => ({ price: 1, requestId: 'soil', send, button, ignoresDoubleTap: true }))
  press()
  answer()
  runFrames(20)
  press()
  expect([sent, tips]).toEqual([1, []])
  runFrames(5)
  press()
  expect([sent, button.opacity < 255]).toEqual([2, true])
})

test('another window cannot repeat an unanswered request, and each answer ends one request', () => {
  const open = (requestId: string) => {
    const window = new QVNode()
    const button = new QVNode()
    const request = { price: 1, requestId, send, button, question: `${requestId}？` }
    return { window, button, press: () => pay(window, () => request) }
  }
  const questions = recordAlerts() as Parameters<Alert['show']>[]
  const agree = () => questions.at(-1)![5]!()
  const first = open('soil')
  first.press()
  agree()
  first.window.dispose()
  const [again, other] = [open('soil'), open('seed')]
  again.press()
  expect([sent, questions.length, tips]).toEqual([1, 1, ['请稍候']])
  // The panel of friends sends the same message as `PROBE`, but its answer must not end a request.
  facade.selfDataMessageSender.sendGetTuiJianCount()
  other.press()
  agree()
  expect([sent, other.button.opacity < 255]).toEqual([2, true])
  answer()
  again.press()
  agree()
  answer()
  expect([sent, other.button.opacity < 255, again.button.opacity < 255]).toEqual([3, true, true])
  answer()
  expect([other.button.opacity, again.button.opacity < 255]).toEqual([255, true])
})
