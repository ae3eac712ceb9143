import { expect, test } from 'vitest'
import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { NOON } from '../../../tests/support/noon'
import { maps } from '../../content/ids'
import { ARRIVAL_ROOM, cityPlaces } from '../../content/places'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import { World } from '../World'
import { distance } from './space'
import { TICK_MS } from './ticks'

const { square, elder, smith, herbalist, envoy, beastMaster } = cityPlaces
const givers = [elder, smith, herbalist, envoy, beastMaster]
const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const LOOKS = 60

test('bots in town never rest in front of an NPC with tasks, at the arrival point or on a mount', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  new Guest(world)
  const townsfolk = world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  const inTheWay: string[] = []
  for (let look = 0; look < LOOKS; look++) {
    clock.advanceTo(clock.time + 10_000)
    for (const hero of townsfolk.filter(({ isWalking }) => !isWalking)) {
      const isNear = givers.some(giver => distance(giver, hero.pos) < 200)
      if (isNear || distance(square, hero.pos) < ARRIVAL_ROOM || hero.isRiding)
        inTheWay.push(hero.role.self.nick)
    }
  }
  expect(inTheWay).toEqual([])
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
    clock.advanceTo(clock.time + TICK_MS)
    for (const { isWalking, role } of resting) {
      if (isWalking) pauses.push(clock.now - Math.max(...role.skillTimes.values()))
    }
  }
  expect(pauses.length).toBeGreaterThan(20)
  expect(Math.min(...pauses)).toBeGreaterThanOrEqual((unreplaceTime / 60) * 1000)
})

test('most bots look different from each other', () => {
  const worn = [style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet]
  const looks = new World(new Clock(NOON)).bots.map(({ role: { self } }) =>
    [self.career, ...worn.map(type => self.styles[type])].join(),
  )
  expect(new Set(looks).size).toBeGreaterThan(looks.length * 0.8)
})
