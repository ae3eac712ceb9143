import { beforeEach, describe, expect, test } from 'vitest'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { buffStates, CAVE_COPY, collectPoints, maps, monsters, skills } from '../../content/ids'
import { CELL_SIZE } from '../../content/maps/grid'
import { around, cavePlaces } from '../../content/places'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { addMoney } from '../money'
import { findMonsterRow, rowsOf } from '../rows'
import { World } from '../World'
import { CopyInstance } from './CopyInstance'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { scaleMonster } from './monsterStats'
import { Plant } from './Plant'
import { distance } from './space'
import { TICK_MS } from './ticks'

const { COPY_ENTER, COPY_EXIT, MAP_ENTER, PLAYER_ATTACK, PLAYER_RELIVE } = ProtocolCodes
const MELEE = copies.LUANDOU2_COPYID
const LEVEL = 60

let clock: Clock
let world: World

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
})

/** A player who stands on a map. */
function enter(nick: string, level = LEVEL) {
  const guest = new Guest(world, world.addRole(nick, 301, nick, 1, level))
  guest.arrive()
  return guest
}

function enterMelee() {
  const guest = enter('甲')
  const instance = new CopyInstance(world, { copyId: MELEE })
  const { hero } = guest.player
  instance.admit(hero)
  guest.arrive()
  return { guest, hero, instance }
}

const codes = (guest: Guest) => guest.heard.map(({ code }) => code)

/** Attacks once a second. `seen` is where the attacker's client shows the target. */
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
    clock.advance(1000)
  }
}

test('several players share an instance, one who logs out is moved outside, and it closes with the last player', () => {
  const [one, other] = [enter('甲'), enter('乙')]
  const instance = new CopyInstance(world, { copyId: MELEE, seconds: 600 })
  const told: number[][] = []
  instance.admitted.listen(() => told.push(codes(one)))
  one.heard.length = 0
  for (const guest of [one, other]) {
    instance.admit(guest.player.hero)
    guest.arrive()
  }
  const bot = world.bots[0]!
  instance.admit(bot)
  expect(told[0]).toEqual([COPY_ENTER])
  expect(codes(one).slice(0, 2)).toEqual([COPY_ENTER, MAP_ENTER])
  expect([world.zones.findInstance(MELEE), instance.heroes.size]).toEqual([instance, 3])

  other.leave()
  expect([other.role.mapId, instance.heroes.size]).toEqual([maps.city.id, 2])
  one.heard.length = 0
  one.ask(COPY_EXIT)
  expect(codes(one)).toEqual([COPY_EXIT, MAP_ENTER])
  expect([world.zones.findInstance(MELEE), bot.zone?.map.mapId]).toEqual([undefined, maps.city.id])
})

test('when the time is over, all players are moved out of an instance, also one who is still loading its map', () => {
  const guest = enter('甲')
  new CopyInstance(world, { copyId: MELEE, seconds: 600 }).admit(guest.player.hero)
  clock.advance(599_000)
  expect(guest.player.hero.assignedZone?.copyId).toBe(MELEE)
  clock.advance(1000)
  expect(guest.player.hero.assignedZone?.map.mapId).toBe(maps.city.id)
})

test('players and bots who enter a copy together stand beside each other', () => {
  const players = [enter('甲'), enter('乙')].map(({ player }) => player.hero)
  const heroes = [...players, world.bots[0]!]
  const instance = new CopyInstance(world, { copyId: copies.SHOUHU_COPYID })
  for (const hero of heroes) instance.admit(hero)
  const [one, two, three] = heroes.map(({ pos }) => pos) as [Point, Point, Point]
  expect(Math.min(distance(one, two), distance(two, three), distance(one, three))).toBeGreaterThan(100)
})

