import { expect } from 'vitest'
import { companionEquipId, items, maps, pills } from '../../../../sandbox/content/ids'
import { properties } from '../../../../sandbox/content/properties'
import { guides } from '../../../../sandbox/content/templates/tasks/guide'
import { FIRST_SIDE_TASK } from '../../../../sandbox/content/templates/tasks/tasks'
import { copyBookOf } from '../../../../sandbox/server/features/copies/CopyBook'
import { give } from '../../../../sandbox/server/goods'
import { gainExperience, updateAndSendStrength } from '../../../../sandbox/server/growth'
import { countMoney } from '../../../../sandbox/server/money'
import { experienceOf, rowsOf } from '../../../../sandbox/server/rows'
import { unlockCompanion } from '../../../../sandbox/server/strength'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { findCell, findNode, findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { PanelTabType } from '../../../data/PanelTabType'
import { TaskTemplateInfo } from '../../../data/templates/TaskTemplateList'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { SelfHeadView } from '../../hud/heads/SelfHeadView'
import type { IconName } from '../../hud/menu/MenuIcons'
import { SceneTaskItem } from '../track/SceneTaskItem'
import { guideActions } from './guideActions'

// The button of each tutorial step, by callback type: an icon of the menu, or a button in a window

const icons: Readonly<Record<number, IconName>> = {
  203: 'weapon',
  204: 'waiGuan',
  205: 'copy',
  604: 'fold',
  607: 'boss',
  806: 'role',
  998: 'afk',
}
const names: Readonly<Record<number, string>> = {
  3: 'closeBtn',
  501: 'upBtn',
  503: 'upBtn',
  505: 'fightBtn',
  602: 'fightBtn',
  705: 'upBtn',
  706: 'equipCell1',
  707: 'tipBtn1',
  803: 'tipBtn1',
  804: 'xilianBtn',
  805: 'closeBtn',
  807: 'xilianBtn',
}
/** The captions of buttons that have no name. */
const captions: Readonly<Record<number, string>> = {
  401: '外观进阶',
  402: '个人',
  403: '强化',
  404: '武魂',
  801: '装备',
}

const SADDLE = companionEquipId('mount', 1)

const MATERIALS = 50101
const LAST_STORY = 104110
/** After so many entries the next one on the same day costs 100 diamonds. */
const FREE_ENTRIES = 3

const OWN_HEAD = 101
const TRACK = 997
const ENTER_ROAD = 505
const FIRST_BOSS = 608
const FIRST_PIECE = 802
const CLOSE_REROLL = 805
const WAIT = 999
/** How far from the middle of the button the finger may point. */
const MAX_DISTANCE = 14

function middleOf(node: Node) {
  return node.toScene({ x: node.width / 2, y: node.height / 2 })
}

function findButton(game: Game, kind: number) {
  const icon = icons[kind]
  const driver = new MenuDriver(game)
  if (icon) return driver.canPress(icon) ? driver.menu.icons.get(icon)! : null
  if (kind === OWN_HEAD) {
    return findNode(game.scene, node => node instanceof SelfHeadView)!.toScene({ x: 50, y: 50 })
  }
  if (kind === TRACK) return middleOf(findNode(game.scene, node => node instanceof SceneTaskItem)!)
  if (kind === FIRST_PIECE) return middleOf(findCell(game.find('cellPanel__1'), 0)!)
  // The tutorial always fights the boss of the first card.
  if (kind === FIRST_BOSS) return middleOf(findCell(game.find('listView'), 0)!.getChildByName('freeBtn__1')!)
  const node = names[kind] ? game.find(names[kind]) : findTextNode(game.scene, captions[kind]!)?.parent
  return node ? middleOf(node) : null
}

const getStep = (id: number) => gameData.allTemplates.newlyGuideTemplateList.getTemplate(id)!

/** The yellow frame that the tutorial draws around a button. */
const findFrame = (game: Game) => game.find('target')

const placeOf = (thing: Point | null) => thing && [Math.round(thing.x), Math.round(thing.y)]

/** Goes through a tutorial with touches beside the buttons, and calls `look` before each touch. */
async function touchThrough(game: Game, first: number, look = (_kind: number) => {}) {
  facade.guideShow(first)
  for (let id = first; id > 0; id = getStep(id).nextId) {
    const { callbackType } = getStep(id)
    if (callbackType === WAIT) {
      await game.step(200)
      continue
    }
    await game.step(60)
    look(callbackType)
    await game.touch(20, gameData.winHeight / 2)
  }
}

/** Goes through a tutorial, and checks that its finger points at the right button in each step. */
async function follow(game: Game, first: number) {
  const missed: unknown[] = []
  await touchThrough(game, first, callbackType => {
    const button = findButton(game, callbackType)
    const frame = findFrame(game)
    if (button && frame && Math.hypot(frame.x - button.x, frame.y - button.y) <= MAX_DISTANCE) return
    missed.push({ callbackType, frame: placeOf(frame), button: placeOf(button) })
  })
  expect(missed, 'steps whose finger lies beside their button').toEqual([])
  await game.step(30)
  expect(findFrame(game)).toBeNull()
}

const getMount = () => gameData.advanceItemList.getItemByType(CommonStaticType.style_Horse)!
const getWeapon = () => gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)!

