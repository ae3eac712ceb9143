import { afterEach, expect, test, vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import type { Zone } from '../../sandbox/server/world/Zone'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { Label } from '../../src/engine/Label'
import type { Node } from '../../src/engine/Node'
import { DamageBoxPanel } from '../../src/features/copy/follow/DamageBoxPanel'
import { zhuoYaoReply } from '../../src/features/events/eventMessages'
import { ZhuoyaoFollowPanel } from '../../src/features/events/follow/ZhuoyaoFollowPanel'
import { DamageFollowPanel } from '../../src/ui/common/DamageFollowPanel'
import { FollowPanel } from '../../src/ui/common/FollowPanel'
import { listTabs } from '../support/buttons'
import { copyIds, enterCopy, leaveCopy, openCopy } from '../support/copyDoors'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { closeAll, listOpenings, type Opening } from '../support/openings'
import { type Paint, PictureColours } from '../support/PictureColours'
import { type Letters, middleOf, Reading } from '../support/readLetters'
import { Traveller } from '../support/Traveller'

/** Eleven pixels of the usual phone. */
const LEAST_SIZE = 18
const LEAST_CONTRAST = 4.5
/** With two more letters nobody may have a longer one. */
const LONG_NAME = '天下第一剑客上官云中飞白鹤'
/** What the strongest players do to a boss. */
const GREAT_DAMAGE = 28_286_000
/** As one has them when another kind is still missing. */
const MANY_IMPS = 126
const HALF_BODY = 25
/** The flags over the corners of some tabs have sizes of their own. */
const FLAG = 'bar/ui_tabBtnBar.png'
/** Letters have clear edges: so far they may reach into something. */
const EDGE = { x: 2, y: 4 }
/** Frames until a panel has its answers, and its lists their rows. */
const SETTLING = 40

vi.setConfig({ testTimeout: 120_000 })

const colours = await PictureColours.read()
let game: Game
const { windowSize } = engine
const text = Object.getOwnPropertyDescriptor(Label.prototype, 'text')!

afterEach(async () => {
  engine.windowSize = windowSize
  Object.defineProperty(Label.prototype, 'text', text)
  await game.close()
})

/** Who has five digits today has nine after some years. */
function growNumbers() {
  const grow = (value: string) => String(value).replace(/^(\+?)\d{5,}$/, '$1123456789')
  Object.defineProperty(Label.prototype, 'text', {
    ...text,
    set(value: string) {
      text.set!.call(this, grow(value))
    },
  })
}

test.each([
  [960, '云中鹤'],
  [1386, '云中鹤'],
  [960, '新人'],
])('in a window of %i points all texts are read by %s', async (width, who) => {
  vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
  engine.windowSize = { ...windowSize, width }
  game = await Game.start()
  await game.enter(who)
  growNumbers()
  const faults: Record<string, string[]> = {}
  for (const opening of listOpenings()) {
    const found = new Set<string>()
    for await (const view of turnPages(opening)) for (const fault of findFaults(view)) found.add(fault)
    if (found.size > 0) faults[opening.name] = [...found]
  }
  expect(faults).toEqual({})
})

/** As somebody who has played for long, among others who are called so. */
function enterWithLongNames() {
  const roles = [...game.world.roles.values()]
  for (const [i, { self }] of roles.entries()) self.nick = `${LONG_NAME}${String(i).padStart(2, '〇')}`
  return game.enter(roles.find(({ account }) => account === '老友')!.self.nick)
}

test('the longest names stay in their room', async () => {
  game = await Game.start()
  await enterWithLongNames()
  const faults: string[] = []
  for (const opening of listOpenings()) {
    for await (const view of turnPages(opening))
      for (const fault of findFaults(view, 0))
        if (fault.includes(LONG_NAME)) faults.push(`${opening.name}: ${fault}`)
  }
  expect(faults).toEqual([])
})

/** Everybody in the copy has hurt its bosses so much. */
async function strikeHard({ heroes, monsters }: Zone) {
  for (const boss of monsters.values()) {
    Object.assign(boss, { maxHp: GREAT_DAMAGE * 100, hp: GREAT_DAMAGE * 100 })
    for (const fighter of heroes) boss.hurt(GREAT_DAMAGE, fighter)
  }
  await game.see('2828')
}

/** He has many of each kind, and all boxes but the last, with which he would be led home. */
function catchImps(player: Player) {
  const { items } = gameData.warDatas.zhuoyaoInfo
  player.post(zhuoYaoReply, {
    exp: 0,
    monsters: items[0]!.monsters.map(({ id }) => ({ id, count: MANY_IMPS })),
    awardIds: items.slice(0, -1).map(({ id }) => id),
  })
  return game.see(`${MANY_IMPS}/`)
}

test('what stands beside the map is read in every copy, also in the end, and nobody arrives below it', async () => {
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
      if (board instanceof DamageFollowPanel || board instanceof DamageBoxPanel) await strikeHard(hero!.zone!)
      if (board instanceof ZhuoyaoFollowPanel) await catchImps(player)
      const found = [...findFaults(board)].filter(
        fault => !(fault.includes(LONG_NAME) && fault.endsWith('points')),
      )
      if (left < board.x + board.width) found.push('who arrives stands below it')
      if (found.length > 0) faults[copyId] = found
    }
    await leaveCopy(game)
  }
  expect(faults).toEqual({})
})

