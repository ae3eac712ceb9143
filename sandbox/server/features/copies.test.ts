import { beforeEach, expect, test } from 'vitest'
import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { type AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { ResettableCopy } from '../../../src/data/templates/CopyTemplateList'
import { BountyState } from '../../../src/features/copy/BossItemList'
import * as messages from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import {
  createBountyTeamRequest,
  enterBountyRequest,
  TeamAnswer,
  TeamKind,
  teamMessages,
} from '../../../src/features/copy/teamMessages'
import { copyRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { CAVE_COPY, items } from '../../content/ids'
import { makePledge, pledgesOf } from '../bonds'
import { Clock } from '../Clock'
import { befriend } from '../friends'
import { Guest } from '../Guest'
import { countMoney } from '../money'
import { findItemRow } from '../rows'
import { starsOf } from '../stars'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { distance } from '../world/space'
import { listAwards } from './copies/awards'
import { copyBookOf, findCopy } from './copies/CopyBook'

const { XIUXIAN_COPYID: CULTIVATION_COPY, YAOTA_COPYID: DEMON_TOWER, TONGTIAN_COPYID: SKY_TOWER } = copies

/** In pixels: `afkRadius` of the client's game data. */
const ATTACK_BUTTON_RANGE = 400

let clock: Clock
let veteran: Guest

beforeEach(() => {
  clock = new Clock(NOON)
  const world = new World(clock)
  veteran = new Guest(world, addVeterans(world).veteran)
  veteran.arrive()
})

const pass = (seconds: number) => clock.advance(seconds * 1000)
const zoneOf = ({ player }: Guest) => player.hero.zone!

function enter(copyId: number, mission = 1, guest = veteran) {
  guest.post(messages.enterCopyRequest, { copyId, mission })
  guest.arrive()
  return zoneOf(guest).copyId === copyId
}

/** Kills all monsters that are there now. */
function slay(guest = veteran) {
  const { hero } = guest.player
  for (const monster of [...zoneOf(guest).monsters.values()]) {
    if (!monster.isDead && monster.row.canBeAttack) monster.hurt(monster.hp, hero)
  }
}

function leave(guest = veteran) {
  guest.ask(ProtocolCodes.COPY_EXIT)
  guest.arrive()
  return guest.hear(copyResultReply)[0]
}

const bosses = [
  CULTIVATION_COPY,
  copies.WAIGUAN_COPYID,
  copies.CAILIAO_COPYID,
  copies.XIANYUAN_COPYID,
  copies.JIEYI_COPYID,
  copies.WORLDBOSSPERSON_IDLIST[0]!,
  copies.WORLDBOSSGOD_IDLIST[0]!,
]

test.each(bosses)('the copy %i is won by beating guards and boss, and lost when its time is over', copyId => {
  Object.assign(pledgesOf(veteran.role), { marriage: makePledge(1), oath: makePledge(3) })
  expect(enter(copyId)).toBe(true)
  veteran.hear(messages.monstersReply)
  slay()
  slay()
  expect(veteran.hear(messages.monstersReply).at(-1)).toEqual({ left: 0, total: 4 })
  expect(leave()).toMatchObject({ copyId, result: { gains: expect.arrayContaining([expect.anything()]) } })

  expect(enter(copyId)).toBe(true)
  slay()
  pass(601)
  expect([
    zoneOf(veteran)?.copyId,
    veteran.hear(messages.monstersReply).some(({ left }) => left === 0),
  ]).toEqual([undefined, false])
  veteran.arrive()
  expect(veteran.hear(copyResultReply)).toEqual([])
})

test.each([...copies.NEWLY_COPYIDLIST, ...bosses])(
  'a player who arrives in the copy %i has a monster within reach of the attack button',
  copyId => {
    Object.assign(pledgesOf(veteran.role), { marriage: makePledge(1), oath: makePledge(3) })
    expect(enter(copyId)).toBe(true)
    const { arrival, monsters } = zoneOf(veteran)
    const distances = [...monsters.values()].map(({ pos }) => distance(pos, arrival))
    expect(Math.min(...distances)).toBeLessThan(ATTACK_BUTTON_RANGE)
  },
)

test('each companion has a boss whose award is equipment with as many stars as the companion', () => {
  const { missions } = findCopy(copies.WAIGUAN_COPYID)
  const rank = Math.max(...missions.map(({ needXianwei }) => needXianwei))
  expect(rank).toBeLessThanOrEqual(5)
  for (const [i, type] of CommonStaticType.advanceTypeList.entries()) starsOf(veteran.role).set(type, 10 + i)
  veteran.role.self.xianwei = rank
  for (const [i] of missions.entries()) {
    enter(copies.WAIGUAN_COPYID, i + 1)
    slay()
    slay()
    leave()
    // On the next day the entries are back.
    veteran.world.calendar.skipTo(veteran.world.clock.seconds + 86400)
  }
  const pieces = veteran.role.inventory.listAll().flatMap(({ templateId, quality }) => {
    const [type] = CategoryType.getAdvanceEquipPlace(findItemRow(templateId)!.categoryId) ?? []
    return type && quality === starsOf(veteran.role).get(type) ? [templateId] : []
  })
  expect(new Set(pieces).size).toBe(4 * CommonStaticType.advanceTypeList.length)
})

test('the copies for spouses and sworn brothers are closed to players without a bond', () => {
  expect([copies.XIANYUAN_COPYID, copies.JIEYI_COPYID].map(copyId => enter(copyId))).toEqual([false, false])
})

test('a jump in a tower also pays the skipped levels, and the next day starts at the first level', () => {
  const done = () => copyBookOf(veteran.role).countDoneToday(DEMON_TOWER)
  expect(enter(DEMON_TOWER)).toBe(true)
  for (let i = 0; i < 5; i++) slay()
  expect(veteran.hear(messages.wavesReply).at(-1)).toMatchObject({ wave: 10, totalWaves: 135 })
  // This victory is too slow for another jump.
  pass(30)
  slay()
  pass(findCopy(DEMON_TOWER).missions[10]!.copyTime + 1)
  veteran.arrive()
  const [outcome] = veteran.hear(copyResultReply)
  const copper = findCopy(DEMON_TOWER)
    .missions.slice(0, 10)
    .reduce((sum, { awards }) => sum + awards[veteran.role.self.xianwei - 1]![0]![1]!, 0)
  expect(outcome!.result).toMatchObject({ stage: 10, gains: [{ templateId: items.copper, count: copper }] })
  expect(done()).toBe(10)
  veteran.world.calendar.skipTo(clock.seconds + 86400)
  expect(done()).toBe(0)
})

test('a player who stays in a tower after its last level is moved out when the time is over', () => {
  const { missions } = findCopy(SKY_TOWER)
  copyBookOf(veteran.role).setWonMissions(SKY_TOWER, missions.length - 1)
  enter(SKY_TOWER)
  slay()
  expect(veteran.hear(ProtocolCodes.COPY_FINISH)).toHaveLength(1)
  pass(missions.at(-1)!.copyTime + 1)
  veteran.arrive()
  expect([zoneOf(veteran).copyId, veteran.hear(copyResultReply)[0]?.result.stage]).toEqual([
    0,
    missions.length,
  ])
})

test.each([
  [CULTIVATION_COPY, 38, 3],
  [DEMON_TOWER, 36, 3],
  [DEMON_TOWER, 38, 1],
  [SKY_TOWER, 37, 3],
  [SKY_TOWER, 39, 1],
])(
  'in the copy %i, level %i has %i monsters, which are weaker for a strong player',
  (copyId, level, foes) => {
    const { role } = veteran
    const { recommendCombat } = findCopy(copyId).missions[level]!
    // With this rank the player may enter all missions.
    role.self.xianwei = 10
    const attacks = [1, 20].map(growth => {
      role.self.combat = recommendCombat * growth
      copyBookOf(role).setWonMissions(copyId, level)
      expect(enter(copyId, level + 1)).toBe(true)
      const monsters = [...zoneOf(veteran).monsters.values()]
      expect(monsters).toHaveLength(foes)
      leave()
      return monsters[0]!.attack
    })
    expect(attacks[1]).toBeLessThan(attacks[0]! / 5)
  },
)

test('the demon tower is swept once a day for 20 diamonds, and each of its boxes pays once', () => {
  const money = () => countMoney(veteran.role, 'anyDiamonds')
  const before = money()
  const sweep = () => veteran.post(messages.sweepCopyRequest, { copyId: DEMON_TOWER, mission: 1 })
  const [box] = listAwards(AwardType.demonTower) as [AwardTemplateInfo]
  const open = () => {
    veteran.post(messages.takeCopyAwardRequest, { copyId: DEMON_TOWER, awardId: box.id })
    const states = veteran.hear(messages.copyAwardsReply).at(-1)!.copies
    return states.find(({ copyId }) => copyId === DEMON_TOWER)!.awardIds
  }
  expect(open()).toEqual([])
  sweep()
  sweep()
  expect([money(), veteran.hear(ProtocolCodes.COPY_SWEEP_COMPLATE).length]).toEqual([before - 20, 1])
  const copper = countMoney(veteran.role, 'copper')
  expect(open()).toEqual([box.id])
  expect(open()).toEqual([box.id])
  expect(countMoney(veteran.role, 'copper') - copper).toBe(box.awardList[0]![1])
  veteran.world.calendar.skipTo(clock.seconds + 86400)
  expect(open()).toEqual([])
})

test('the reward boxes of the imp hunt cannot be opened as boxes of a copy', () => {
  const copper = countMoney(veteran.role, 'copper')
  const boxes = listAwards(AwardType.impHunt)
  for (const copyId of [CULTIVATION_COPY, DEMON_TOWER, SKY_TOWER]) {
    for (const { id } of boxes) veteran.post(messages.takeCopyAwardRequest, { copyId, awardId: id })
  }
  expect(boxes.length).toBeGreaterThan(0)
  expect(countMoney(veteran.role, 'copper')).toBe(copper)
})

test('the sky tower is reset once for free and then for 30 diamonds, but only after a climb', () => {
  const reset = () => {
    veteran.post(messages.resetCopyRequest, { type: ResettableCopy.skyTower })
    return countMoney(veteran.role, 'anyDiamonds')
  }
  const before = countMoney(veteran.role, 'anyDiamonds')
  expect(reset()).toBe(before)
  // After a second press there is nothing to reset.
  expect(reset()).toBe(before)
  expect(enter(SKY_TOWER)).toBe(true)
  slay()
  leave()
  expect(reset()).toBe(before - 30)
})

test('a player in a tower can neither sweep nor reset it, and pays nothing for trying', () => {
  const before = countMoney(veteran.role, 'anyDiamonds')
  for (const [copyId, ask] of [
    [DEMON_TOWER, () => veteran.post(messages.sweepCopyRequest, { copyId: DEMON_TOWER, mission: 1 })],
    [SKY_TOWER, () => veteran.post(messages.resetCopyRequest, { type: ResettableCopy.skyTower })],
  ] as const) {
    copyBookOf(veteran.role).get(copyId).todayMaxMission = 0
    enter(copyId)
    slay()
    ask()
    slay()
    ask()
    expect(copyBookOf(veteran.role).countDoneToday(copyId)).toBe(2)
    leave()
  }
  expect(countMoney(veteran.role, 'anyDiamonds')).toBe(before)
})

test('the fairy copy is won after ten waves, and lost when the fairy dies', () => {
  expect(enter(copies.SHOUHU_COPYID)).toBe(true)
  for (let wave = 1; wave <= 10; wave++) {
    slay()
    pass(5)
  }
  expect([veteran.hear(ProtocolCodes.COPY_FINISH).length, leave()?.copyId]).toEqual([1, copies.SHOUHU_COPYID])
  expect(enter(copies.SHOUHU_COPYID)).toBe(true)
  pass(600)
  expect(zoneOf(veteran)?.copyId).toBeUndefined()
  veteran.arrive()
  expect(veteran.hear(copyResultReply)).toEqual([])
})

test('in the fairy copy the next wave comes soon after the present one is beaten', () => {
  enter(copies.SHOUHU_COPYID)
  slay()
  const { wave, leftTime } = veteran.hear(messages.wavesReply).at(-1)!
  expect(leftTime).toBeLessThanOrEqual(5)
  pass(leftTime)
  expect(veteran.hear(messages.wavesReply).at(-1)).toMatchObject({ wave: wave + 1, leftTime: 60 })
})

test('a look at the tower’s ranking does not count as a visit to the tower', () => {
  const guest = new Guest(veteran.world)
  guest.post(copyRankingRequest, { page: 1, count: 1 })
  expect(guest.hear(ProtocolCodes.COPYRANK_BAZHU)).toHaveLength(1)
  expect(copyBookOf(guest.role).list()).toEqual([])
})

test('entries of the cultivation copy come back over time, and a sweep costs one', () => {
  const { missions, missionIds } = findCopy(CULTIVATION_COPY)
  const sweep = (mission: number) =>
    veteran.post(messages.sweepCopyRequest, { copyId: CULTIVATION_COPY, mission })
  veteran.hear(messages.copyEntriesReply)
  sweep(1)
  sweep(2)
  sweep(missions.length)
  expect(veteran.hear(messages.copyEntriesReply).map(({ entries }) => entries)).toEqual([1, 2, 2])
  expect(veteran.hear(ProtocolCodes.COPY_SWEEP_COMPLATE)).toHaveLength(2)
  pass(2 * copies.COPYXIUXIANRESET_CD + 1)
  expect(veteran.hear(messages.copyEntriesReply).map(({ entries }) => entries)).toEqual([1, 0])
  expect(missionIds).toContain(copyBookOf(veteran.role).get(CULTIVATION_COPY).maxMission)
})

test('a player who regained one entry to a copy while offline is told when he regains another', () => {
  for (const mission of [1, 2]) veteran.post(messages.sweepCopyRequest, { copyId: CULTIVATION_COPY, mission })
  veteran.leave()
  pass(copies.COPYXIUXIANRESET_CD + 1)
  veteran = new Guest(veteran.world, veteran.role)
  veteran.ask(ProtocolCodes.SELF_DATA_REQUEST)
  pass(copies.COPYXIUXIANRESET_CD)
  expect(veteran.hear(messages.copyEntriesReply)).toMatchObject([{ copyId: CULTIVATION_COPY, entries: 0 }])
})

test('a fight against a boss on cooldown costs diamonds, but only if the player can enter', () => {
  const [copyId] = copies.WORLDBOSSPERSON_IDLIST as [number]
  const money = () => countMoney(veteran.role, 'anyDiamonds')
  const before = money()
  enter(copyId)
  veteran.post(messages.enterCopyRequest, { copyId, mission: 1 })
  leave()
  expect(money()).toBe(before)
  pass(copies.COPYPERSONBOSSREST_CD - 181)
  enter(copyId)
  expect(money()).toBe(before - 1)
})

test('the guards of the material copy are equally strong on all days of the week', () => {
  const { calendar } = veteran.world
  const week = Array.from({ length: 7 }, () => {
    expect(enter(copies.CAILIAO_COPYID)).toBe(true)
    const [guard] = [...zoneOf(veteran).monsters.values()]
    veteran.ask(ProtocolCodes.COPY_EXIT)
    veteran.arrive()
    calendar.skipTo(calendar.midnight() + 36 * 3600)
    return [guard!.maxHp, guard!.attack]
  })
  expect(week).toEqual(week.map(() => week[0]))
})

test('each of the copies for generals has another boss on the next day', () => {
  const list = () => copyBookOf(veteran.role).generals.map(({ monsterId }) => monsterId)
  const before = list()
  const { calendar } = veteran.role.world
  calendar.skipTo(calendar.midnight() + 86401)
  for (const [slot, general] of list().entries()) expect(general).not.toBe(before[slot])
})

test('fighting a beaten general again costs diamonds until he respawns', () => {
  const beat = () => {
    const before = countMoney(veteran.role, 'anyDiamonds')
    expect(enter(copies.WORLDBOSSGOD_IDLIST[0]!)).toBe(true)
    const price = before - countMoney(veteran.role, 'anyDiamonds')
    for (let wave = 0; wave < 2; wave++) slay()
    leave()
    return price > 0
  }
  expect([beat(), beat()]).toEqual([false, true])
  veteran.role.world.calendar.skipTo(clock.seconds + 2 * 3600)
  expect(beat()).toBe(false)
})

test.each(copies.NEWLY_COPYIDLIST)('the story copy %i can be played to its end', copyId => {
  expect(enter(copyId)).toBe(true)
  for (const _ of findCopy(copyId).missions) {
    slay()
    for (const plant of zoneOf(veteran).plants.values()) {
      if (!plant.isRipe) continue
      veteran.player.hero.teleport(plant.pos)
      veteran.ask(ProtocolCodes.COLLECT_START, out => out.writeInt(plant.id))
      pass(3)
      veteran.ask(ProtocolCodes.PLAYER_COLLECT)
    }
  }
  expect(veteran.hear(ProtocolCodes.COPY_FINISH)).toHaveLength(1)
})

test.each([
  [DEMON_TOWER, 1],
  [copies.SHOUHU_COPYID, 10],
])('the copy %i pays double if it is entered on a Sunday, also when it ends on Monday', (copyId, waves) => {
  const { calendar } = veteran.world
  const win = () => {
    enter(copyId)
    pass(2)
    for (let wave = 0; wave < waves; wave++) {
      slay()
      pass(5)
    }
    return leave()?.result.gains
  }
  calendar.skipTo(calendar.midnight() + 5 * 86_400 - 1)
  const late = win()
  expect(calendar.weekDay()).toBe(1)
  expect(late).toEqual(win()!.map(gain => ({ ...gain, count: 2 * gain.count })))
})

test('two friends who guard the fairy together are both rewarded', () => {
  const { world } = veteran
  const friend = new Guest(world, world.addRole('友', 301, '友', 2, 60))
  friend.arrive()
  befriend(veteran.role, friend.role)
  const { invite, answer } = teamMessages[TeamKind.guard]
  veteran.ask(ProtocolCodes.COPY_CREATETEAM)
  veteran.post(invite, { userId: friend.role.id, group: 0 })
  friend.post(answer, { userId: veteran.role.id, answer: TeamAnswer.accept })
  veteran.ask(ProtocolCodes.COPY_TEAMENTER)
  for (const guest of [veteran, friend]) guest.arrive()
  friend.ask(ProtocolCodes.COPY_SHOWHU_UPDATE)
  expect(
    friend
      .hear(messages.guardCopyReply)
      .at(-1)
      ?.members.map(({ nick }) => nick),
  ).toEqual(['云中鹤', '友'])
  for (let wave = 1; wave <= 10; wave++) {
    slay()
    pass(5)
  }
  expect([leave(veteran), leave(friend)].map(outcome => outcome?.copyId)).toEqual(
    Array(2).fill(copies.SHOUHU_COPYID),
  )
})

test('a player can replace three bounties a day for free, and further ones for diamonds', () => {
  veteran.world.calendar.skipToEvent(TimedEvent.bounties)
  const prices = [1, 2, 3, 1].map(position => {
    const before = countMoney(veteran.role, 'anyDiamonds')
    veteran.post(messages.refreshBountyRequest, { position })
    return before - countMoney(veteran.role, 'anyDiamonds')
  })
  expect(prices).toEqual([0, 0, 0, 5])
})

test('a bounty cannot be replaced during the hunt, and is marked as done after the victory', () => {
  veteran.world.calendar.skipToEvent(TimedEvent.bounties)
  const readBounty = () =>
    new BountyState().readFrom(veteran.hear(ProtocolCodes.XUANSHANG_INFO).at(-1)!).bosses[0]
  veteran.post(enterBountyRequest, { position: 1, isTeam: 0 })
  veteran.arrive()
  veteran.post(messages.refreshBountyRequest, { position: 1 })
  const { bossId } = readBounty()!
  for (let wave = 0; wave < 2; wave++) slay()
  expect(readBounty()).toMatchObject({ bossId, isKill: true })
})

test('a player who has helped with three bounties cannot be invited to a fourth', () => {
  const { world } = veteran
  const friend = new Guest(world, world.addRole('友', 301, '友', 2, 60))
  friend.arrive()
  befriend(veteran.role, friend.role)
  world.calendar.skipToEvent(TimedEvent.bounties)
  const { invite, inviteResult, answer } = teamMessages[TeamKind.bounty]
  const gather = (position: number) => {
    veteran.post(createBountyTeamRequest, { position })
    veteran.post(invite, { userId: friend.role.id, group: 0 })
    friend.post(answer, { userId: veteran.role.id, answer: TeamAnswer.accept })
    return veteran.hear(inviteResult).at(-1)!.result
  }
  for (const position of [1, 2, 3]) {
    expect(gather(position)).toBe(0)
    veteran.post(enterBountyRequest, { position, isTeam: 1 })
    for (const guest of [veteran, friend]) guest.arrive()
    slay()
    slay()
    expect([leave(veteran), leave(friend)].map(outcome => outcome?.result.stage)).toEqual([1, 2])
  }
  const NO_ENTRIES = 13
  expect(gather(1)).toBe(NO_ENTRIES)
})

test('the cave gives the same experience to players of all levels', () => {
  const { world } = veteran
  const learned = [20, 60, 90].map(level => {
    const guest = new Guest(world, world.addRole('', 301, `侠客${level}`, 1, level))
    guest.arrive()
    const { self } = guest.player.role
    const before = self.exp
    expect(enter(CAVE_COPY, 1, guest)).toBe(true)
    slay(guest)
    pass(1)
    return self.exp - before
  })
  expect(learned[0]).toBeGreaterThan(0)
  expect(new Set(learned).size).toBe(1)
})

test('the cave pays once, also if its last monsters die by the same attack', () => {
  const { inventory } = veteran.role
  const before = inventory.count(items.silverBox)
  enter(CAVE_COPY)
  slay()
  pass(5)
  expect(inventory.count(items.silverBox) - before).toBe(1)
})
