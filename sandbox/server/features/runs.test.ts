import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { BossTemplateInfo } from '../../../src/data/templates/BossTemplateList'
import { enterCopyRequest, starsReply } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { takeTreasureHuntAwardRequest } from '../../../src/features/copy/damageAwards'
import { WorldBossRanking } from '../../../src/features/copy/WorldBossCopyInfo'
import { treasureHuntReply } from '../../../src/features/events/eventMessages'
import { WarOfKingsRanking } from '../../../src/features/rank/rankings'
import { listMails } from '../../../tests/support/listMails'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { CAVE_COPY, items, maps } from '../../content/ids'
import { worldBosses, worldBossPlace } from '../../content/worldBosses'
import { Clock } from '../Clock'
import { saveRun } from '../eventRuns'
import { Guest } from '../Guest'
import type { Gift } from '../Inventory'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { AGGRO_RANGE, Monster } from '../world/Monster'
import { distance } from '../world/space'
import { findMapRow } from '../world/Zones'
import { awardsFor } from './copies/awards'
import { copyBookOf, findCopy } from './copies/CopyBook'

const { XIUXIAN_COPYID: CULTIVATION_COPY, YAOTA_COPYID: DEMON_TOWER, XUNBAO_COPYID: TREASURE } = copies

let world: World

beforeEach(() => {
  world = new World(new Clock(NOON))
})

const pass = (seconds: number) => world.clock.advance(seconds * 1000)
const join = (role: Role) => {
  const guest = new Guest(world, role)
  guest.arrive()
  return guest
}
const makeRole = (nick: string, level = 60) => world.addRole(nick, 301, nick, 1, level)
const enter = (guest: Guest, copyId: number) => {
  guest.post(enterCopyRequest, { copyId, mission: 1 })
  pass(5)
  guest.arrive()
  return guest.player.hero.assignedZone!
}
const leave = (guest: Guest) => {
  guest.ask(codes.COPY_EXIT)
  guest.arrive()
  return guest.hear(copyResultReply)[0]?.result.gains
}
/** The player loses his connection, and logs in again. */
const comeBack = (guest: Guest) => {
  guest.leave()
  return join(guest.role)
}
const fell = ({ player: { hero } }: Guest) => {
  for (const monster of [...hero.zone!.monsters.values()]) if (!monster.isDead) monster.hurt(monster.hp, hero)
}

test('a lost connection gives back the entry and its price, unless the player has won something', () => {
  const role = makeRole('甲')
  const [boss] = copies.WORLDBOSSPERSON_IDLIST as [number]
  addMoney(role, 'diamonds', 100)
  let guest = join(role)
  const entries = (copyId: number) => copyBookOf(role).get(copyId).currentEnterCount
  const purse = () => [countMoney(role, 'diamonds'), copyBookOf(role).personalBossPurchasesLeft]

  for (const [copyId, left] of [
    [CULTIVATION_COPY, 1],
    [boss, 1],
  ] as const) {
    enter(guest, copyId)
    guest = comeBack(guest)
    expect(entries(copyId)).toBe(0)
    enter(guest, copyId)
    leave(guest)
    expect(entries(copyId)).toBe(left)
  }

  const before = purse()
  enter(guest, boss)
  expect(purse()).not.toEqual(before)
  guest = comeBack(guest)
  expect([purse(), entries(boss)]).toEqual([before, 1])

  enter(guest, CULTIVATION_COPY)
  fell(guest)
  fell(guest)
  guest = comeBack(guest)
  expect(entries(CULTIVATION_COPY)).toBe(2)
})

test('a player loses no star of a copy while the server’s machine sleeps', () => {
  const guest = join(makeRole('甲'))
  enter(guest, CULTIVATION_COPY)
  world.passTime(300_000)
  // First the guards, then the boss.
  fell(guest)
  fell(guest)
  expect(guest.hear(starsReply)).toEqual([{ stars: 3 }])
})

test('a climb of the demon tower that ends after midnight counts for the day before', () => {
  const guest = join(makeRole('甲'))
  const book = copyBookOf(guest.role)
  enter(guest, DEMON_TOWER)
  for (let level = 0; level < 3; level++) fell(guest)
  world.calendar.skipTo(world.calendar.midnight() + 86_400 + 10)
  fell(guest)
  const done = () => [book.countDoneToday(DEMON_TOWER), book.countDoneEver(DEMON_TOWER)]
  expect(done()).toEqual([0, 4])
  leave(guest)
  enter(guest, DEMON_TOWER)
  fell(guest)
  const [[, copper]] = awardsFor(guest.role, DEMON_TOWER, findCopy(DEMON_TOWER).missions[0]) as [Gift]
  expect(leave(guest)).toEqual([{ templateId: items.copper, count: copper }])
  expect(done()).toEqual([1, 4])
})

