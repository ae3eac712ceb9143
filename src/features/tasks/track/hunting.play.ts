import { expect } from 'vitest'
import { buffStates, equipId, maps } from '../../../../sandbox/content/ids'
import { TaskCondition } from '../../../../sandbox/content/tasks'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { foundClub } from '../../../../sandbox/server/features/clubs/membership'
import { HOME_SERVER } from '../../../../sandbox/server/gameServers'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { rowsOf } from '../../../../sandbox/server/rows'
import { updateStrength } from '../../../../sandbox/server/strength'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { delayMessages } from '../../../../tests/support/connectionDelay'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { TaskTemplateInfo, TaskType } from '../../../data/templates/TaskTemplateList'

/** Ring, necklace, robe and shoes, which the player wins in the story before its first boss. */
const OUTFIT = [2, 3, 5, 8].map(place => equipId(place, 1))
/** Time limits in frames: for the way through the valley, for a hunt, and for all tasks of a day. */
const [WAY, HUNT, DAY] = [1800, 3600, 36000]
/** How long the connection hangs: 8 seconds, in frames. */
const STALL = 480

const rows = rowsOf(TaskTemplateInfo)
const STORY = storyRows.at(-1)!
/** The hunting tasks of a player without a club. */
const hunts = rows.filter(({ condition, type }) => condition === TaskCondition.kill && type !== TaskType.club)

/** Enters as a player who has only this task, and touches it in the task tracker. */
async function beginHunt(game: Game, { id, groupId, title, minLv }: TaskTemplateInfo, level = minLv) {
  const role = game.world.addRole('青云', HOME_SERVER, '初来乍到', 1, level)
  const { inventory } = role
  inventory.add(OUTFIT.map(piece => [piece, 1]))
  for (const piece of inventory.listBag(CommonStaticType.bagType_bagEquip))
    inventory.move(piece, CommonStaticType.bagType_equip)
  updateStrength(role)
  const book = tasksOf(role)
  book.markFinished(
    rows.filter(row => row.groupId !== groupId || row.id < id),
    game.clock.seconds,
  )
  const { missing } = book.accept(id)!
  const player = await game.enter()
  await game.pressText(await game.see(title))
  return { player, missing }
}

async function dazeOnHisWay(game: Game, { hero }: ActivePlayer) {
  const traveller = new Traveller(game)
  const isOnHisWay = () =>
    hero.zone?.map.mapId === maps.valley.id && traveller.isOnMap && traveller.self.isWalking
  await game.until('his way', isOnHisWay, WAY)
  hero.addBuff(buffStates.dazed, 1, game.clock.now, hero)
}

for (const hunt of hunts) {
  play(`one touch finishes the hunting task "${hunt.title}", even if the player is dazed`, async game => {
    const { player, missing } = await beginHunt(game, hunt)
    await dazeOnHisWay(game, player)
    await game.until('the last monster', () => missing.every(count => count === 0), HUNT)
  })
}

for (const [when, delay] of [
  ['while he is dazed', 300],
  ['after he was dazed', 750],
] as const) {
  play(`a player reaches the monsters of his task even if the server moves him back ${when}`, async game => {
    const { player } = await beginHunt(game, hunts[0]!)
    delayMessages(delay)
    await dazeOnHisWay(game, player)
    const { stateInfo } = new Traveller(game).self
    await game.until('the hunt', () => stateInfo.getAFK(), WAY)
  })
}

play('a player goes on hunting for his task even if respawned monsters are reported late', async game => {
  const hunt = hunts.find(({ type }) => type === TaskType.ring)!
  const { player, missing } = await beginHunt(game, hunt, 44)
  const traveller = new Traveller(game)
  await game.until('a hunt', () => traveller.isOnMap && traveller.self.stateInfo.getAFK(), WAY)
  killMonsters(player)
  const releaseAnswers = holdAnswers(player)
  await game.step(STALL)
  releaseAnswers()
  expect(missing).not.toEqual([0])
  await game.until('the last monster', () => missing[0] === 0, HUNT)
})

/** Plays until the first ring task is done, just before the next one arrives. */
async function endHunt(game: Game) {
  const role = game.world.addRole('青云', HOME_SERVER, '初来乍到', 1, STORY.minLv)
  const { lastFinished } = tasksOf(role)
  tasksOf(role).markFinished(
    rows.filter(row => row.type !== TaskType.ring && row !== STORY),
    game.clock.seconds,
  )
  await game.enter()
  await game.pressText(await game.see(hunts.find(({ type }) => type === TaskType.ring)!.title))
  await game.until('the last task', () => lastFinished.has(TaskType.ring), HUNT)
}

play('a player who starts the main task after a ring task is not led to the next ring task', async game => {
  await endHunt(game)
  await game.pressText(STORY.title)
  await game.until('the dialog of the NPC', () => game.find('dialogLabel'), WAY)
})

play('a player who returns to the city after a ring task is not led to the next ring task', async game => {
  await endHunt(game)
  await new MenuDriver(game).press('exit')
  await game.step(120)
  expect(gameData.currentMapId).toBe(maps.city.id)
})

play('a player who enters a copy after a ring task is not led out of the copy', async game => {
  await endHunt(game)
  const { CAILIAO_COPYID } = gameData.allTemplates.copyTemplateList
  facade.copyMessageSender.sendEnterCopy(CAILIAO_COPYID)
  await game.step(120)
  expect(gameData.copyInfo.currentId).toBe(CAILIAO_COPYID)
})

for (const [kind, type] of [
  ['ring', TaskType.ring],
  ['club', TaskType.club],
] as const) {
  play(`a touch on the day’s first ${kind} task leads the player through all others`, async game => {
    const chains: readonly number[] = [TaskType.ring, TaskType.club]
    const role = game.world.addRole('青云', HOME_SERVER, '莫问归', 1, 60)
    const { lastFinished } = tasksOf(role)
    tasksOf(role).markFinished(
      rows.filter(row => !chains.includes(row.type)),
      game.clock.seconds,
    )
    foundClub(role, '青竹')
    await game.enter()
    const chain = rows.filter(row => row.type === type)
    await game.pressText(await game.see(chain[0]!.title))
    await game.until('the last task', () => lastFinished.get(type)?.row === chain.at(-1), DAY)
  })
}
