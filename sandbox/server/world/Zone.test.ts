import { beforeEach, describe, expect, test, vi } from 'vitest'
import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { GateTemplateInfo } from '../../../src/data/templates/GateTemplateList'
import { NpcTemplateInfo } from '../../../src/data/templates/NpcTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { message } from '../../../src/net/message'
import { endPacket, readPackets, startPacket } from '../../../src/net/packets'
import { bool, i8, i16, i32, list, num64, record } from '../../../src/net/wire'
import {
  BuffStateRecord,
  CollectRecord,
  MonsterMoveRecord,
  MonsterRecord,
  PlayerMoveRecord,
  ScenePlayerRecord,
} from '../../../src/scene/messages/sceneRecords'
import { NOON } from '../../../tests/support/noon'
import { buffStates, collectPoints, equipId, items, maps, monsters, strikes } from '../../content/ids'
import { CELL_SIZE } from '../../content/maps/grid'
import { ARRIVAL_CLEARANCE, cityPlaces, valleyPlaces } from '../../content/places'
import { Clock } from '../Clock'
import { ARMOUR_CATEGORIES, replaceEquipment } from '../equipment'
import { befriend } from '../friends'
import { give } from '../goods'
import { gainExperience } from '../growth'
import { mailsOf } from '../mails'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { experienceOf, findSkillRow, rowsOf } from '../rows'
import { World } from '../World'
import { dropItem } from './drops'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { moveToZone } from './moveToZone'
import { distance, isInSight } from './space'

const hpMessage = message(ProtocolCodes.TARGET_UPDATE_BLOOD, {
  kind: i8,
  id: num64,
  showsNumber: bool,
  hp: num64,
  maxHp: num64,
})

/** The greatest distance from which most monsters attack, in pixels. */
const CLAW_RANGE = findSkillRow(strikes.claw)!.distance

let world: World
/** The messages that each player has received, the oldest first. */
const told = new Map<ActivePlayer, (readonly [code: number, payload: ByteArray])[]>()

beforeEach(() => {
  // All worlds share the ground of a map, so a replaced method would stay.
  vi.restoreAllMocks()
  told.clear()
  world = new World(new Clock(NOON))
})

function enter(nick: string, pos: Point = cityPlaces.square, mapId: number = maps.city.id) {
  const role = world.addRole(nick, 301, nick, 1)
  Object.assign(role, { mapId, pos })
  return comeBack(role)
}

function comeBack(role: Role) {
  const news: (readonly [number, ByteArray])[] = []
  const send = (frame: Uint8Array) => {
    expect(readPackets(frame, (code, payload) => news.push([code, payload]))).toBe(true)
  }
  const player = world.connect({ readyState: 1, OPEN: 1, send, close() {} })
  world.enter(player, role)
  ask(player as ActivePlayer, ProtocolCodes.MAP_ROUND_INFO)
  told.set(player as ActivePlayer, news)
  return player as ActivePlayer
}

function ask(player: ActivePlayer, code: number, fill?: (out: ByteArray) => void) {
  const message = startPacket(code)
  fill?.(message)
  world.receive(player, endPacket(message))
}

const hear = (player: ActivePlayer, code: number) =>
  told
    .get(player)!
    .filter(([known]) => known === code)
    .map(([, payload]) => payload)

/** Lists the ids of the characters that the player's client knows, his own first. */
function listKnownPlayers(player: ActivePlayer) {
  const known = new Set<number>()
  for (const [code, payload] of told.get(player)!) {
    payload.setPosition(0)
    if (code === ProtocolCodes.MAP_USER_ADD)
      for (const { userId } of list(i16, record(ScenePlayerRecord)).read(payload)) known.add(userId)
    if (code === ProtocolCodes.MAP_USER_REMOVE)
      for (const userId of list(i16, num64).read(payload)) known.delete(userId)
  }
  return [...known]
}