/** The tutorials: what they teach, the player's level when they come, and whether he has done what they teach. */
const lessons: readonly (readonly [what: string, first: number, level: number, isLearnt?: () => unknown])[] =
  [
    ['the task tracker', guides.track, 1],
    ['how a mount is upgraded', guides.appearance, 6, () => getMount().starCount === 5],
    ['how a mount is equipped', guides.saddle, 10, () => getMount().equipList.size > 0],
    ['re-rolling', guides.rerolling, 10],
    ['strengthening', guides.strengthening, 30, () => getWeapon().qhLevel > 0],
    ['the cultivation copy', guides.cultivation, 40, () => gameData.copyInfo.currentId > 0],
    ['material copies', guides.materials, 45],
    ['the weapon soul', guides.weaponSoul, 48, () => gameData.furnaceInfo.weaponSoulLevel > 0],
    ['personal bosses', guides.personalBosses, 50, () => gameData.copyInfo.currentId > 0],
  ]

/** Tutorials that the player starts from the task tracker, on any map. */
const begunAnywhere = [guides.strengthening, guides.weaponSoul, guides.personalBosses]

for (const [what, first, level, isLearnt = () => true] of lessons) {
  play(`the finger points at the right buttons in the tutorial about ${what}`, async game => {
    const player = await game.enter()
    if (begunAnywhere.includes(first)) await new MenuDriver(game).flyTo(maps.valley.id)
    gainExperience(player, experienceOf(level))
    give(player, [
      [items.ironSword, 1],
      [items.rerollStone, 10],
      [items.strengthStone, 50],
      [items.soulPill, 50],
      [pills.advance.mount, 10],
      [SADDLE, 1],
    ])
    unlockCompanion(player.role, CommonStaticType.style_Horse)
    facade.fashionMessageSender.sendJihuo(CommonStaticType.style_Horse)
    await game.step(60)
    await follow(game, first)
    await game.until('what he has learnt', isLearnt)
  })
}

play('after the tutorial about strengthening, the player strengthens on in the same panel', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(30))
  give(player, [
    [items.ironSword, 1],
    [items.strengthStone, 50],
  ])
  await game.step(60)
  await touchThrough(game, guides.strengthening)
  await game.step(60)
  const level = getWeapon().qhLevel
  await game.press('upBtn')
  await game.until('the next level', () => getWeapon().qhLevel > level)
})

play('a step of a tutorial can close the panel and accept a task', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(30))
  await game.openTab(PanelTabType.weaponStrength)
  await game.step(60)
  expect(game.find('upBtn')).not.toBeNull()
  // No tutorial of this server has such a step.
  guideActions[4]!.act!(FIRST_SIDE_TASK)
  await game.until('the task', () => tasksOf(player.role).find(FIRST_SIDE_TASK))
  expect(game.find('upBtn')).toBeNull()
})

play('the tutorial about re-rolling closes its panel even if the server answers late', async game => {
  const player = await game.enter()
  await new MenuDriver(game).flyTo(maps.valley.id)
  give(player, [
    [items.ironSword, 1],
    [items.rerollStone, 10],
  ])
  await game.step(60)
  const releaseAnswers = holdAnswers(player)
  await touchThrough(game, guides.rerolling, kind => {
    if (kind === CLOSE_REROLL) expect(game.find('xilianBtn')).not.toBeNull()
  })
  releaseAnswers()
  await game.step(60)
  expect(game.find('xilianBtn')).toBeNull()
})

