import { afterEach, beforeEach, expect, test, vi } from 'vitest'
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
import { copyIds, enterCopy, leaveCopy, meetEntryConditions, nameCopy } from '../support/copyAccess'
import { FaultReport } from '../support/FaultReport'
import { Finger } from '../support/Finger'
import { Game } from '../support/Game'
import { muteLog } from '../support/muteLog'
import { PictureColors, type Rgba } from '../support/PictureColors'
import { closeAll, describePanel, listPanels, type PanelEntry } from '../support/panelEntries'
import { Traveller } from '../support/Traveller'
import { middleOf, type TextLine, VisibleTexts } from '../support/VisibleTexts'

/** In points of the design window: eleven pixels on the most common phone. */
const MIN_FONT_SIZE = 18
const MIN_CONTRAST = 4.5
/** The longest name that a player can have, without the two characters that number the roles. */
const LONG_NAME = '天下第一剑客上官云中飞白鹤'
/** The damage that the strongest players do to a boss. */
const HIGHEST_DAMAGE = 28_286_000
/** The highest count of one kind of imp, which grows while another kind is still missing. */
const HIGHEST_IMP_COUNT = 126
/** Half the width of the player's figure. */
const HALF_BODY = 25
/** The flags on the corners of some tabs may have smaller texts. */
const FLAG = 'bar/ui_tabBtnBar.png'
/** The outermost points of a line of text are transparent, so they may overlap something else. */
const TOLERANCE = { x: 2, y: 4 }
/** Frames until a panel has its answers from the server, and its lists have their rows. */
const SETTLING_FRAMES = 40

vi.setConfig({ testTimeout: 120_000 })
const ADVICE = `The constructor of a panel names its layout: "mailPanel.ExportJson" is in sandbox/content/layouts/mailPanel.ts.
Test the panels of src/features/shop alone: FEATURE=shop npx vitest run tests/play/legibility.test.ts`

const colors = await PictureColors.read()
let game: Game
let faults: FaultReport
const { windowSize } = engine
const textProperty = Object.getOwnPropertyDescriptor(Label.prototype, 'text')!

beforeEach(() => {
  faults = new FaultReport()
  muteLog()
})

afterEach(async () => {
  engine.windowSize = windowSize
  Object.defineProperty(Label.prototype, 'text', textProperty)
  await game.close()
})

/** From now on numbers of five digits or more get nine digits, as players have them after some years. */
function lengthenNumbers() {
  const lengthen = (value: string) => String(value).replace(/^(\+?)\d{5,}$/, '$1123456789')
  Object.defineProperty(Label.prototype, 'text', {
    ...textProperty,
    set(value: string) {
      textProperty.set!.call(this, lengthen(value))
    },
  })
}

test.each([
  [960, '云中鹤'],
  [1386, '云中鹤'],
  [960, '新人'],
])(
  'in a window %i points wide, all texts of all panels are legible for the role %s',
  async (width, roleName) => {
    // Without a storage, the client asks all questions, even those that the player has switched off.
    vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} })
    engine.windowSize = { ...windowSize, width }
    game = await Game.start()
    await game.enter(roleName)
    lengthenNumbers()
    for (const panel of listPanels()) {
      for await (const view of visitTabs(panel))
        for (const { fault } of findFaults(view)) faults.add(describePanel(panel), fault)
    }
    faults.expectNone(ADVICE)
  },
)

/** Enters the world with a role that has everything. All roles get the longest names. */
function enterWithLongNames() {
  const roles = [...game.world.roles.values()]
  for (const [i, { self }] of roles.entries()) self.nick = `${LONG_NAME}${String(i).padStart(2, '〇')}`
  return game.enter(roles.find(({ account }) => account === '老友')!.self.nick)
}