describe('fights between players', () => {
  test.each([
    ['players can hurt each other in a copy that allows it', MELEE, [], true],
    ['players of the same camp cannot hurt each other', MELEE, [1, 1], false],
    ['players of different camps can hurt each other', MELEE, [1, 2], true],
    ['players cannot hurt each other in a copy that does not allow it', copies.XUNBAO_COPYID, [], false],
  ])('%s', (_where, copyId, camps, isHurt) => {
    const guests = [enter('甲'), enter('乙')]
    const instance = new CopyInstance(world, { copyId })
    guests.forEach((guest, i) => {
      const { hero } = guest.player
      instance.admit(hero)
      guest.arrive()
      if (camps[i]) instance.camps.set(hero, camps[i])
    })
    const [, victim] = guests
    strike(guests[0]!, victim!.player.hero, 3)
    expect(victim!.player.hero.hp < victim!.player.hero.maxHp).toBe(isHurt)
  })

  test.each([
    [200, true],
    [400, false],
  ])('a player who has moved by %i pixels since the attacker saw him can be hit: %s', (way, isHurt) => {
    const [one, other] = [enter('甲'), enter('乙')] as const
    const instance = new CopyInstance(world, { copyId: MELEE })
    for (const guest of [one, other]) {
      instance.admit(guest.player.hero)
      guest.arrive()
    }
    const { hero } = other.player
    const { x, y } = one.player.hero.pos
    const seen = { x: x + 100, y }
    hero.teleport({ x: seen.x + way, y })
    strike(one, hero, 3, seen)
    expect(hero.hp < hero.maxHp).toBe(isHurt)
  })

  test("a bot that matches a player's strength fights until one of them is dead", () => {
    const { player } = enter('甲')
    const instance = new CopyInstance(world, { copyId: MELEE })
    instance.admit(player.hero)
    instance.enter(player.hero)
    const bot = world.bots.at(-1)!
    bot.matchStrengthOf(player.hero, 2)
    instance.admit(bot, { at: cavePlaces.throne })
    expect(bot.maxHp).toBe(2 * player.hero.maxHp)
    const falls: string[] = []
    instance.died.listen(({ id }, by) => falls.push(`${id} by ${by.id}`))
    clock.advance(120_000)
    expect(falls[0]).toBe(`${player.role.id} by ${bot.id}`)
    instance.close()
    expect(bot.maxHp).toBe(bot.role.self.properties.maxHP)
  })
})

test.each([
  ['leaves the copy', (guest: Guest) => guest.ask(COPY_EXIT)],
  ['loses the connection', (guest: Guest) => guest.leave()],
])('a bot stops attacking a player who %s', (_how, go) => {
  const [guest, witness] = [enter('甲'), enter('乙')]
  const instance = new CopyInstance(world, { copyId: MELEE })
  const bot = world.bots.at(-1)!
  const { hero } = guest.player
  instance.admit(bot, { at: cavePlaces.throne })
  instance.admit(hero, { at: cavePlaces.throne })
  instance.admit(witness.player.hero)
  guest.arrive()
  witness.arrive()
  clock.advance(3000)
  expect(hero.hp).toBeLessThan(hero.maxHp)
  go(guest)
  // The same position on another map.
  hero.pos = { ...bot.pos }
  const { hp } = hero
  clock.advance(5000)
  expect(hero.hp).toBeGreaterThanOrEqual(hp)
})

test('bots do not attack a monster in the first two seconds after its respawn', () => {
  const instance = new CopyInstance(world, { copyId: copies.LIEMO_COPYID })
  const { player } = enter('甲')
  instance.admit(player.hero)
  instance.enter(player.hero)
  const bot = world.bots[0]!
  instance.admit(bot)
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghost = new Monster(instance, row, bot.pos)
  instance.addMonster(ghost)
  ghost.hurt(ghost.hp, player.hero)
  ghost.respawn()
  clock.advance(1900)
  expect(ghost.hp).toBe(ghost.maxHp)
  clock.advance(2000)
  expect(ghost.hp).toBeLessThan(ghost.maxHp)
})