test('a player who returns to a treasure hunt keeps his damage, and each box pays once', () => {
  let guest = join(makeRole('甲'))
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hunt = enter(guest, TREASURE)
  const [beast] = hunt.monsters.values()
  const strike = (damage: number) => beast.hurt(damage, guest.player.hero)
  const state = () => guest.hear(treasureHuntReply).at(-1)!.damage
  strike(Math.round(beast.hp / 4))
  pass(2)
  const { selfHurt } = state()
  guest = comeBack(guest)
  const mails = listMails(guest.role).length
  expect(mails).toBeGreaterThan(0)
  expect(enter(guest, TREASURE)).toBe(hunt)
  const { awardIds, ...known } = state()
  expect(known.selfHurt).toBe(selfHurt)
  expect(awardIds).toHaveLength(mails)
  for (const awardId of awardIds) guest.post(takeTreasureHuntAwardRequest, { awardId })
  // The result lists the copper from the boxes and two kinds of treasure.
  expect(leave(guest)).toHaveLength(3)
  enter(guest, TREASURE)
  expect([leave(guest), listMails(guest.role).length]).toEqual([undefined, mails])
})

test('a player who leaves a treasure hunt right after the victory takes the last treasures along', () => {
  const guest = join(makeRole('甲'))
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  enter(guest, TREASURE)
  const before = guest.role.inventory.count(items.goldIngot)
  fell(guest)
  leave(guest)
  expect(guest.role.inventory.count(items.goldIngot) - before).toBe(10)
})

test('treasures of one kind share a slot, also those that a player takes along', () => {
  const guest = join(makeRole('甲'))
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  enter(guest, TREASURE)
  const { inventory } = guest.role
  const treasureKinds = 2
  while (inventory.hasRoom(CommonStaticType.bagType_common, treasureKinds + 1)) {
    inventory.add([[items.healingPotion, 999]])
  }
  fell(guest)
  leave(guest)
  expect([inventory.count(items.goldIngot), inventory.count(items.silverBox)]).toEqual([10, 5])
})

test('bots that help against a world boss attack it from different sides', () => {
  const [{ mapId }] = worldBosses as [(typeof worldBosses)[number]]
  world.zones.get(maps.city.id)
  const { hero } = join(Object.assign(makeRole('甲'), { mapId })).player
  pass(20)
  const helpers = [...hero.zone!.heroes].filter(other => other !== hero)
  const gaps = helpers.flatMap((one, i) => helpers.slice(i + 1).map(other => distance(one.pos, other.pos)))
  expect(gaps).toHaveLength(6)
  expect(Math.min(...gaps)).toBeGreaterThan(100)
  const [boss] = hero.zone!.monsters.values()
  const before = helpers.filter(({ pos }) => pos.y > boss!.pos.y)
  expect(before.filter(({ pos }) => Math.abs(pos.x - boss!.pos.x) < 80)).toEqual([])
})

test('players who come to a world boss together stand apart, outside its aggro range', () => {
  const [{ mapId }] = worldBosses as [(typeof worldBosses)[number]]
  const places = [...'甲乙丙丁戊己'].map(
    nick => join(Object.assign(makeRole(nick), { mapId })).player.hero.pos,
  )
  const gaps = places.flatMap((one, i) => places.slice(i + 1).map(other => distance(one, other)))
  expect(Math.min(...gaps)).toBeGreaterThan(100)
  const fromBoss = places.map(place => distance(place, worldBossPlace))
  expect(Math.min(...fromBoss)).toBeGreaterThan(AGGRO_RANGE)
})

test('players arrive and wait above a world boss and beside it, so that neither it nor icons cover the other', () => {
  for (const { mapId } of worldBosses) {
    const { hero } = join(Object.assign(makeRole('甲'), { mapId })).player
    const friend = join(Object.assign(makeRole('乙'), { mapId })).player.hero
    const [boss] = hero.zone!.monsters.values()
    for (const { x, y } of [hero.pos, friend.pos, ...findMapRow(mapId)!.afkPath]) {
      expect(boss!.pos.y - y).toBeGreaterThan(150)
      expect(Math.abs(boss!.pos.x - x)).toBeGreaterThan(150)
    }
  }
})

