import { beforeEach, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { engine } from '../../engine/engine'
import { ImageView } from '../../engine/ImageView'
import type { Node } from '../../engine/Node'
import type { BasePlayerInfo } from '../../features/player/BasePlayerInfo'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { ChatInfo } from '../../features/social/ChatInfo'
import { ChatItemInfo } from '../../features/social/ChatItemInfo'
import { PlayerMenuTip } from '../tips/PlayerMenuTip'
import { ChatItemView } from './ChatItemView'
import { RichLabel } from './RichLabel'

const WIDTH = 390
const OTHER = { userId: 7, nick: '云', career: 1, vipLevel: 0 }
const SELF = { userId: 1, nick: '霞', career: 2, vipLevel: 4 }
const chat = { playVoice: vi.fn(), updateVoice: vi.fn(), clearData() {} }

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  facade.panels.add({ PlayerMenuTip })
  vi.resetAllMocks()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { userId: 1, level: 50 })
  gameData.chatInfo = chat as unknown as ChatInfo
})

function say(message: string, player: Partial<BasePlayerInfo>) {
  const info = Object.assign(new ChatItemInfo(), { message })
  Object.assign(info.playerInfo, player)
  const view = new ChatItemView(WIDTH)
  view.setCharInfo(info)
  view.setPosition(100, 400)
  facade.layerManager.panelLayer.addChild(view)
  return { view, info, bubble: view.children.find(node => node instanceof ImageView)! }
}

test.each([
  ['好', OTHER, 'board/ui_chatBoard1.png', 78],
  ['好'.repeat(30), { ...OTHER, vipLevel: 5 }, 'board/ui_chatBoard2.png', 138],
  ['好\n系统: 好', OTHER, 'board/ui_chatBoard1.png', 78],
  ['好\n好', { userId: 0 }, 'board/ui_chatBoard1.png', 108],
  [' 好', SELF, 'board/ui_chatBoard.png', 78],
  [' voice|1|3|a.3gp', OTHER, 'board/ui_voiceBoard1.png', 78],
  [' voice|1|3|a.3gp', SELF, 'board/ui_voiceBoard2.png', 78],
  [' voice|1|3', OTHER, 'board/ui_chatBoard1.png', 78],
  [' voice|1|-3|a.3gp', OTHER, 'board/ui_chatBoard1.png', 78],
])('the message %j of player %j has the bubble %s', (message, player, frame, height) => {
  const { view, bubble } = say(message, player)
  const { x, width } = bubble.getBoundingBox()
  expect([bubble.getSpriteFrame()!.name, view.getHeight()]).toEqual([frame, height])
  expect([x >= 72, x + width <= WIDTH - 72 || player.userId !== SELF.userId]).toEqual([true, true])
})

test.each([OTHER, SELF])(
  'punctuation beyond the end of a line lies inside the bubble of player %j',
  player => {
    const { view, bubble } = say(`${'好'.repeat(13)}），好`, player)
    const edgesOf = (node: Node) => {
      const { x, width } = node.getBoundingBox()
      return [x, x + width] as const
    }
    const text = view.children.find(node => node instanceof RichLabel)!
    const [bubbleStart, bubbleEnd] = edgesOf(bubble)
    const [firstLineStart, firstLineEnd] = edgesOf(text.children[0]!)
    expect(text.x + firstLineStart).toBeGreaterThan(bubbleStart)
    expect(text.x + firstLineEnd).toBeLessThan(bubbleEnd)
  },
)

test('the bubble of a voice message grows with its length, but not beyond the list', () => {
  const widthOf = (seconds: string) => say(` voice|1|${seconds}|a.3gp`, OTHER).bubble.width
  expect([widthOf('3'), widthOf('60'), widthOf('9'.repeat(40))]).toEqual([114, 284, 284])
})

test('playing a voice message removes its unheard mark', () => {
  const { view, info, bubble } = say(' voice|1|3|a.3gp', OTHER)
  const parts = view.children.length
  new Finger().press(bubble)
  expect([chat.playVoice.mock.calls, view.children.length]).toEqual([[[info]], parts - 1])
})

test('pressing the player’s voice message after a failed upload sends it again', () => {
  const { view, bubble } = say(' voice|0|3|a.3gp', SELF)
  const parts = view.children.length
  const press = () => {
    // The bubble of the player's own messages extends to the left of its position.
    const { x, y } = bubble.toScene({ x: bubble.width / 2, y: bubble.height / 2 })
    new Finger().tap(x, y)
  }
  press()
  press()
  const [, answer, target] = chat.updateVoice.mock.lastCall!
  expect([chat.updateVoice.mock.calls.length, target === view]).toEqual([1, true])
  answer.call(target, false)
  press()
  answer.call(target, true)
  expect([chat.updateVoice.mock.calls.length, view.children.length]).toEqual([2, parts - 1])
  press()
  expect(chat.playVoice).toHaveBeenCalledOnce()
  view.dispose()
  answer.call(target, true)
})

test('touching a portrait in the chat opens the menu of that player', () => {
  say('好', OTHER)
  new Finger().tap(100 + 37, 400 - 37)
  expect(readScreen(facade.layerManager.panelLayer).some(({ text }) => text === '45级开启')).toBe(false)
  expect(facade.layerManager.panelLayer.children).toHaveLength(3)
})

test('messages with empty, endless or invalid text neither throw errors nor leak objects', () => {
  const texts = [
    '',
    ' ',
    '{9$',
    '#zz',
    '[0x______]x[-]',
    '{1$0$0$[0xFF0000]$0$0$0$0}',
    '\n'.repeat(50),
    '字'.repeat(500),
    ' voice|||',
    ' voice|0|1|',
  ]
  vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
  const show = () => {
    for (const text of texts) say(text, { ...OTHER, nick: text, career: 9 }).view.dispose()
    engine.step()
  }
  show()
  const before = countLiveObjects()
  for (let i = 0; i < 20; i++) show()
  expect(countLiveObjects()).toEqual(before)
})
