import { beforeEach, describe, expect, test } from 'vitest'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { buffStates, CAVE_COPY, collects, maps, monsters, skills } from '../../content/ids'
import { CELL } from '../../content/maps/grid'
import { around, cavePlaces } from '../../content/places'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { addMoney } from '../money'
import { findMonsterRow, rowsOf } from '../rows'
import { World } from '../World'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { measure } from './measure'
import { Place } from './Place'
import { Plant } from './Plant'
import { BEAT } from './pace'

const { COPY_ENTER, COPY_EXIT, MAP_ENTER, PLAYER_ATTACK, PLAYER_RELIVE } = ProtocolCodes
const MELEE = copies.LUANDOU2_COPYID
const LEVEL = 60

let clock: Clock
let world: World

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
})

/** Somebody who knows what is around him. */
function enter(nick: string, level = LEVEL) {
  const guest = new Guest(world, world.addRole(nick, 301, nick, 1, level))
  guest.arrive()
  return guest
}

function enterMelee() {
  const guest = enter('甲')
  const place = new Place(world, { copyId: MELEE })
  const { hero } = guest.player
  place.admit(hero)
  guest.arrive()
  return { guest, hero, place }
}

const codes = (guest: Guest) => guest.heard.map(({ code }) => code)

/** One blow after the other, for so many seconds. */
function strike(guest: Guest, target: Hero | Monster, seconds: number, seen = target.pos) {
  for (let i = 0; i < seconds; i++) {
    guest.ask(PLAYER_ATTACK, out => {
      out.writeNumber(target.id)
      out.writeByte(target.kind)
      out.writeInt(skills.slash.id)
      out.writeInt(Math.round(seen.x))
      out.writeInt(Math.round(seen.y))
      out.writeInt(0)
    })
    clock.advanceTo(clock.time + 1000)
  }
}

test('many share a place; who logs out is outside, and it ends with the last player', () => {
  const [one, other] = [enter('甲'), enter('乙')]
  const place = new Place(world, { copyId: MELEE, seconds: 600 })
  const told: number[][] = []
  place.admitted.follow(() => told.push(codes(one)))
  one.heard.length = 0
  for (const guest of [one, other]) {
    place.admit(guest.player.hero)
    guest.arrive()
  }
  const wayfarer = world.wayfarers[0]!
  place.admit(wayfarer)
  expect(told[0]).toEqual([COPY_ENTER])
  expect(codes(one).slice(0, 2)).toEqual([COPY_ENTER, MAP_ENTER])
  expect([world.zones.findPlace(MELEE), place.heroes.size]).toEqual([place, 3])

  other.leave()
  expect([other.role.mapId, place.heroes.size]).toEqual([maps.city.id, 2])
  one.heard.length = 0
  one.ask(COPY_EXIT)
  expect(codes(one)).toEqual([COPY_EXIT, MAP_ENTER])
  expect([world.zones.findPlace(MELEE), wayfarer.zone?.map.mapId]).toEqual([undefined, maps.city.id])
})

test('when its time is over everybody is led out, also who still reads its map', () => {
  const guest = enter('甲')
  new Place(world, { copyId: MELEE, seconds: 600 }).admit(guest.player.hero)
  clock.advanceTo(clock.time + 599_000)
  expect(guest.player.hero.ownZone?.copyId).toBe(MELEE)
  clock.advanceTo(clock.time + 1000)
  expect(guest.player.hero.ownZone?.map.mapId).toBe(maps.city.id)
})