describe('bots in town', () => {
  /** The most characters that a client shows, with its own. */
  const MAX_SHOWN = 10
  const townsfolk = () => world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  const stopTownsfolk = () => {
    for (const bot of townsfolk()) vi.spyOn(bot, 'tick').mockImplementation(() => {})
  }

  test('leave room for the players around, however many there are', () => {
    const viewer = enter('甲')
    for (const nick of ['乙', '丙', '丁', '戊', '己', '庚']) {
      pass(60)
      const friend = enter(nick)
      pass(1)
      const known = listKnownPlayers(viewer)
      expect(known).toContain(friend.role.id)
      expect(known.length).toBeLessThanOrEqual(MAX_SHOWN)
    }
  })

  test('disappear from the edge of the screen first when further players come', () => {
    const viewer = enter('甲')
    pass(1)
    const [_self, ...seen] = listKnownPlayers(viewer)
    const bots = townsfolk().filter(({ id }) => seen.includes(id))
    stopTownsfolk()
    for (const nick of ['乙', '丙', '丁', '戊', '己']) enter(nick)
    pass(1)
    const known = listKnownPlayers(viewer)
    const distancesOf = (isSeen: boolean) =>
      bots.filter(({ id }) => known.includes(id) === isSeen).map(({ pos }) => distance(pos, viewer.hero.pos))
    expect(Math.min(...distancesOf(false))).toBeGreaterThan(Math.max(...distancesOf(true)))
  })

  test('take the places of those that have left', () => {
    const viewer = enter('甲')
    pass(1)
    const [_self, ...seen] = listKnownPlayers(viewer)
    const valley = world.zones.get(maps.valley.id)
    for (const bot of townsfolk()) if (seen.includes(bot.id)) moveToZone(bot, valley, valley.arrival)
    pass(1)
    const [_same, ...seenNow] = listKnownPlayers(viewer)
    expect(seenNow).toHaveLength(seen.length)
    expect(seenNow.filter(id => seen.includes(id))).toEqual([])
  })

  test('are seen before others if they are friends of the player', () => {
    const viewer = enter('甲')
    pass(1)
    const known = listKnownPlayers(viewer)
    const isHidden = ({ id, pos }: Hero) => !known.includes(id) && isInSight(pos, viewer.hero.pos)
    const friend = townsfolk().find(isHidden)!
    stopTownsfolk()
    befriend(viewer.role, friend.role)
    pass(1)
    expect(listKnownPlayers(viewer)).toContain(friend.id)
  })
})

test('a player who enters a crowded map receives everyone in sight, however long their paths are', () => {
  const zone = world.zones.get(maps.city.id)
  const way = Array(300).fill(cityPlaces.square)
  const crowd = Array.from({ length: 360 }, (_, i) => {
    const onlooker = { send() {} } as unknown as ActivePlayer
    const hero = new Hero(world.addRole('', 301, `侠客${i}`, 1), onlooker)
    hero.teleport(cityPlaces.square)
    hero.path = way
    zone.enter(hero)
    return hero
  })
  const newcomer = enter('新人')
  const people = hear(newcomer, ProtocolCodes.MAP_USER_ADD).flatMap(payload =>
    list(i16, record(ScenePlayerRecord)).read(payload),
  )
  expect(people[0]!.userId).toBe(newcomer.role.id)
  const met = new Set(people.map(({ userId }) => userId))
  expect(crowd.filter(({ id }) => !met.has(id))).toEqual([])
})

test.each([
  [300, 300],
  [8000, 0],
])('when a player sends a path with %i corners, the others receive %i of them', (corners, expected) => {
  const [player, friend] = [enter('青云'), enter('旁人')]
  ask(player, ProtocolCodes.PLAYER_MOVE, out => {
    out.writeNumber(player.role.id)
    out.writeShort(corners)
    for (let i = 0; i < 2 * corners; i++) out.writeShort(1000)
  })
  const ways = hear(friend, ProtocolCodes.PLAYER_MOVE).map(payload =>
    new PlayerMoveRecord().readFrom(payload),
  )
  expect(ways.flatMap(({ path }) => path)).toHaveLength(expected)
  expect(player.hero.path).toHaveLength(expected)
})

const [gateToValley] = rowsOf(GateTemplateInfo).filter(({ mapId }) => mapId === maps.city.id)
const askAll = (players: readonly ActivePlayer[], code: number, fill: (out: ByteArray) => void) => {
  for (const player of players) ask(player, code, fill)
  return players
}