test('what tips say of things is read, too', async () => {
  game = await Game.start()
  await game.enter('云中鹤')
  const { tipsManager, layerManager } = facade
  const items = [...gameData.itemInfoList.list.values()]
  const faults = new Set<string>()
  const look = async (layer: Node) => {
    await game.step(2)
    expect(new Reading(colours, layer).letters).not.toEqual([])
    for (const fault of findFaults(layer)) faults.add(fault)
  }
  // One of each kind.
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

/** The panel, and whatever its tabs show. */
async function* turnPages(opening: Opening) {
  opening.open()
  await game.step(SETTLING)
  const view = opening.find()
  if (view) yield findFrame(view)
  for (const tab of view ? listTabs(view) : []) {
    if (opening.find() !== view || !tab.parent) break
    new Finger().press(tab)
    await game.step(SETTLING)
    yield findFrame(view!)
  }
  closeAll(opening)
  await game.step(1)
}

/** A page has its ground from the large window, and a panel may have darkened the world. */
function findFrame(view: Node) {
  const { uiPanelContainer, panelLayer } = facade.layerManager
  if (uiPanelContainer?.getCurrentPanel() === view) return uiPanelContainer
  return view.parent === panelLayer ? panelLayer : view
}

function* findFaults(view: Node, leastSize = LEAST_SIZE) {
  const reading = new Reading(colours, view)
  const { letters } = reading
  for (const [i, one] of letters.entries()) {
    const { text, size, box } = one
    const middle = middleOf(box)
    const board = reading.findBoard(middle)
    if (size < leastSize - 0.1 && board?.frame !== FLAG) yield `"${text}" has ${size.toFixed(1)} points`
    if (contrast(one.paint, reading.findPaint(one)) < LEAST_CONTRAST)
      yield `"${text}" hardly differs from its ground`
    for (const cover of reading.findCovers(one)) yield `"${text}" lies under ${cover}`
    const ends = [box.x + EDGE.x, box.x + box.width - EDGE.x].map(x => ({ x, y: middle.y }))
    if (ends.some(end => reading.findBoard(end) !== board)) yield `"${text}" runs over an edge`
    for (const other of letters.slice(i + 1))
      if (areMixed(one, other)) yield `"${text}" lies in "${other.text}"`
  }
}

function areMixed({ box: one }: Letters, { box: other }: Letters) {
  const across = Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x)
  const down = Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y)
  return across > EDGE.x && down > EDGE.y
}

function contrast(one: Paint, other: Paint) {
  const [dark = 0, light = 0] = [lightOf(one), lightOf(other)].sort((a, b) => a - b)
  return (light + 0.05) / (dark + 0.05)
}

/** As the eye weighs it. */
const lightOf = ([r, g, b]: Paint) =>
  0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2