test('rankings of very many players are cut to the length that their messages can hold', () => {
  const [{ mapId }] = worldBosses as [(typeof worldBosses)[number]]
  const guests = Array.from({ length: 130 }, (_, i) => join(Object.assign(makeRole(`侠客${i}`), { mapId })))
  const last = guests.at(-1)!
  const [boss] = last.player.hero.zone!.monsters.values()
  for (const { player } of guests) boss!.hurt(1, player.hero)
  pass(2)
  const [damage] = last.hear(codes.BOSS_HURT_UPFATE)
  expect(new WorldBossRanking().readFrom(damage!).damageRankList).toHaveLength(100)

  const results = guests.map(({ role }, i) => ({ role, rank: i + 1, score: 7 }))
  saveRun(world, copies.WANGZHE_COPYID, results)
  last.ask(codes.WAR_OF_KINGS_RANK_INFO)
  const [kings] = last.hear(codes.WAR_OF_KINGS_RANK_INFO)
  const { ranks, ...own } = new WarOfKingsRanking().readFrom(kings!)
  expect([ranks.length, own]).toMatchObject([100, { selfRank: 101, selfScore: 7 }])
})

test('a player who returns to a world boss finds it still wounded, and gets his prize', () => {
  const [{ id, mapId }] = worldBosses as [(typeof worldBosses)[number]]
  // The bots that help come from the city, so its map has to exist.
  world.zones.get(maps.city.id)
  const come = (role: Role) => {
    role.mapId = mapId
    return join(role)
  }
  const findBoss = ({ player }: Guest) =>
    [...player.hero.zone!.monsters.values()].find(({ row }) => row.id === id)!
  let guest = come(makeRole('甲', 80))
  findBoss(guest).hurt(100, guest.player.hero)
  guest = comeBack(guest)
  pass(10)
  const { hp, maxHp } = findBoss(guest)
  expect(hp / maxHp).toBeLessThan(0.95)
  guest.leave()
  const another = come(makeRole('乙', 100))
  const boss = findBoss(another)
  expect(boss.hp / boss.maxHp).toBeCloseTo(hp / maxHp)
  // Within ten seconds each bot does more damage than this player.
  pass(10)
  boss.hurt(boss.hp, another.player.hero)
  pass(2)
  expect(mailsOf(guest.role).map(({ title }) => title)).toEqual(['世界BOSS奖励'])
})

test('a player who loses his connection is listed once in the ranking of a world boss', () => {
  const [{ mapId }] = worldBosses as [(typeof worldBosses)[number]]
  const roles = ['甲', '乙'].map(nick => {
    const role = makeRole(nick, 80)
    role.mapId = mapId
    return role
  })
  let [one, other] = roles.map(join) as [Guest, Guest]
  const boss = [...other.player.hero.zone!.monsters.values()].find(monster => monster instanceof Monster)!
  boss.hurt(100, one.player.hero)
  one = comeBack(one)
  boss.hurt(100, one.player.hero)
  boss.hurt(100, other.player.hero)
  const players = boss.damageRanking.filter(({ hero }) => hero.player)
  expect(players.map(({ hero, damage }) => [hero, damage])).toEqual([
    [one.player.hero, 200],
    [other.player.hero, 100],
  ])
})

test('a weak player gets his prize from a world boss beside a stronger friend', () => {
  const [{ mapId, level }] = worldBosses as [(typeof worldBosses)[number]]
  // The bots that help come from the city, so its map has to exist.
  world.zones.get(maps.city.id)
  const [strong, weak] = [makeRole('甲', 80), makeRole('乙', level)]
  const come = (role: Role) => join(Object.assign(role, { mapId })).player.hero
  const first = come(strong)
  // Within ten seconds each bot does more damage than the weak player ever will, even the bot that makes room for him.
  pass(10)
  const second = come(weak)
  const boss = [...first.zone!.monsters.values()].find(monster => monster instanceof Monster)!
  const boxes = weak.inventory.count(items.gearBox)
  boss.hurt(1, second)
  boss.hurt(boss.hp, first)
  pass(2)
  expect(weak.inventory.count(items.gearBox)).toBe(boxes + 1)
})