test.each<[how: string, (nicks: readonly string[]) => readonly ActivePlayer[]]>([
  ['log in for the first time', nicks => nicks.map(nick => comeBack(world.addRole(nick, 301, nick, 1)))],
  [
    'pass a gate',
    nicks =>
      askAll(
        nicks.map(nick => enter(nick, gateToValley!.pos)),
        ProtocolCodes.MAP_ENTER,
        out => out.writeInt(gateToValley!.id),
      ),
  ],
  [
    'revive',
    nicks => {
      const players = nicks.map(nick => enter(nick, valleyPlaces.wolfDen, maps.valley.id))
      for (const { hero } of players) hero.hurt(hero.hp, hero)
      const safePlace = 1
      return askAll(players, ProtocolCodes.PLAYER_RELIVE, out => out.writeByte(safePlace))
    },
  ],
])('players who %s together stand beside each other', (_how, arrive) => {
  const places = arrive([...'甲乙丙丁戊己庚辛']).map(({ hero }) => hero.pos)
  const gaps = places.flatMap((one, i) => places.slice(i + 1).map(other => distance(one, other)))
  expect(Math.min(...gaps)).toBeGreaterThan(100)
})

test('a player who dies is told that his buffs have ended', () => {
  const player = enter('青云')
  const { hero } = player
  hero.addBuff(buffStates.dazed, 5, world.clock.now, hero)
  hero.hurt(hero.hp, hero)
  const states = hear(player, ProtocolCodes.BUFF_STATE_UPDATE).map(
    payload => new BuffStateRecord().readFrom(payload).states,
  )
  expect(states).toEqual([[buffStates.dazed], []])
})

test('a monster that is lured away is sent once to the clients that it approaches, and removed from those that it leaves', () => {
  const mapId = maps.valley.id
  const wolf = [...world.zones.get(mapId).monsters.values()].find(
    ({ row }) => row.id === monsters.greyWolf.id,
  )!
  const { x, y } = wolf.pos
  // The monster is lured one region on. The witness stands in the region behind that.
  const region = Math.floor(x / 500)
  const witness = enter('旁人', { x: 500 * (region + 2) + 250, y }, mapId)
  const neighbour = enter('邻人', { x: 500 * (region - 1) + 250, y }, mapId)
  const bait = enter('青云', { x: x + 50, y }, mapId)
  wolf.hurt(1, bait.hero)
  bait.hero.teleport({ x: 500 * (region + 1) + 150, y })
  world.clock.advance(20_000)
  const sightings = hear(witness, ProtocolCodes.MAP_MONSTER_UPDATE)
    .flatMap(payload => list(i32, record(MonsterRecord)).read(payload))
    .filter(({ id }) => id === wolf.id)
  expect([Math.floor(wolf.pos.x / 500), sightings.length]).toEqual([region + 1, 1])
  const removed = hear(neighbour, ProtocolCodes.MAP_MONSTER_REMOVE).map(payload => payload.readInt())
  expect(removed).toContain(wolf.id)
})

const pass = (seconds: number) => world.clock.advance(seconds * 1000)

/** Adds a player beside a monster that has set out for a walk. */
function meetWalkingMonster() {
  const valley = world.zones.get(maps.valley.id)
  const monster = [...valley.monsters.values()].find(({ row }) => !row.isBoss)!
  const player = enter('青云', monster.pos, maps.valley.id)
  while (!monster.isWalking) pass(1)
  const hearLastMove = () =>
    hear(player, ProtocolCodes.MAP_MONSTER_MOVE)
      .filter(payload => payload.readInt() === monster.id)
      .map(payload => new MonsterMoveRecord().readFrom(payload))
      .at(-1)!
  return { valley, monster, player, hearLastMove }
}

test('a monster that finds no path is still shown where it stands', () => {
  const { valley, monster, hearLastMove } = meetWalkingMonster()
  vi.spyOn(valley.ground, 'findPath').mockReturnValue([])
  pass(60)
  const { x, y } = monster.pos
  expect(hearLastMove().path).toEqual([{ x: Math.floor(x), y: Math.floor(y) }])
})

test('a monster that gives up a fight at its home is sent with a path that clients follow', () => {
  const { monster, player, hearLastMove } = meetWalkingMonster()
  const { hero } = player
  monster.pos = { ...monster.home }
  monster.hurt(1, hero)
  hero.hurt(hero.hp, hero)
  pass(0.1)
  const { from, path } = hearLastMove()
  expect(path).toEqual([monster.home])
  expect(from).not.toEqual(monster.home)
})

