import { beforeEach, expect, test } from 'vitest'
import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { createClubRequest } from '../../../src/features/club/clubMessages'
import { PersonBossState } from '../../../src/features/copy/BossItemList'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import * as messages from '../../../src/features/tasks/taskMessages'
import { killMonsters } from '../../../tests/support/killMonsters'
import { listMails } from '../../../tests/support/listMails'
import { NOON } from '../../../tests/support/noon'
import { equipId, maps, monsters } from '../../content/ids'
import { storyRows } from '../../content/templates/tasks/story'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { addMoney } from '../money'
import { tasksOf } from '../TaskBook'
import { World } from '../World'

const [FIRST, HUNT] = storyRows.map(({ id }) => id) as [number, number]
const [RING, CLUB, BOSSES] = [3001, 4001, 5003]
const DAY = 86400

let world: World
let guest: Guest

beforeEach(() => {
  world = new World(new Clock(NOON))
  guest = new Guest(world)
})

const accept = (taskId: number) => guest.post(messages.acceptRequest, { taskId })
const submit = (taskId: number) => guest.post(messages.submitRequest, { taskId })
const kill = (times: number) => world.actionDone.emit(guest.player, 'kill', monsters.bambooSprite.id, times)

/** For each message: the task's id, whether it was handed in, and its `TaskChange`. */
const readUpdates = () =>
  guest.hear(ProtocolCodes.TASK_UPDATE).map(bytes => {
    bytes.readInt()
    bytes.readInt()
    return [bytes.readInt(), bytes.readBoolean(), bytes.readByte()]
  })

test('the tasks of the story follow each other, and each is paid once', () => {
  readUpdates()
  accept(HUNT)
  expect(readUpdates()).toEqual([])
  accept(FIRST)
  accept(FIRST)
  submit(FIRST)
  submit(FIRST)
  accept(HUNT)
  expect(readUpdates()).toEqual([
    [FIRST, false, messages.TaskChange.accepted],
    [FIRST, true, messages.TaskChange.submitted],
    [HUNT, false, messages.TaskChange.accepted],
  ])
  const { inventory } = guest.role
  const shoes = equipId(8, 1)
  const before = inventory.count(shoes)
  kill(4)
  submit(HUNT)
  expect([inventory.count(shoes), tasksOf(guest.role).find(HUNT)?.missing]).toEqual([before, [1]])
  kill(3)
  submit(HUNT)
  submit(HUNT)
  expect([inventory.count(shoes), tasksOf(guest.role).find(HUNT)]).toEqual([before + 1, undefined])
})

test('the tasks of a day can be finished for diamonds, and begin again at midnight', () => {
  guest.role.self.level = 30
  addMoney(guest.role, 'boundDiamonds', 100)
  accept(RING)
  guest.post(messages.quickFinishRequest, { taskId: RING })
  expect(guest.hear(ProtocolCodes.TASK_CLUB_DAILY_COMPLETE)).toHaveLength(1)
  accept(RING)
  expect(tasksOf(guest.role).find(RING)).toBeUndefined()
  readUpdates()
  world.calendar.skipTo(world.clock.seconds + DAY)
  expect(guest.hear(ProtocolCodes.TASK_RESET)).toHaveLength(1)
  expect(readUpdates()).toEqual([[RING, false, messages.TaskChange.accepted]])
  expect(listMails(guest.role).length).toBe(0)
})

test('a player who leaves his club loses its tasks', () => {
  const { role } = guest
  role.self.level = 50
  addMoney(role, 'diamonds', 1000)
  guest.post(createClubRequest, { name: '青竹' })
  accept(CLUB)
  expect(tasksOf(role).find(CLUB)).toBeDefined()
  readUpdates()
  guest.ask(ProtocolCodes.CLUB_LEAVE)
  expect(guest.hear(ProtocolCodes.TASK_RESET)).toHaveLength(1)
  accept(CLUB)
  guest.post(messages.quickFinishRequest, { taskId: CLUB })
  expect(guest.hear(ProtocolCodes.TASK_QUICKFINISH)).toHaveLength(1)
  expect([readUpdates(), tasksOf(role).find(CLUB)]).toEqual([[], undefined])
})

test('a monster counts for the tasks of both players who have hit it', () => {
  const guests = [guest, new Guest(world)]
  const tasks = guests.map(({ role }) => {
    const book = tasksOf(role)
    book.markFinished([storyRows[0]], 0)
    return book.accept(HUNT)!
  })
  const { monsters: all } = world.zones.get(maps.valley.id)
  const sprite = [...all.values()].find(({ row }) => row.id === monsters.bambooSprite.id)!
  for (const { player } of guests) sprite.hurt(sprite.maxHp / 2, player.hero)
  expect(tasks.map(({ missing }) => missing)).toEqual([[4], [4]])
})

test('the fox queen respawns soon as long as a player has to kill her for the story', () => {
  const fight = storyRows.findIndex(({ termList }) => termList[0]?.[0] === monsters.foxQueen.id)
  const friends = ['甲', '乙'].map(nick => {
    const role = world.addRole(nick, 301, nick, 1, storyRows[fight].minLv)
    role.mapId = maps.valley.id
    tasksOf(role).markFinished(storyRows.slice(0, fight), 0)
    tasksOf(role).accept(storyRows[fight].id)
    const friend = new Guest(world, role)
    friend.arrive()
    return friend.player.hero
  })
  const { monsters: all } = world.zones.get(maps.valley.id)
  const fox = [...all.values()].find(({ row }) => row.id === monsters.foxQueen.id)!
  const isBackAfter = friends.map(friend => {
    fox.hurt(fox.hp, friend)
    world.clock.advance(10_000)
    return !fox.isDead
  })
  // After the second victory no player has the task any more.
  expect(isBackAfter).toEqual([true, false])
})

test.each([1, 2])('each personal boss that can be fought on day %i completes the task to beat one', day => {
  world.calendar.setServerDay(day)
  const role = world.addRole('甲', 301, '甲', 1, LevelType.bossLevel)
  const player = new Guest(world, role)
  player.ask(ProtocolCodes.SELF_DATA_REQUEST)
  const { copyIds } = new PersonBossState().readFrom(player.hear(ProtocolCodes.COPY_PERSONBOSS_INFO).at(-1)!)
  for (const copyId of copyIds) {
    const task = tasksOf(role).accept(BOSSES)!
    player.arrive()
    player.post(enterCopyRequest, { copyId, mission: 1 })
    player.arrive()
    for (let wave = 0; wave < 2; wave++) killMonsters(player.player)
    expect(task.missing).toEqual([0])
    tasksOf(role).openTasks.clear()
    player.ask(ProtocolCodes.COPY_EXIT)
  }
})