describe('players fight each other', () => {
  test.each([
    ['where their copy allows it', MELEE, [], true],
    ['but not their own camp', MELEE, [1, 1], false],
    ['of another camp', MELEE, [1, 2], true],
    ['and nowhere else', copies.XUNBAO_COPYID, [], false],
  ])('%s', (_where, copyId, camps, isHurt) => {
    const guests = [enter('甲'), enter('乙')]
    const place = new Place(world, { copyId })
    guests.forEach((guest, i) => {
      const { hero } = guest.player
      place.admit(hero)
      guest.arrive()
      if (camps[i]) place.camps.set(hero, camps[i])
    })
    const [, victim] = guests
    strike(guests[0]!, victim!.player.hero, 3)
    expect(victim!.player.hero.hp < victim!.player.hero.maxHp).toBe(isHurt)
  })

  test.each([
    [200, true],
    [400, false],
  ])('also who has run on by %i since he was seen', (way, isHurt) => {
    const [one, other] = [enter('甲'), enter('乙')] as const
    const place = new Place(world, { copyId: MELEE })
    for (const guest of [one, other]) {
      place.admit(guest.player.hero)
      guest.arrive()
    }
    const { hero } = other.player
    const { x, y } = hero.pos
    const seen = { x: x + 100, y }
    hero.place({ x: seen.x + way, y })
    strike(one, hero, 3, seen)
    expect(hero.hp < hero.maxHp).toBe(isHurt)
  })

  test('a wayfarer who is as strong as a player fights him until one has fallen', () => {
    const { player } = enter('甲')
    const place = new Place(world, { copyId: MELEE })
    place.admit(player.hero)
    place.enter(player.hero)
    const wayfarer = world.wayfarers.at(-1)!
    wayfarer.matchWith(player.hero, 2)
    place.admit(wayfarer, { at: cavePlaces.throne })
    expect(wayfarer.maxHp).toBe(2 * player.hero.maxHp)
    const falls: string[] = []
    place.fell.follow(({ id }, by) => falls.push(`${id} by ${by.id}`))
    clock.advanceTo(clock.time + 120_000)
    expect(falls[0]).toBe(`${player.role.id} by ${wayfarer.id}`)
    place.close()
    expect(wayfarer.maxHp).toBe(wayfarer.role.self.properties.maxHP)
  })
})

test.each([
  ['has left', (guest: Guest) => guest.ask(COPY_EXIT)],
  ['has lost his line', (guest: Guest) => guest.leave()],
])('a wayfarer lets go of whom he fights when that one %s', (_how, go) => {
  const [guest, witness] = [enter('甲'), enter('乙')]
  const place = new Place(world, { copyId: MELEE })
  const wayfarer = world.wayfarers.at(-1)!
  const { hero } = guest.player
  place.admit(wayfarer, { at: cavePlaces.throne })
  place.admit(hero, { at: cavePlaces.throne })
  place.admit(witness.player.hero)
  guest.arrive()
  witness.arrive()
  clock.advanceTo(clock.time + 3000)
  expect(hero.hp).toBeLessThan(hero.maxHp)
  go(guest)
  // The same point of another map.
  hero.pos = { ...wayfarer.pos }
  const { hp } = hero
  clock.advanceTo(clock.time + 5000)
  expect(hero.hp).toBeGreaterThanOrEqual(hp)
})

test('wayfarers leave a monster that has come back to the players for two seconds', () => {
  const place = new Place(world, { copyId: copies.LIEMO_COPYID })
  const { player } = enter('甲')
  place.admit(player.hero)
  place.enter(player.hero)
  const wayfarer = world.wayfarers[0]!
  place.admit(wayfarer)
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghost = new Monster(place, row, wayfarer.pos)
  place.addMonster(ghost)
  ghost.hurt(ghost.hp, player.hero)
  ghost.comeBack()
  clock.advanceTo(clock.time + 1900)
  expect(ghost.hp).toBe(ghost.maxHp)
  clock.advanceTo(clock.time + 2000)
  expect(ghost.hp).toBeLessThan(ghost.maxHp)
})

test('who buys his life back has as long again to strike on before the monster is whole, also when it bleeds', () => {
  const { guest, hero, place } = enterMelee()
  addMoney(guest.role, 'diamonds', 10)
  const { x, y } = hero.pos
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghost = new Monster(place, row, { x: x + 300, y })
  place.addMonster(ghost)
  const isWholeAfter = (seconds: number) => {
    clock.advanceTo(clock.time + seconds * 1000)
    return ghost.hp === ghost.maxHp
  }
  const fall = () => {
    ghost.hurt(1, hero)
    ghost.suffer(buffStates.bleeding, 4, clock.now, hero)
    hero.hurt(hero.hp, ghost)
  }
  fall()
  expect([isWholeAfter(9), isWholeAfter(2)]).toEqual([false, true])
  guest.ask(PLAYER_RELIVE, out => out.writeByte(1))
  fall()
  expect(isWholeAfter(9)).toBe(false)
  guest.ask(PLAYER_RELIVE, out => out.writeByte(2))
  expect([hero.isDead, isWholeAfter(9), isWholeAfter(2)]).toEqual([false, false, true])
})

test('who pays nothing for his next life finds everybody whole whom he had wounded', () => {
  const { hero, place } = enterMelee()
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghosts = around(hero.pos, 40, 200).map(home => new Monster(place, row, home))
  for (const ghost of ghosts) {
    place.addMonster(ghost)
    ghost.hurt(1, hero)
  }
  hero.hurt(hero.hp, ghosts[0]!)
  clock.advanceTo(clock.time + 10_200)
  expect(ghosts.filter(({ hp, maxHp }) => hp < maxHp)).toHaveLength(0)
})