test("a wounded monster does not heal until the grace period after the player's revival is over", () => {
  const { guest, hero, instance } = enterMelee()
  addMoney(guest.role, 'diamonds', 10)
  const { x, y } = hero.pos
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghost = new Monster(instance, row, { x: x + 300, y })
  instance.addMonster(ghost)
  const isWholeAfter = (seconds: number) => {
    clock.advance(seconds * 1000)
    return ghost.hp === ghost.maxHp
  }
  const fall = () => {
    ghost.hurt(1, hero)
    ghost.addBuff(buffStates.bleeding, 4, clock.now, hero)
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

test('all wounded monsters have healed when a dead player can revive without paying', () => {
  const { hero, instance } = enterMelee()
  const row = findMonsterRow(monsters.caveGhost.id)!
  const ghosts = around(hero.pos, 40, 200).map(home => new Monster(instance, row, home))
  for (const ghost of ghosts) {
    instance.addMonster(ghost)
    ghost.hurt(1, hero)
  }
  hero.hurt(hero.hp, ghosts[0]!)
  clock.advance(10_200)
  expect(ghosts.filter(({ hp, maxHp }) => hp < maxHp)).toHaveLength(0)
})

test('a monster on blocked ground comes out before it attacks', () => {
  const { hero, instance } = enterMelee()
  const row = findMonsterRow(monsters.caveGhost.id)!
  const corner = { ...hero.pos }
  while (instance.ground.isOpen(corner)) corner.x -= CELL_SIZE
  hero.teleport({ x: corner.x + CELL_SIZE, y: corner.y })
  const ghost = new Monster(instance, row, corner)
  instance.addMonster(ghost)
  ghost.hurt(1, hero)
  while (hero.hp === hero.maxHp) clock.advance(TICK_MS)
  expect(instance.ground.isOpen(ghost.pos)).toBe(true)
})

test.each([
  ['has left his sight', 'is', 1100, 1],
  ['has stepped aside', 'is not', 400, 0],
  ['has died', 'is not', 100, 0],
])(
  'a monster that %s %s removed from the client of a player who attacks it',
  (what, _isRemoved, way, times) => {
    const { guest, hero, instance } = enterMelee()
    const { x, y } = hero.pos
    const row = findMonsterRow(monsters.caveGhost.id)!
    const ghost = new Monster(instance, row, { x: x + way, y })
    instance.addMonster(ghost)
    if (what === 'has died') ghost.hurt(ghost.hp, hero)
    guest.heard.length = 0
    strike(guest, ghost, 1, hero.pos)
    expect(codes(guest).filter(code => code === ProtocolCodes.MAP_MONSTER_REMOVE)).toHaveLength(times)
  },
)

test.each([
  ['is still there', 1, () => {}],
  ['has died', 0, (hero: Hero) => hero.hurt(hero.hp, hero)],
  ['has walked away', 0, (hero: Hero) => hero.teleport({ x: hero.pos.x + 500, y: hero.pos.y })],
])('a player who %s when the gathering ends gets %i plants', (_what, taken, befall) => {
  const { guest, hero, instance } = enterMelee()
  const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === collectPoints.banner)!
  const banner = new Plant(world.zones.nextId(), row, hero.pos)
  instance.addPlant(banner)
  const finders: Hero[] = []
  instance.gathered.listen(finder => finders.push(finder))
  guest.ask(ProtocolCodes.COLLECT_START, out => out.writeInt(banner.id))
  befall(hero)
  guest.ask(ProtocolCodes.PLAYER_COLLECT)
  expect(finders).toHaveLength(taken)
})

test.each([
  ['attacks a player who stands beside it', 0, false, true],
  ['does not attack a standing player while it is peaceful', 6000, false, false],
  ['attacks a player who walks past while it is peaceful', 6000, true, true],
])('in a copy a monster of a low level %s', (_what, peace, isPassing, isHurt) => {
  const instance = new CopyInstance(world, { copyId: CAVE_COPY })
  const { hero } = enter('甲', 1).player
  instance.admit(hero)
  instance.enter(hero)
  const { x, y } = hero.pos
  const row = findMonsterRow(monsters.greyWolf.id)!
  const wolf = new Monster(instance, row, { x: x - 150, y })
  wolf.peacefulUntil = clock.now + peace
  instance.addMonster(wolf)
  hero.path = [hero.pos, { x: x - 300, y }]
  hero.pathIndex = isPassing ? 0 : 1
  clock.advance(5000)
  expect(hero.hp < hero.maxHp).toBe(isHurt)
})

test("a monster is scaled to the players' strength and number", () => {
  const row = findMonsterRow(monsters.caveGhost.id)!
  const { hero } = enter('甲').player
  const plain = scaleMonster(row, [hero])
  Object.assign(hero.role.self.properties, { attack: 10 * hero.attack, maxHP: 10 * hero.maxHp })
  const strong = scaleMonster(row, [hero])
  expect(strong.hp).toBeGreaterThan(5 * plain.hp)
  expect(strong.attack / plain.attack).toBeCloseTo(10, 1)
  expect(scaleMonster(row, [hero, hero], 2).hp / strong.hp).toBeCloseTo(4, 1)
})

test('a request for an unknown copy, or for a copy from within another one, is refused', () => {
  const guest = enter('甲')
  const ask = (copyId: number) => {
    guest.post(enterCopyRequest, { copyId, mission: 1 })
    return guest.hear(COPY_ENTER).map(payload => payload.readInt())
  }
  expect([ask(999), ask(CAVE_COPY)]).toEqual([[0], [CAVE_COPY]])
  guest.arrive()
  expect(ask(CAVE_COPY)).toEqual([0])
})