play('the mount is equipped even if the player touches through the tutorial quickly', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(10))
  unlockCompanion(player.role, CommonStaticType.style_Horse)
  facade.fashionMessageSender.sendJihuo(CommonStaticType.style_Horse)
  await game.step(120)
  give(player, [[SADDLE, 1]])
  facade.guideShow(guides.saddle)
  for (let touches = 0; touches < 5; touches++) {
    await game.step(10)
    await game.touch(20, gameData.winHeight / 2)
  }
  await game.until('the saddle', () => getMount().equipList.size > 0)
})

play('each of two quick touches does a tutorial step, and the last step ends it', async game => {
  const player = await game.enter()
  gainExperience(player, experienceOf(45))
  await game.step(60)
  facade.guideShow(guides.cultivation)
  await game.step(30)
  const touch = () => game.touch(20, gameData.winHeight / 2)
  await touch()
  await touch()
  await game.step(60)
  expect(placeOf(findFrame(game))).toEqual(placeOf(findButton(game, ENTER_ROAD)))
  await touch()
  expect(findFrame(game)).toBeNull()
  await game.until('the copy', () => gameData.copyInfo.currentId > 0)
  await new MenuDriver(game).press('afk')
})

play('a congratulation on a higher rank can be closed while a tutorial starts', async game => {
  const player = await game.enter('云中鹤')
  game.world.strengthSources.push(() => properties({ attack: 50_000 }))
  updateAndSendStrength(player)
  await game.until('the congratulation', () => game.find('OKBtn_Copy0'))
  facade.guideShow(guides.personalBosses)
  await game.step(60)
  const firstStep = placeOf(findFrame(game))
  await game.press('OKBtn_Copy0')
  await game.step(60)
  expect(game.find('OKBtn_Copy0')).toBeNull()
  expect(placeOf(findFrame(game))).toEqual(firstStep)
})

play('a tutorial does not darken the rewards that the player has just got', async game => {
  const player = await game.enter('云中鹤')
  give(player, [[items.strengthStone, 5]])
  await game.see('x5')
  facade.guideShow(guides.track)
  await game.step(5)
  const layer = facade.layerManager.topLayer.children
  const reward = layer.findIndex(node => findTextNode(node, 'x5'))
  const tutorial = layer.findIndex(node => findNode(node, ({ name }) => name === 'target'))
  expect(reward).toBeGreaterThan(tutorial)
  expect(tutorial).toBeGreaterThanOrEqual(0)
})

for (const first of [guides.materials, guides.personalBosses]) {
  const topic = first === guides.materials ? 'material copies' : 'personal bosses'
  play(`the tutorial about ${topic} spends no diamonds, and hides no result of a later copy`, async game => {
    const role = game.world.addRole('乙', 301, '乙', 1, 50)
    const book = copyBookOf(role)
    book.get(MATERIALS).currentEnterCount = FREE_ENTRIES
    for (const boss of gameData.allTemplates.copyTemplateList.WORLDBOSSPERSON_IDLIST) book.addEntry(boss)
    const story = rowsOf(TaskTemplateInfo).find(({ id }) => id === LAST_STORY)!
    tasksOf(role).lastFinished.set(story.groupId, { row: story, time: 0 })
    const player = await game.enter('乙')
    give(player, [[items.diamond, 1000]])
    await touchThrough(game, first)
    await game.step(60)
    expect([gameData.copyInfo.currentId, countMoney(role, 'diamonds')]).toEqual([0, 1000])
    // When the player pays for an entry himself, he sees the result of the copy.
    await game.press('closeBtn')
    await game.openTab(PanelTabType.copy)
    await game.pressText('外观进阶')
    await game.press('fightBtn')
    await game.see('100钻石')
    await game.pressText('确定')
    await game.until('the copy', () => gameData.copyInfo.currentId === MATERIALS)
    await game.arrive()
    await game.until('the end of the copy', () => {
      killMonsters(player)
      return gameData.copyInfo.currentId <= 0
    })
    await game.until('the result', () => game.find('outBtn'))
  })
}
