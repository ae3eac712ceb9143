import { expect } from 'vitest'
import { monsters } from '../../../../sandbox/content/ids'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Node } from '../../../engine/Node'
import { MonsterInfo } from '../../../scene/models/MonsterInfo'
import type { NumberView } from '../../../ui/common/NumberView'
import type { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { HeadViewController } from './HeadViewController'

function getPortraits(driver: MenuDriver) {
  const { headViewPanel } = driver.scene.scenePanelController
  if (headViewPanel instanceof HeadViewController) return headViewPanel
  throw new Error('There are no portraits')
}

const ORANGE = [255, 150, 0]
const GREEN = [0, 255, 0]
const VIOLET = [200, 13, 255]
const TALK = 50100

play('the hit points of a boss are shown as bars that are emptied one after the other', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { monsterHeadView } = getPortraits(driver)
  const boss = new MonsterInfo(driver.scene)
  boss.setTemplateId(monsters.foxQueen.id)
  const read = (hp: number, maxHp: number) => {
    boss.setHP(hp, maxHp)
    const [, lower, upper] = monsterHeadView.children as [Node, QVProgressBar, QVProgressBar]
    const { r, g, b } = upper.color
    const percent = (bar: QVProgressBar) => Math.round(((bar.scaleX * bar.width) / 130) * 100)
    const label: NumberView = Reflect.get(monsterHeadView, 'barCountLabel')
    return [label.text, [r, g, b], percent(upper), percent(lower)]
  }
  boss.setHP(2_500_000, 2_500_000)
  boss.setPos(driver.scene.sceneInfo.scenePlayerList.selfPlayer!.getPos())
  driver.scene.sceneInfo.setCurrentSelectObjInfo(boss)
  expect(monsterHeadView.visible).toBe(true)
  await game.photograph('head-boss')
  expect([
    read(2_500_000, 2_500_000),
    read(1_250_000, 2_500_000),
    read(250_000, 2_500_000),
    read(0, 2_500_000),
    read(4_270_000, 7_000_000),
    read(2_800_000, 7_000_000),
    read(70_000, 7_000_000),
  ]).toEqual([
    ['X3', ORANGE, 100, 100],
    ['X2', GREEN, 50, 100],
    ['X1', VIOLET, 30, 0],
    ['X0', [255, 0, 30], 0, 0],
    ['X4', GREEN, 5, 100],
    ['X2', [255, 0, 30], 100, 100],
    ['X1', ORANGE, 5, 0],
  ])
  // Without maximal hit points nothing changes
  expect(read(0, 0)).toEqual(['X1', ORANGE, 5, 0])
  driver.scene.sceneInfo.setCurrentSelectObjInfo(null)
  expect([monsterHeadView.visible, Object.keys(facade.clickZoneList)]).toEqual([false, ['1']])
})

play('the portrait of another player shows his hit points, and a touch on it opens a menu', async game => {
  await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { sceneInfo } = driver.scene
  const { selfPlayer } = sceneInfo.scenePlayerList
  const findNeighbour = () => {
    const players = [...sceneInfo.scenePlayerList.getPlayers().values()]
    return players.find(player => player !== selfPlayer && game.texts().includes(player.getName()))
  }
  await game.until('another player near by', findNeighbour)
  const other = findNeighbour()!
  sceneInfo.setCurrentSelectObjInfo(other)
  other.setHP(other.getMaxHp() * 0.4, other.getMaxHp())
  await game.photograph('head-player')
  expect(game.texts().filter(text => text === other.getName())).toHaveLength(2)
  await game.touch(387, gameData.winHeight - 55)
  await game.photograph('head-player-menu')
  await game.touch(gameData.winWidth / 2, 20)
})

play(
  "a higher combat power counts up on the player's portrait, and a lower one appears at once",
  async game => {
    const player = await game.enter('云中鹤')
    const { selfHeadView } = getPortraits(new MenuDriver(game))
    const counter: { currentNumber: number } = Reflect.get(selfHeadView, 'combatCounter')
    const before = player.role.self.combat
    expect(counter.currentNumber).toBe(before)
    gameData.selfPlayerInfo!.setCombat(before + 400)
    await game.step(20)
    expect(counter.currentNumber).toBe(before + 200)
    await game.step(30)
    expect(counter.currentNumber).toBe(before + 400)
    gameData.selfPlayerInfo!.setCombat(before)
    expect(counter.currentNumber).toBe(before)
  },
)

play("the player's own portrait is hidden during a dialogue", async game => {
  await game.enter('云中鹤')
  const { selfHeadView } = getPortraits(new MenuDriver(game))
  const states = [selfHeadView.visible]
  facade.dispatcher.tell(EventNames.guide_npcTalkView, TALK)
  await game.until('the talk', () => game.find('upBg'))
  states.push(selfHeadView.visible)
  await game.press('jumpBtn')
  await game.until('its end', () => !game.find('upBg'))
  expect([...states, selfHeadView.visible]).toEqual([true, false, true])
})
