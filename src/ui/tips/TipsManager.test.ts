import { beforeEach, describe, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { TipStoneInfo, TipStoneInfoList } from '../../data/TipStoneInfoList'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { ItemInfo } from '../../features/player/ItemInfo'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { QVImageView } from '../widgets/QVImageView'
import { PlayerMenuTip } from './PlayerMenuTip'
import type { TipsManager } from './TipsManager'

let tips: TipsManager
let items: ItemTemplateInfo[]
let rider: ItemTemplateInfo

beforeEach(async () => {
  engine.windowSize = { width: 960, height: 640 }
  makeRoots()
  await loadInterface()
  facade.panels.add({ PlayerMenuTip })
  fillAllTables()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { userId: 1, level: 50, career: 1 })
  tips = facade.tipsManager
  items = [...gameData.allTemplates.itemTemplateList.list.values()]
  rider = items.find(({ categoryId }) => categoryId === 211)!
})

function hold(template: ItemTemplateInfo, values: Partial<ItemInfo> = {}) {
  const item = new ItemInfo()
  item.setTemplateId(template.templateId)
  return Object.assign(item, { id: template.templateId, count: 1, bagType: 1 }, values)
}

const texts = (layer: Node) =>
  readScreen(layer)
    .map(({ text }) => text)
    .filter(text => text !== '')
const panelLayer = () => facade.layerManager.panelLayer
const topLayer = () => facade.layerManager.topLayer

/** The outer edges of a tip on the screen, including all of its backgrounds. */
function getOuterEdges(tip: Node) {
  const boards = tip.children.filter(node => node instanceof QVImageView)
  const corners = boards.flatMap(board => [
    board.toScene({ x: 0, y: 0 }),
    board.toScene({ x: board.width, y: board.height }),
  ])
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)]
  return { left: Math.min(...xs), right: Math.max(...xs), bottom: Math.min(...ys), top: Math.max(...ys) }
}

describe('a flash tip', () => {
  const gems = () => {
    const list = new TipStoneInfoList(50)
    list.stoneList.push(Object.assign(new TipStoneInfo(), { stoneType: 1 }))
    return list
  }
  const openers: Record<string, (pos: Point) => void> = {
    'an item': pos => tips.showItemTempFlashTip(items[0]!, pos),
    'a worn piece of equipment': pos =>
      tips.showItemFlashTip(hold(items.find(item => item.categoryId === 1)!), pos, gems()),
    'appearance equipment': pos => tips.showItemFlashTip(hold(rider, { quality: 23, qhLevel: 1 }), pos),
    'a skill': pos =>
      tips.showSkillTempFlashTip(gameData.allTemplates.skillTemplateList.getSkill(4111)!, pos),
  }

  test.each(Object.entries(openers))(
    'about %s stays inside the window and beside the finger',
    (_name, open) => {
      for (const x of [5, 300, 480, 481, 955]) {
        for (const y of [5, 200, 320, 321, 635]) {
          open({ x, y })
          const tip = topLayer().children.at(-1)!
          const { left, right, bottom, top } = getOuterEdges(tip)
          expect([left >= 0, right <= 960, bottom >= 0, top <= 640], `${x}, ${y}`).toEqual(
            Array(4).fill(true),
          )
          expect(left > x || right < x, `covers the finger at ${x}`).toBe(true)
        }
      }
      tips.hideFlashTip()
      expect(topLayer().children).toEqual([])
    },
  )

  test('closes when the player presses an empty cell', () => {
    const pos = { x: 100, y: 100 }
    for (const openNothing of [
      () => tips.showFlashShenBingTip(null, 1, pos),
      () => tips.showFlashAdvanceEquipTip(null, 1, pos),
    ]) {
      tips.showItemTempFlashTip(items[0]!, pos)
      openNothing()
      expect(topLayer().children).toEqual([])
    }
  })

  test.each([
    [{ x: 100, y: 100 }, 372, { x: 145, y: 0 }],
    [{ x: 100, y: 100 }, 472, { x: 145, y: 100 }],
    [{ x: 800, y: 500 }, 372, { x: 403, y: 268 }],
    [{ x: 480, y: 100 }, 372, { x: 525, y: 0 }],
  ])('for a finger at %j and with height %d is at %j', (pos, height, place) => {
    expect(tips.getFlashPos(pos, height)).toEqual(place)
  })
})

describe('a modal tip', () => {
  test('is replaced by the next one, and does not close the flash tip', () => {
    tips.showItemTempFlashTip(items[0]!, { x: 100, y: 100 })
    tips.showBagItemTip(hold(items[1]!))
    tips.showStringTip('规则')
    expect([texts(panelLayer()), texts(topLayer())[0]]).toEqual([['规则'], items[0]!.name])
    tips.showStringTip('')
    tips.showBagItemTip(null)
    expect(texts(panelLayer())).toEqual(['规则'])
  })

  test('closes with a touch outside of it, and with a change of the map', () => {
    tips.showStringTip('规则')
    new Finger().tap(5, 5)
    expect(panelLayer().children).toEqual([])
    tips.showStringTip('规则')
    tips.showItemTempFlashTip(items[0]!, { x: 100, y: 100 })
    facade.dispatcher.tell(EventNames.common_closeOtherPanel)
    expect([panelLayer().children, topLayer().children]).toEqual([[], []])
  })

  test('scrolls if its text is higher than the window', () => {
    tips.showStringTip(Array.from({ length: 40 }, (_, i) => `第${i}条`).join('\n'))
    const [mask, tip] = panelLayer().children
    for (const part of tip!.children) {
      const { y, height } = part.getSceneBox()
      expect([y >= 0, y + height <= gameData.winHeight, part !== mask]).toEqual([true, true, true])
    }
    const line = (text: string) => readScreen(panelLayer()).find(seen => seen.text === text)!.y
    expect(line('第0条')).toBeLessThan(gameData.winHeight)
    const x = gameData.winWidth / 2
    new Finger().down(x, 100).move([x, 500], [x, 900], [x, 1600]).up(x, 1600)
    expect(line('第39条')).toBeGreaterThan(0)
  })

  test('with emojis stays open after a choice, until the player touches outside of it', () => {
    const signs: string[] = []
    tips.showFaceTip({ x: 580, y: 82 }, sign => signs.push(sign), signs)
    new Finger().tap(580 + 20 + 2 * 53 + 5, 82 + 11 + 53 + 5)
    new Finger().tap(580 + 20 + 5, 82 + 11 + 5)
    expect(signs).toEqual(['ah', 'aa'])
    new Finger().tap(5, 5)
    expect(panelLayer().children).toEqual([])
  })
})

test('two hundred closed tips leak no objects', () => {
  const open = (i: number) => {
    const pos = { x: 100 + i, y: 100 }
    const item = items[i % items.length]!
    tips.showItemFlashTip(hold(item), pos)
    tips.showBagItemTip(hold(item, { bagType: (i % 4) + 1 }))
    tips.showStringTip('#aa 规则[0xFF0000]\n一[-]')
    tips.showPlayerMenuTip(1, { userId: 2, serverId: 1, level: 50, vipLevel: 0 }, pos)
    tips.showFaceTip(pos)
    tips.hide()
    tips.hideFlashTip()
    engine.step()
  }
  open(0)
  engine.step()
  const before = countLiveObjects()
  for (let i = 0; i < 200; i++) open(i)
  engine.step()
  expect(countLiveObjects()).toEqual(before)
})