test('five players who come to a world boss one after the other all get help and a prize', () => {
  const [{ mapId }] = worldBosses as [(typeof worldBosses)[number]]
  // The bots that help come from the city, so its map has to exist.
  world.zones.get(maps.city.id)
  const guests = ['甲', '乙', '丙', '丁', '戊'].map(nick => {
    const guest = join(Object.assign(makeRole(nick, 80), { mapId }))
    const { heroes, monsters } = guest.player.hero.zone!
    expect(heroes.size).toBe(5)
    for (const boss of monsters.values()) {
      boss.hurt(1, guest.player.hero)
      expect(boss.topAttacker?.isPlayerControlled, 'helpers begin anew').toBe(true)
    }
    pass(10)
    if (nick !== '戊') guest.leave()
    return guest
  })
  fell(guests.at(-1)!)
  pass(2)
  const prizes = guests.map(({ role }) => mailsOf(role).length + role.inventory.count(items.gearBox))
  expect(prizes).toEqual([1, 1, 1, 1, 1])
})

test('a player who comes back to a world boss gets the loot and one prize', () => {
  const [{ id, mapId }] = worldBosses as [(typeof worldBosses)[number]]
  world.zones.get(maps.city.id)
  let guest = join(Object.assign(makeRole('甲', 80), { mapId }))
  const findBoss = () => [...guest.player.hero.zone!.monsters.values()].find(({ row }) => row.id === id)!
  findBoss().hurt(findBoss().hp / 2, guest.player.hero)
  pass(20)
  guest = comeBack(guest)
  const boss = findBoss()
  for (let second = 0; second < 300 && !boss.isDead; second++) pass(1)
  pass(10)
  expect([boss.isDead, boss.topAttacker]).toEqual([true, guest.player.hero])
  expect(mailsOf(guest.role).length + guest.role.inventory.count(items.gearBox)).toBe(1)
})

test.each([
  ['a world boss', worldBosses[0]!.mapId],
  ['the last monster of the cave', maps.city.id],
])('a player who lies dead when %s falls pays nothing to revive', (_name, mapId) => {
  const guest = join(Object.assign(makeRole('甲'), { mapId }))
  if (mapId === maps.city.id) enter(guest, CAVE_COPY)
  const { hero } = guest.player
  addMoney(guest.role, 'diamonds', 10)
  hero.hurt(hero.hp, [...hero.zone!.monsters.values()][0]!)
  fell(guest)
  pass(2)
  guest.ask(codes.PLAYER_RELIVE, out => out.writeByte(2))
  expect([hero.isDead, countMoney(guest.role, 'diamonds')]).toEqual([false, 10])
})

test('a world boss that nobody has hit has its full HP for every new player', () => {
  const [{ id, mapId }] = worldBosses as [(typeof worldBosses)[number]]
  for (let level = 50; level < 70; level++) {
    const guest = join(Object.assign(makeRole(`${level}`, level), { mapId }))
    const boss = [...guest.player.hero.zone!.monsters.values()].find(({ row }) => row.id === id)!
    expect(boss.hp).toBe(boss.maxHp)
    guest.leave()
  }
})

test('the loot of a world boss goes to the player who did most of the damage', () => {
  const [{ mapId, level }] = worldBosses as [(typeof worldBosses)[number]]
  const strike = (role: Role, share: number) => {
    const guest = join(Object.assign(role, { mapId }))
    const boss = [...guest.player.hero.zone!.monsters.values()].find(monster => monster instanceof Monster)!
    boss.hurt(Math.ceil(boss.maxHp * share), guest.player.hero)
    return { guest, boss }
  }
  strike(addVeterans(world).veteran, 0.2).guest.leave()
  const { guest, boss } = strike(makeRole('乙', level), 0.8)
  expect([boss.isDead, boss.topAttacker]).toEqual([true, guest.player.hero])
})

test('the best fighters of a world boss get the prizes that its window shows', () => {
  for (const { id, mapId, level } of worldBosses) {
    const role = makeRole(`${id}`, level)
    role.mapId = mapId
    const { hero } = join(role).player
    const boss = [...hero.zone!.monsters.values()][0]
    const { items } = rowsOf(BossTemplateInfo).find(({ monsterId }) => monsterId === id)!
    const count = () => items.map(([thing = 0]) => role.inventory.count(thing))
    const before = count()
    boss.hurt(boss.hp, hero)
    pass(2)
    const gains = items.map(([thing], i) => [thing, count()[i] - before[i]])
    expect([id, gains]).toEqual([id, items])
  }
})