test('a monster attacks an enemy whom it reaches with less than a cell to walk', () => {
  const valley = world.zones.get(maps.valley.id)
  // Every third monster approaches in a straight line.
  const wolf = [...valley.monsters.values()].find(
    ({ id, row }) => row.id === monsters.greyWolf.id && id % 3 === 1,
  )!
  const cellCorner = (position: number) => position - (position % CELL_SIZE)
  const y = cellCorner(wolf.pos.y) + CELL_SIZE / 2
  wolf.pos = { x: cellCorner(wolf.pos.x) + CELL_SIZE - 1, y }
  const { hero } = enter('青云', { x: wolf.pos.x - CLAW_RANGE - 1, y }, maps.valley.id)
  wolf.hurt(1, hero)
  world.clock.advance(2000)
  expect(hero.isFighting).toBe(true)
})

test('a monster that comes closer is sent again, since a client in motion may have removed it', () => {
  const valley = world.zones.get(maps.valley.id)
  const wolf = [...valley.monsters.values()].find(({ row }) => !row.isBoss)!
  const { x, y } = wolf.pos
  const player = enter('青云', { x, y }, maps.valley.id)
  const updates = hear(player, ProtocolCodes.MAP_MONSTER_UPDATE)
  valley.monsterMoved(wolf, { x: x + 500, y })
  expect(hear(player, ProtocolCodes.MAP_MONSTER_UPDATE)).toHaveLength(updates.length + 1)
})

test('monsters and drops are removed from the client of a player who walks away from them', () => {
  const valley = world.zones.get(maps.valley.id)
  const wolf = [...valley.monsters.values()].find(({ row }) => !row.isBoss)!
  const { x, y } = wolf.pos
  dropItem(valley, [items.copper, 1], { x, y }, 0)
  const [dropId] = valley.drops.keys()
  const player = enter('青云', { x, y }, maps.valley.id)
  player.hero.teleport({ x: x + 1100, y })
  expect(hear(player, ProtocolCodes.MAP_MONSTER_REMOVE).map(payload => payload.readInt())).toContain(wolf.id)
  const [removedDrops] = hear(player, ProtocolCodes.DROPITEM_REMOVE)
  expect(list(i32, i32).read(removedDrops!)).toEqual([dropId])
})

test('a player who has reconnected gets the experience for a monster that he has wounded and his friend kills', () => {
  const wolf = [...world.zones.get(maps.valley.id).monsters.values()].find(({ row }) => !row.isBoss)!
  const former = enter('青云', wolf.pos, maps.valley.id)
  const friend = enter('旁人', wolf.pos, maps.valley.id)
  wolf.hurt(wolf.hp - 1, former.hero)
  world.disconnect(former)
  const player = comeBack(former.role)
  wolf.hurt(1, friend.hero)
  world.clock.advance(5000)
  const [experience] = hear(player, ProtocolCodes.EXP_UPDATE)
  expect(experience?.readNumber()).toBe(player.role.self.exp)
})

/** Slays a boss, and leaves the map after some time. */
function slayAndLeave(player: ActivePlayer, boss: Monster, delay: number) {
  boss.hurt(boss.hp, player.hero)
  world.clock.advance(delay)
  ask(player, ProtocolCodes.MAP_FLY, out => out.writeInt(maps.city.id))
  world.clock.advance(5000)
}

const findBoss = () => [...world.zones.get(maps.valley.id).monsters.values()].find(({ row }) => row.isBoss)!

test.each([
  ['before', 0],
  ['after', 2000],
])('a player who leaves the map just %s the loot of his boss appears gets it', (_when, delay) => {
  const boss = findBoss()
  const player = enter('青云', boss.pos, maps.valley.id)
  const { inventory } = player.role
  const boxes = inventory.count(items.woodenBox)
  slayAndLeave(player, boss, delay)
  expect(inventory.count(items.woodenBox)).toBe(boxes + 1)
  expect(boss.zone.drops.size).toBe(0)
})

test('if the bags of a player who leaves before his loot appears are full, it comes by mail', () => {
  const boss = findBoss()
  const player = enter('青云', boss.pos, maps.valley.id)
  gainExperience(player, experienceOf(LevelType.ronglianLevel))
  while (give(player, [[equipId(CategoryType.SHOES, 1), 1]]));
  slayAndLeave(player, boss, 0)
  const gifts = mailsOf(player.role).flatMap(mail => mail.gifts)
  expect(gifts).toContainEqual([items.woodenBox, 1])
})