test('the longest names neither overlap anything nor run over an edge', async () => {
  game = await Game.start()
  await enterWithLongNames()
  for (const panel of listPanels()) {
    // Long names may be shown in small letters.
    for await (const view of visitTabs(panel))
      for (const { fault, texts } of findFaults(view, 0))
        if (texts.some(text => text.includes(LONG_NAME))) faults.add(describePanel(panel), fault)
  }
  faults.expectNone(ADVICE)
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

/** Fills a follow panel with the highest numbers that players can reach. */
async function showHighestNumbers(followPanel: FollowPanel, player: Player) {
  if (followPanel instanceof DamageFollowPanel || followPanel instanceof DamageBoxPanel)
    await doHighestDamage(player.hero!.zone!)
  if (followPanel instanceof ZhuoyaoFollowPanel) await showHighestImpCounts(player)
}

test('follow panels are legible with the highest numbers, and do not cover the player when he arrives', async () => {
  game = await Game.start()
  const player = await enterWithLongNames()
  const { mainMenuLayer, mapLayer } = facade.layerManager
  for (const copyId of copyIds) {
    meetEntryConditions(player.role!, copyId)
    await game.step(SETTLING_FRAMES)
    await enterCopy(game, copyId)
    const leftOfPlayer = new Traveller(game).self.getPos().x + mapLayer.x - HALF_BODY
    await game.step(SETTLING_FRAMES)
    const followPanel = mainMenuLayer.children.find(child => child instanceof FollowPanel)
    if (followPanel) {
      await showHighestNumbers(followPanel, player)
      const place = `${followPanel.constructor.name} in ${nameCopy(copyId)}`
      for (const { fault, texts, isTooSmall } of findFaults(followPanel)) {
        const isLongName = texts.some(text => text.includes(LONG_NAME))
        // Long names may be shown in small letters.
        if (!isTooSmall || !isLongName) faults.add(place, fault)
      }
      if (leftOfPlayer < followPanel.x + followPanel.width)
        faults.add(place, 'covers the player when he arrives in the copy')
    }
    await leaveCopy(game)
  }
  faults.expectNone(ADVICE)
})

test('the tips of items are legible', async () => {
  game = await Game.start()
  await game.enter('云中鹤')
  const { tipsManager, layerManager } = facade
  const items = [...gameData.itemInfoList.list.values()]
  const checkTip = async (kind: string, layer: Node) => {
    await game.step(2)
    expect(new VisibleTexts(colors, layer).lines, `the texts of the ${kind}`).not.toEqual([])
    for (const { fault } of findFaults(layer)) faults.add(kind, fault)
  }
  const itemByCategory = new Map(items.map(item => [item.template?.categoryId, item]))
  for (const item of itemByCategory.values()) {
    tipsManager.showBagItemTip(item)
    await checkTip(`tip of ${item.getName()} in the bag`, layerManager.panelLayer)
    tipsManager.hide()
    tipsManager.showItemFlashTip(item, { x: 0, y: 0 })
    await checkTip(`short tip of ${item.getName()}`, layerManager.topLayer)
    tipsManager.hideFlashTip()
  }
  faults.expectNone('The tips are in src/ui/tips.')
})

/** Opens a panel and each of its tabs, one after the other. */
async function* visitTabs(panel: PanelEntry) {
  panel.open()
  await game.step(SETTLING_FRAMES)
  const view = panel.findView()
  if (view) yield findSurroundings(view)
  for (const tab of view ? listTabs(view) : []) {
    if (panel.findView() !== view || !tab.parent) break
    new Finger().press(tab)
    await game.step(SETTLING_FRAMES)
    yield findSurroundings(view!)
  }
  closeAll(panel)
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

interface TextFault {
  fault: string
  /** The texts that are hard to read, or that lie on each other. */
  texts: readonly string[]
  isTooSmall?: boolean
}

function* findFaults(view: Node, minFontSize = MIN_FONT_SIZE): Generator<TextFault> {
  const visibleTexts = new VisibleTexts(colors, view)
  const { lines } = visibleTexts
  for (const [i, line] of lines.entries()) {
    const { text, size, box } = line
    const middle = middleOf(box)
    const board = visibleTexts.findBoard(middle)
    if (size < minFontSize - 0.1 && board?.frame !== FLAG)
      yield {
        fault: `"${text}" is too small with ${size.toFixed(1)} points`,
        texts: [text],
        isTooSmall: true,
      }
    if (getContrast(line.color, visibleTexts.findBackground(line)) < MIN_CONTRAST)
      yield { fault: `"${text}" hardly differs from its background`, texts: [text] }
    for (const picture of visibleTexts.findCovers(line))
      yield { fault: `"${text}" is covered by the picture ${picture}`, texts: [text] }
    const ends = [box.x + TOLERANCE.x, box.x + box.width - TOLERANCE.x].map(x => ({ x, y: middle.y }))
    if (ends.some(end => visibleTexts.findBoard(end) !== board))
      yield { fault: `"${text}" runs over the edge of ${board?.frame ?? 'its surroundings'}`, texts: [text] }
    for (const other of lines.slice(i + 1))
      if (overlap(line, other))
        yield { fault: `"${text}" and "${other.text}" lie on each other`, texts: [text, other.text] }
  }
}

function overlap({ box: one }: TextLine, { box: other }: TextLine) {
  const across = Math.min(one.x + one.width, other.x + other.width) - Math.max(one.x, other.x)
  const down = Math.min(one.y + one.height, other.y + other.height) - Math.max(one.y, other.y)
  return across > TOLERANCE.x && down > TOLERANCE.y
}

/** The contrast ratio of two colours, from 1 to 21. */
function getContrast(one: Rgba, other: Rgba) {
  const luminances = [luminanceOf(one), luminanceOf(other)]
  return (Math.max(...luminances) + 0.05) / (Math.min(...luminances) + 0.05)
}

/** The brightness for the human eye, from 0 to 1. */
const luminanceOf = ([r, g, b]: Rgba) =>
  0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2