test('a monster in the corner of a rock comes out before it strikes: there nobody could strike back', () => {
  const { hero, place } = enterMelee()
  const row = findMonsterRow(monsters.caveGhost.id)!
  const corner = { ...hero.pos }
  while (place.ground.isOpen(corner)) corner.x -= CELL
  hero.place({ x: corner.x + CELL, y: corner.y })
  const ghost = new Monster(place, row, corner)
  place.addMonster(ghost)
  ghost.hurt(1, hero)
  while (hero.hp === hero.maxHp) clock.advanceTo(clock.time + BEAT)
  expect(place.ground.isOpen(ghost.pos)).toBe(true)
})

test.each([
  ['left his sight', 1100, 1],
  ['stepped aside', 400, 0],
  ['fallen', 100, 0],
])('who strikes at a monster that has %s, %i away, hears %i times that it is gone', (what, way, times) => {
  const { guest, hero, place } = enterMelee()
  const { x, y } = hero.pos
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghost = new Monster(place, row, { x: x + way, y })
  place.addMonster(ghost)
  if (what === 'fallen') ghost.hurt(ghost.hp, hero)
  guest.heard.length = 0
  strike(guest, ghost, 1, hero.pos)
  expect(codes(guest).filter(code => code === ProtocolCodes.MAP_MONSTER_REMOVE)).toHaveLength(times)
})

test.each([
  ['is still there', 1, () => {}],
  ['was slain', 0, (hero: Hero) => hero.hurt(hero.hp, hero)],
  ['has gone', 0, (hero: Hero) => hero.place({ x: hero.pos.x + 500, y: hero.pos.y })],
])('who %s at the end of his work has %i', (_what, taken, befall) => {
  const { guest, hero, place } = enterMelee()
  const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collects.banner)!
  const banner = new Plant(world.zones.nextId(), row, hero.pos)
  place.addPlant(banner)
  const finders: Hero[] = []
  place.plucked.follow(finder => finders.push(finder))
  guest.ask(ProtocolCodes.COLLECT_START, out => out.writeInt(banner.id))
  befall(hero)
  guest.ask(ProtocolCodes.PLAYER_COLLECT)
  expect(finders).toHaveLength(taken)
})

test.each([
  ['stands beside a tame monster has to fight it', 0, false, true],
  ['stands and reads is left alone', 6000, false, false],
  ['passes by in place of reading has to fight', 6000, true, true],
])('in a copy, who %s', (_what, peace, isPassing, isHurt) => {
  const place = new Place(world, { copyId: CAVE_COPY })
  const { hero } = enter('甲', 1).player
  place.admit(hero)
  place.enter(hero)
  const { x, y } = hero.pos
  const row = findMonsterRow(monsters.greyWolf.id)!
  const wolf = new Monster(place, row, { x: x + 150, y })
  wolf.peaceUntil = clock.now + peace
  place.addMonster(wolf)
  hero.path = [hero.pos, { x: x + 300, y }]
  hero.reached = isPassing ? 0 : 1
  clock.advanceTo(clock.time + 5000)
  expect(hero.hp < hero.maxHp).toBe(isHurt)
})

test('a foe is stronger against the strong, and against several', () => {
  const row = findMonsterRow(monsters.caveGhost.id)!
  const { hero } = enter('甲').player
  const plain = measure(row, [hero])
  Object.assign(hero.role.self.properties, { attack: 10 * hero.attack, maxHP: 10 * hero.maxHp })
  const strong = measure(row, [hero])
  expect(strong.hp).toBeGreaterThan(5 * plain.hp)
  expect(strong.attack / plain.attack).toBeCloseTo(10, 1)
  expect(measure(row, [hero, hero], 2).hp / strong.hp).toBeCloseTo(4, 1)
})

test('a copy that nobody leads into, and one from within another, is refused at once', () => {
  const guest = enter('甲')
  const ask = (copyId: number) => {
    guest.post(enterCopyRequest, { copyId, mission: 1 })
    return guest.hear(COPY_ENTER).map(payload => payload.readInt())
  }
  expect([ask(999), ask(CAVE_COPY)]).toEqual([[0], [CAVE_COPY]])
  guest.arrive()
  expect(ask(CAVE_COPY)).toEqual([0])
})