test.each([
  ['finds no more equipment while half of his bag is full', LevelType.ronglianLevel - 1, 1, false],
  ['still finds better equipment than he wears', LevelType.ronglianLevel - 1, 0, true],
  ['finds equipment again once the furnace can melt it', LevelType.ronglianLevel, 1, true],
])('a player %s', (_title, level, wornTier, findsEquipment) => {
  const boss = findBoss()
  const player = enter('青云', boss.pos, maps.valley.id)
  gainExperience(player, experienceOf(level) - player.role.self.exp)
  const armour = wornTier > 0 ? ARMOUR_CATEGORIES.map(category => equipId(category, wornTier)) : []
  replaceEquipment(player.role, armour)
  for (let i = 0; i < 60; i++) give(player, [[equipId(CategoryType.SHOES, 1), 1]])
  const { inventory } = player.role
  const countPieces = () => inventory.listBag(CommonStaticType.bagType_bagEquip).length
  const before = countPieces()
  const boxes = inventory.count(items.woodenBox)
  slayAndLeave(player, boss, 0)
  expect(inventory.count(items.woodenBox)).toBe(boxes + 1)
  expect(countPieces() > before).toBe(findsEquipment)
})

test('players who gather the same plants do not compete, and see them grow again', () => {
  const crowd = Array.from({ length: 30 }, (_, i) => enter(`侠客${i}`, valleyPlaces.herbBank, maps.valley.id))
  const plants = [...world.zones.get(maps.valley.id).plants.values()]
  const herbs = plants.filter(({ row }) => row.id === collectPoints.herb)
  for (const { id, pos, row } of herbs) {
    for (const player of crowd) {
      player.hero.teleport(pos)
      ask(player, ProtocolCodes.COLLECT_START, out => out.writeInt(id))
    }
    world.clock.advance(row.collectTime)
    for (const player of crowd) ask(player, ProtocolCodes.PLAYER_COLLECT)
  }
  expect(crowd.map(({ role }) => role.inventory.count(items.pillEssence))).toEqual(
    crowd.map(() => herbs.length),
  )
  world.clock.advance(10_000)
  const states = hear(crowd[0]!, ProtocolCodes.COLLECT_UPDATE)
    .flatMap(payload => list(i16, record(CollectRecord)).read(payload))
    .flatMap(({ id, state }) => (id === herbs[0]!.id ? state : []))
  expect(states).toEqual([1, 0, 1])
})

test('others see that a potion heals a player, and a dead player cannot use one', () => {
  const [player, friend] = [enter('青云'), enter('旁人')]
  const { hero, role } = player
  const potion = role.inventory.listAll().find(({ templateId }) => templateId === items.healingPotion)!
  const drink = () =>
    ask(player, ProtocolCodes.ITEM_USE, out => {
      out.writeNumber(potion.id)
      out.writeByte(0)
      out.writeInt(1)
    })
  hero.hp = 1
  drink()
  expect(hero.hp).toBe(hero.maxHp)
  expect(hear(friend, ProtocolCodes.TARGET_UPDATE_BLOOD)).toHaveLength(1)
  const { count } = potion
  hero.hurt(hero.hp, hero)
  drink()
  expect([hero.isDead, potion.count]).toEqual([true, count])
})

test('others see the higher maximum HP of a player whose level has risen', () => {
  const [player, friend] = [enter('青云'), enter('旁人')]
  gainExperience(player, 50_000)
  const [news] = hear(friend, ProtocolCodes.TARGET_UPDATE_BLOOD).map(payload => hpMessage.read(payload))
  const { hp, maxHp } = player.hero
  expect(news).toMatchObject({ id: player.role.id, hp, maxHp })
})

test.each(['city', 'valley'] as const)(
  'nothing stands near the point where players arrive in the %s',
  name => {
    const { id } = maps[name]
    const { arrival, heroes, monsters, plants } = world.zones.get(id)
    const isHere = ({ mapId }: { mapId: number }) => mapId === id
    const inhabitants = [
      ...rowsOf(NpcTemplateInfo)
        .filter(isHere)
        .map(({ sceneX, sceneY }) => ({ x: sceneX, y: sceneY })),
      ...rowsOf(GateTemplateInfo)
        .filter(isHere)
        .map(({ pos }) => pos),
      ...[...heroes, ...monsters.values(), ...plants.values()].map(({ pos }) => pos),
    ]
    expect(inhabitants.length).toBeGreaterThan(20)
    expect(Math.min(...inhabitants.map(place => distance(place, arrival)))).toBeGreaterThanOrEqual(
      ARRIVAL_CLEARANCE,
    )
  },
)
