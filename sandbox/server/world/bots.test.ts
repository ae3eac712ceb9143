import { isDeepStrictEqual } from 'node:util'
import { expect, test } from 'vitest'
import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import type { Point } from '../../../src/engine/geometry'
import { readCells } from '../../../tests/support/builtMaps'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { maps, monsters } from '../../content/ids'
import { ARRIVAL_CLEARANCE, around, cavePlaces, cityPlaces, inFrontOf } from '../../content/places'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { findItemRow, findMonsterRow } from '../rows'
import { World } from '../World'
import { CopyInstance } from './CopyInstance'
import type { Fighter } from './Fighter'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { distance } from './space'
import { TICK_MS } from './ticks'

const { square, elder, smith, herbalist, envoy, beastMaster } = cityPlaces
const givers = [elder, smith, herbalist, envoy, beastMaster]
const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const LOOKS = 60

test('bots in town never rest in front of an NPC with tasks, at the arrival point or on a mount', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  new Guest(world).arrive()
  const townsfolk = world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  const inTheWay: string[] = []
  for (let look = 0; look < LOOKS; look++) {
    clock.advance(10_000)
    for (const hero of townsfolk.filter(({ isWalking }) => !isWalking)) {
      const isNear = givers.some(giver => distance(giver, hero.pos) < 200)
      if (isNear || distance(square, hero.pos) < ARRIVAL_CLEARANCE || hero.isRiding)
        inTheWay.push(hero.role.self.nick)
    }
  }
  expect(inTheWay).toEqual([])
})

test('bots in town seldom rest behind a tree, where they would be half transparent', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  new Guest(world).arrive()
  const townsfolk = world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  const places: Point[] = []
  for (let look = 0; look < LOOKS; look++) {
    clock.advance(10_000)
    for (const { isWalking, pos } of townsfolk) if (!isWalking) places.push({ ...pos })
  }
  const covered = readCells(maps.city.picture, places).filter(cell => cell !== CommonStaticType.mapBlock_full)
  expect(covered.length / places.length).toBeLessThan(0.1)
})

test('a bot that strolls through town goes to another place than the one where it rests', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  new Guest(world).arrive()
  const townsfolk = world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  const distances: number[] = []
  for (let tick = 0; tick < 600; tick++) {
    const resting = townsfolk.filter(({ isWalking }) => !isWalking)
    clock.advance(TICK_MS)
    for (const { path } of resting) if (path.length > 0) distances.push(distance(path[0], path.at(-1)!))
  }
  expect(distances.length).toBeGreaterThan(20)
  expect(Math.min(...distances)).toBeGreaterThan(50)
})

test('bots stroll through town wherever a player stands', () => {
  const stopped = around(herbalist, 8, 260).filter(pos => {
    const clock = new Clock(NOON)
    const world = new World(clock)
    const visitor = world.addRole('客人', 301, '客人', 1)
    Object.assign(visitor, { mapId: maps.city.id, pos })
    new Guest(world, visitor).arrive()
    const listPlaces = () => {
      clock.advance(20_000)
      return world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id).map(bot => ({ ...bot.pos }))
    }
    return isDeepStrictEqual(listPlaces(), listPlaces())
  })
  expect(stopped).toEqual([])
})

test('bots finish the animation of an attack before they walk on', () => {
  const { unreplaceTime } = AnimaTypeTable.playerAttack
  const clock = new Clock(NOON)
  const world = new World(clock)
  const visitor = world.addRole('客人', 301, '客人', 1)
  visitor.mapId = maps.valley.id
  new Guest(world, visitor).arrive()
  const hunters = world.bots.filter(({ homeMapId }) => homeMapId === maps.valley.id)
  const pauses: number[] = []
  for (let tick = 0; tick < 3000; tick++) {
    const resting = hunters.filter(({ isWalking }) => !isWalking)
    clock.advance(TICK_MS)
    for (const { isWalking, role } of resting) {
      if (isWalking) pauses.push(clock.now - Math.max(...role.skillTimes.values()))
    }
  }
  expect(pauses.length).toBeGreaterThan(20)
  expect(Math.min(...pauses)).toBeGreaterThanOrEqual((unreplaceTime / 60) * 1000)
})

test('bots who attack the same monster stand apart from each other, and hide neither it nor the player', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  const guest = new Guest(world)
  const { hero } = guest.player
  const cave = new CopyInstance(world, { copyId: copies.CLUBBOSS_COPYID })
  const boss = new Monster(cave, findMonsterRow(monsters.bullKing.id)!, cavePlaces.throne)
  Object.assign(boss, { hp: 1e9, maxHp: 1e9, attack: 0 })
  cave.addMonster(boss)
  const fighters = world.bots.slice(0, 5)
  for (const each of [hero, ...fighters]) cave.admit(each)
  guest.arrive()
  hero.teleport(inFrontOf(boss.pos))
  for (let tick = 0; tick < 200; tick++) clock.advance(TICK_MS)
  const gaps = fighters.flatMap((one, i) => fighters.slice(i + 1).map(other => distance(one.pos, other.pos)))
  expect(boss.attackers).toHaveLength(fighters.length)
  expect(Math.min(...gaps)).toBeGreaterThan(80)
  const isInFrontOf = (bot: Hero, { pos }: Fighter) =>
    Math.abs(bot.pos.x - pos.x) < 75 && bot.pos.y >= pos.y && bot.pos.y < pos.y + 170
  expect(fighters.filter(bot => isInFrontOf(bot, boss) || isInFrontOf(bot, hero))).toEqual([])
})

function startDuelWithBot() {
  const clock = new Clock(NOON)
  const world = new World(clock)
  const guest = new Guest(world)
  const { hero } = guest.player
  const bot = world.bots[0]!
  const arena = new CopyInstance(world, { copyId: copies.WANGZHE_COPYID })
  for (const each of [hero, bot]) arena.admit(each)
  guest.arrive()
  return { clock, hero, bot }
}

test('a bot steps aside when its opponent comes to stand on the same spot', () => {
  const { clock, hero, bot } = startDuelWithBot()
  hero.teleport(bot.pos)
  clock.advance(3000)
  expect(distance(hero.pos, bot.pos)).toBeGreaterThan(50)
})

test('a bot attacks a player who keeps walking up to it', () => {
  const { clock, hero, bot } = startDuelWithBot()
  let attacks = 0
  for (let tick = 0; tick < 300; tick++) {
    const step = Math.min(1, 20 / distance(hero.pos, bot.pos))
    const { x, y } = hero.pos
    hero.teleport({ x: x + (bot.pos.x - x) * step, y: y + (bot.pos.y - y) * step })
    hero.hp = hero.maxHp
    clock.advance(TICK_MS)
    if (hero.hp < hero.maxHp) attacks++
  }
  expect(attacks).toBeGreaterThan(8)
})

test('most bots look different from each other', () => {
  const worn = [style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet]
  const looks = new World(new Clock(NOON)).bots.map(({ role: { self } }) =>
    [self.career, ...worn.map(type => self.styles[type])].join(),
  )
  expect(new Set(looks).size).toBeGreaterThan(looks.length * 0.8)
})

test('no bot wears two pieces of equipment in the same slot', () => {
  const { bots } = new World(new Clock(NOON))
  const overdressed = bots.filter(({ role }) => {
    const worn = role.inventory.listBag(CommonStaticType.bagType_equip)
    const slots = worn.map(({ templateId }) => findItemRow(templateId)!.categoryId)
    return new Set(slots).size < slots.length
  })
  expect(overdressed.map(({ role }) => role.self.nick)).toEqual([])
})
