import { expect, vi } from 'vitest'
import { equipId, items, monsters, npcs } from '../../../sandbox/content/ids'
import { guides } from '../../../sandbox/content/templates/tasks/guide'
import { storyRows } from '../../../sandbox/content/templates/tasks/story'
import { FIRST_SIDE_TASK } from '../../../sandbox/content/templates/tasks/tasks'
import { enrol, expel, foundClub } from '../../../sandbox/server/features/clubs/membership'
import { HOME_SERVER } from '../../../sandbox/server/gameServers'
import { gainExperience } from '../../../sandbox/server/growth'
import { addMoney } from '../../../sandbox/server/money'
import type { ActivePlayer } from '../../../sandbox/server/Player'
import { experienceOf, rowsOf } from '../../../sandbox/server/rows'
import { tasksOf } from '../../../sandbox/server/TaskBook'
import { findTextNode } from '../../../tests/support/findNode'
import type { Game } from '../../../tests/support/Game'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'

const [FIRST, HUNT] = storyRows.map(({ id }) => id) as [number, number]
const RING = { first: 3001, count: 10, level: 20 }
const FIRST_FOR_CLUB = 4001
const [CLUB_TASK, ART_TASK] = [FIRST_SIDE_TASK + 2, FIRST_SIDE_TASK + 3]
const CLUB_LEVEL = 45
/** The first story dialog, which is followed by a tutorial. */
const TALK = 50100
/** Long enough for all countdowns to end, in frames. */
const LONG_PAUSE = 1200
const SWORD = [[items.ironSword, 1]] as const

async function openPanelOf(game: Game, { id }: { id: number }) {
  facade.layerManager.showNpcPanel(id)
  await game.step(30)
}

const rise = (player: ActivePlayer, level: number) => {
  gainExperience(player, experienceOf(level) - experienceOf(player.role.self.level))
}

// ---- views above the map

const views: Readonly<Record<string, (game: Game) => unknown>> = {
  'an NPC’s panel': game => openPanelOf(game, npcs.elder),
  'the tutorial': () => facade.guideShow(guides.track),
  'a story dialog': () => facade.dispatcher.tell(EventNames.guide_npcTalkView, TALK),
  'the welcome gift': () => facade.dispatcher.tell(EventNames.welcome_awardPanel),
  'the riding lesson': () => facade.dispatcher.tell(EventNames.open_guideRiderPanel),
  'the panel about a higher rank': () => facade.dispatcher.tell(EventNames.open_xianWeiUpLevelPanel, 4),
  'the congratulation': () =>
    facade.dispatcher.tell(EventNames.common_taskClubAndDailyUpdate, [3, [[items.copper, 800]]]),
}

for (const [what, open] of Object.entries(views)) {
  play(`${what} covers neither the reconnect question nor the login`, async game => {
    const player = await game.enter('听雪楼主')
    await game.step(30)
    await open(game)
    await game.step(30)
    player.close()
    await game.see('服务器连接断开')
    await game.step(LONG_PAUSE)
    await game.press('btn1__1')
    await game.press('enterBtn')
    await game.until('the world', () => game.world.activePlayers()[0]?.hero?.zone)
    await game.step(60)
    const asked = vi.spyOn(game.world, 'receive')
    await open(game)
    await game.step(30)
    facade.sdk.logout()
    await game.press('accountField')
    asked.mockClear()
    await game.step(700)
    expect(asked).not.toHaveBeenCalled()
    await game.enter('云中鹤')
    for (const name of ['dialogLabel', 'target', 'jumpBtn', 'arrow', 'OKBtn', 'OKBtn_Copy0'])
      expect(game.find(name)).toBeNull()
    expect(new MenuDriver(game).canPress('shop')).toBe(true)
  })
}

// ---- handing in

play('a task cannot be handed in with a full bag, and two presses bring one reward', async game => {
  const player = await game.enter()
  const { inventory } = player.role
  const { selfDataMessageSender } = facade
  const find = (id: number) => tasksOf(player.role).find(id)
  selfDataMessageSender.sendTaskAccept(FIRST)
  await game.until('the task', () => find(FIRST))
  selfDataMessageSender.sendTaskSubmit(FIRST)
  await game.until('the end of the task', () => !find(FIRST))
  selfDataMessageSender.sendTaskAccept(HUNT)
  await game.until('the next task', () => find(HUNT))
  game.world.actionDone.emit(player, 'kill', monsters.bambooSprite.id, 5)
  // The player is led to the hunter.
  await game.see('提交任务')
  await game.step(300)
  const handIn = async () => {
    await openPanelOf(game, npcs.hunter)
    await game.press('taskBtn')
  }
  while (inventory.hasRoomFor(SWORD)) inventory.add(SWORD)
  await handIn()
  await game.see('背包已满，请先清理装备')
  expect(find(HUNT)).toBeDefined()

  for (const item of inventory.listBag(CommonStaticType.bagType_bagEquip)) inventory.remove(item, 1)
  const { receive } = game.world
  const late: (() => void)[] = []
  const line = vi.spyOn(game.world, 'receive').mockImplementation((...frame) => {
    late.push(() => receive.apply(game.world, frame))
  })
  const shoes = inventory.count(equipId(8, 1))
  await handIn()
  await handIn()
  line.mockRestore()
  for (const arrive of late) arrive()
  await game.until('the end of the task', () => !find(HUNT))
  await game.step(30)
  expect(inventory.count(equipId(8, 1))).toBe(shoes + 1)
})

