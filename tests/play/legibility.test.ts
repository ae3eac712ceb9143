import { afterEach, expect, test, vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import type { Zone } from '../../sandbox/server/world/Zone'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import type { Node } from '../../src/engine/Node'
import { DamageBoxPanel } from '../../src/features/copy/follow/DamageBoxPanel'
import { impHuntReply } from '../../src/features/events/eventMessages'
import { ZhuoyaoFollowPanel } from '../../src/features/events/follow/ZhuoyaoFollowPanel'
import { DamageFollowPanel } from '../../src/ui/common/DamageFollowPanel'
import { FollowPanel } from '../../src/ui/common/FollowPanel'
import { listTabs } from '../support/buttons'
import { copyIds, enterCopy, leaveCopy, openCopy } from '../support/copyAccess'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { PictureColours, type Rgba } from '../support/PictureColours'
import { closeAll, listPanels, type PanelEntry } from '../support/panelEntries'
import { Traveller } from '../support/Traveller'
import { middleOf, type TextLine, VisibleTexts } from '../support/VisibleTexts'

/** In points of the design window: eleven pixels on the most common phone. */
const MIN_FONT_SIZE = 18
const MIN_CONTRAST = 4.5
/** With the two characters that are added, this is the longest name that a player can have. */
const LONG_NAME = '天下第一剑客上官云中飞白鹤'
/** The damage that the strongest players do to a boss. */
const HIGHEST_DAMAGE = 28_286_000
/** The highest count of one kind of imp, which grows while another kind is still missing. */
const HIGHEST_IMP_COUNT = 126
/** Half the width of the player's figure. */
const HALF_BODY = 25
/** The flags on the corners of some tabs may have smaller texts. */
const FLAG = 'bar/ui_tabBtnBar.png'
/** The outer points of a line are transparent, so they may overlap something else. */
const TOLERANCE = { x: 2, y: 4 }
/** Frames until a panel has its answers from the server, and its lists have their rows. */
const SETTLING = 40

vi.setConfig({ testTimeout: 120_000 })

const colours = await PictureColours.read()
let game: Game
const { windowSize } = engine
const textProperty = Object.getOwnPropertyDescriptor(Label.prototype, 'text')!

afterEach(async () => {
  engine.windowSize = windowSize
  Object.defineProperty(Label.prototype, 'text', textProperty)
  await game.close()
})

/** Shows numbers of five digits or more with nine digits, as players have them after some years. */
function growNumbers() {
  const grow = (value: string) => String(value).replace(/^(\+?)\d{5,}$/, '$1123456789')
  Object.defineProperty(Label.prototype, 'text', {
    ...textProperty,
    set(value: string) {
      textProperty.set!.call(this, grow(value))
    },
  })
}

test.each([
  [960, '云中鹤'],
  [1386, '云中鹤'],
  [960, '新人'],
])('in a window %i points wide, all texts of all panels are legible for %s', async (width, who) => {
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  engine.windowSize = { ...windowSize, width }
  game = await Game.start()
  await game.enter(who)
  growNumbers()
  const faults: Record<string, string[]> = {}
  for (const opening of listPanels()) {
    const found = new Set<string>()
    for await (const view of visitTabs(opening)) for (const fault of findFaults(view)) found.add(fault)
    if (found.size > 0) faults[opening.name] = [...found]
  }
  expect(faults).toEqual({})
})

/** Plays a role that has everything, among others with the longest names. His own is as long. */
function enterWithLongNames() {
  const roles = [...game.world.roles.values()]
  for (const [i, { self }] of roles.entries()) self.nick = `${LONG_NAME}${String(i).padStart(2, '〇')}`
  return game.enter(roles.find(({ account }) => account === '老友')!.self.nick)
}

test('the longest names neither overlap anything nor run over an edge', async () => {
  game = await Game.start()
  await enterWithLongNames()
  const faults: string[] = []
  for (const opening of listPanels()) {
    for await (const view of visitTabs(opening))
      for (const fault of findFaults(view, 0))
        if (fault.includes(LONG_NAME)) faults.push(`${opening.name}: ${fault}`)
  }
  expect(faults).toEqual([])
})

/** Makes everybody in the copy do the highest damage to each boss. */
async function doHighestDamage({ heroes, monsters }: Zone) {
  for (const boss of monsters.values()) {
    Object.assign(boss, { maxHp: HIGHEST_DAMAGE * 100, hp: HIGHEST_DAMAGE * 100 })
    for (const hero of heroes) boss.hurt(HIGHEST_DAMAGE, hero)
  }
  await game.see('2828')
}

/**
 * Shows the highest counts in the imp hunt, and all boxes as claimed but the last one, with which the copy would end.
 */
function showHighestImpCounts(player: Player) {
  const { items } = gameData.warDatas.zhuoyaoInfo
  player.post(impHuntReply, {
    exp: 0,
    monsters: items[0]!.monsters.map(({ id }) => ({ id, count: HIGHEST_IMP_COUNT })),
    awardIds: items.slice(0, -1).map(({ id }) => id),
  })
  return game.see(`${HIGHEST_IMP_COUNT}/`)
}

test('follow panels are legible with the highest numbers, and do not cover new arrivals', async () => {
  game = await Game.start()
  const player = await enterWithLongNames()
  const { hero, role } = player
  const { mainMenuLayer, mapLayer } = facade.layerManager
  const faults: Record<string, string[]> = {}
  for (const copyId of copyIds) {
    openCopy(role!, copyId)
    await game.step(SETTLING)
    await enterCopy(game, copyId)
    const left = new Traveller(game).self.getPos().x + mapLayer.x - HALF_BODY
    await game.step(SETTLING)
    const board = mainMenuLayer.children.find(child => child instanceof FollowPanel)
    if (board) {
      if (board instanceof DamageFollowPanel || board instanceof DamageBoxPanel)
        await doHighestDamage(hero!.zone!)
      if (board instanceof ZhuoyaoFollowPanel) await showHighestImpCounts(player)
      const found = [...findFaults(board)].filter(
        fault => !(fault.includes(LONG_NAME) && fault.endsWith('points')),
      )
      if (left < board.x + board.width) found.push('covers new arrivals')
      if (found.length > 0) faults[copyId] = found
    }
    await leaveCopy(game)
  }
  expect(faults).toEqual({})
})

test('the tips of items are legible', async () => {
  game = await Game.start()
  await game.enter('云中鹤')
  const { tipsManager, layerManager } = facade
  const items = [...gameData.itemInfoList.list.values()]
  const faults = new Set<string>()
  const look = async (layer: Node) => {
    await game.step(2)
    expect(new VisibleTexts(colours, layer).lines).not.toEqual([])
    for (const fault of findFaults(layer)) faults.add(fault)
  }
  // One item of each category.
  for (const item of new Map(items.map(item => [item.template?.categoryId, item])).values()) {
    tipsManager.showBagItemTip(item)
    await look(layerManager.panelLayer)
    tipsManager.hide()
    tipsManager.showItemFlashTip(item, { x: 0, y: 0 })
    await look(layerManager.topLayer)
    tipsManager.hideFlashTip()
  }
  expect([...faults]).toEqual([])
})

/** Opens a panel and each of its tabs, one after the other. */
async function* visitTabs(opening: PanelEntry) {
  opening.open()
  await game.step(SETTLING)
  const view = opening.findView()
  if (view) yield findSurroundings(view)
  for (const tab of view ? listTabs(view) : []) {
    if (opening.findView() !== view || !tab.parent) break
    new Finger().press(tab)
    await game.step(SETTLING)
    yield findSurroundings(view!)
  }
  closeAll(opening)
  await game.step(1)
}

/**
 * A tab lies on the board of the large window, and a panel may have a darkened world behind it, so these are examined
 * as well.
 */
function findSurroundings(view: Node) {
  const { uiPanelContainer, panelLayer } = facade.layerManager
  if (uiPanelContainer?.getCurrentPanel() === view) return uiPanelContainer
  return view.parent === panelLayer ? panelLayer : view
}

function* findFaults(view: Node, minFontSize = MIN_FONT_SIZE) {
  const texts = new VisibleTexts(colours, view)
  const { lines } = texts
  for (const [i, line] of lines.entries()) {
    const { text, size, box } = line
    const middle = middleOf(box)
    const board = texts.findBoard(middle)
    if (size < minFontSize - 0.1 && board?.frame !== FLAG) yield `"${text}" has ${size.toFixed(1)} points`
    if (contrast(line.colour, texts.findBackground(line)) < MIN_CONTRAST)
      yield `"${text}" hardly differs from its background`
    for (const cover of texts.findCovers(line)) yield `"${text}" lies under ${cover}`
    const ends = [box.x + TOLERANCE.x, box.x + box.width - TOLERANCE.x].map(x => ({ x, y: middle.y }))
    if (ends.some(end => texts.findBoard(end) !== board)) yield `"${text}" runs over an edge`
    for (const other of lines.slice(i + 1))
      if (overlap(line, other)) yield `"${text}" lies in "${other.text}"`
  }
}

function overlap({ box: one }: TextLine, { box: other }: TextLine) {
  const across = Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x)
  const down = Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y)
  return across > TOLERANCE.x && down > TOLERANCE.y
}

/** The contrast ratio of two colours, from 1 to 21. */
function contrast(one: Rgba, other: Rgba) {
  const [dark = 0, light = 0] = [luminanceOf(one), luminanceOf(other)].sort((a, b) => a - b)
  return (light + 0.05) / (dark + 0.05)
}

/** The brightness for the human eye, from 0 to 1. */
const luminanceOf = ([r, g, b]: Rgba) =>
  0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2