// ---- each day

play('the ten ring tasks of a day are accepted and handed in automatically', async game => {
  const player = await game.enter()
  const book = tasksOf(player.role)
  rise(player, RING.level)
  for (let id = RING.first; id < RING.first + RING.count; id++) {
    const { row } = await game.until(`task ${id}`, () => book.find(id))
    const action = row.condition === 2 ? 'kill' : 'gather'
    const [[what = 0, times = 0] = []] = row.termList
    game.world.actionDone.emit(player, action, what, times)
  }
  await game.see('恭喜你完成了所有的环任务')
  await game.photograph('ring-complete')
  await game.press('OKBtn')
  await game.skip(24)
  const task = await game.until('the first one of the new day', () => book.find(RING.first))
  expect(task.missing[0]).toBeGreaterThan(0)
  await game.see('[环]')
})

play('a player who returns to a club that expelled him continues with its tasks', async game => {
  const leader = game.addGuest('甲', { level: CLUB_LEVEL })
  const club = foundClub(leader.role, '青竹')
  const player = await enterAt(game, CLUB_LEVEL)
  const book = tasksOf(player.role)
  enrol(player.role, club)
  const { row, missing } = await game.until('the first task', () => book.find(FIRST_FOR_CLUB))
  game.world.actionDone.emit(
    player,
    row.condition === 2 ? 'kill' : 'gather',
    row.termList[0]![0]!,
    missing[0]!,
  )
  await game.until('the second one', () => book.find(FIRST_FOR_CLUB + 1))
  expel(club.findMember(player.role.id)!, club)
  expect(book.find(FIRST_FOR_CLUB + 1)).toBeUndefined()
  await game.step(60)
  enrol(player.role, club)
  await game.until('the second one again', () => book.find(FIRST_FOR_CLUB + 1))
  expect(book.find(FIRST_FOR_CLUB)).toBeUndefined()
})

// ---- NPCs

/** Enters as a player who has already done the first side tasks. */
function enterAt(game: Game, level: number) {
  const role = game.world.addRole('青云', HOME_SERVER, '莫问归', 1, level)
  const done = rowsOf(TaskTemplateInfo).filter(({ id }) => id >= FIRST_SIDE_TASK && id < CLUB_TASK)
  tasksOf(role).markFinished(done, game.clock.seconds)
  return game.enter()
}

play('an NPC’s dialog lists new tasks, accepted tasks and his other offers', async game => {
  const player = await enterAt(game, CLUB_LEVEL - 1)
  await openPanelOf(game, npcs.elder)
  const offers = ['[主]初入仙途', '[支]同气连枝', '缔结仙缘']
  const seen = () => [...offers, '[支]家族心法'].filter(text => findTextNode(game.find('itemLayer')!, text))
  expect(seen()).toEqual(['[主]初入仙途', '缔结仙缘'])
  // The next level unlocks another task.
  rise(player, CLUB_LEVEL)
  await game.step(30)
  expect(seen()).toEqual(offers)
  await game.pressText('[支]同气连枝')
  await game.press('taskBtn')
  await game.until('the task', () => tasksOf(player.role).find(CLUB_TASK))
  // The task opens the window of the clubs.
  await game.see('创建家族')
  facade.layerManager.uiPanelContainer!.close()
  await openPanelOf(game, npcs.elder)
  expect(seen()).toEqual(offers)
  await game.photograph('elder')
  await game.press('closeBtn')
  expect(game.find('dialogLabel')).toBeNull()
})

play('tasks to join a club and to learn its first art are completed by the client', async game => {
  const { role } = await enterAt(game, CLUB_LEVEL)
  addMoney(role, 'diamonds', 500)
  const { selfDataMessageSender } = facade
  const missing = (id: number) => tasksOf(role).find(id)?.missing[0]
  selfDataMessageSender.sendTaskAccept(CLUB_TASK)
  await game.until('the first task', () => missing(CLUB_TASK) === 1)
  facade.clubMessageSender.sendClubCreate('青竹')
  await game.until('a club', () => role.self.clubId > 0)
  // The player is led to the elder, who speaks when the window is closed. The task tracker leads there, too.
  await game.step(LONG_PAUSE)
  expect(game.texts()).not.toContain('提交任务')
  facade.layerManager.uiPanelContainer!.close()
  await game.see('提交任务')
  facade.layerManager.hideNpcPanel()
  await game.see('[支]同气连枝')
  expect(game.texts()).toContain('(已完成)')
  selfDataMessageSender.sendTaskSubmit(CLUB_TASK)
  await game.until('the end of the task', () => !tasksOf(role).find(CLUB_TASK))
  selfDataMessageSender.sendTaskAccept(ART_TASK)
  await game.until('the other task', () => missing(ART_TASK) === 1)
  // The task opens the club's arts, and the player can pay for one with the reward of the first task.
  await game.press('OKBtn__1')
  await game.until('the end of the other task', () => missing(ART_TASK) === 0)
})
