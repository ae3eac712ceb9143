import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import {
  warGodsAwardRequest,
  warGodsEnterRequest,
  warGodsLayerReply,
  warGodsTrialReply,
} from '../../../src/features/events/eventMessages'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { lastRun, saveRun } from '../eventRuns'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { countMoney } from '../money'
import { rowsOf } from '../rows'
import type { Zone } from '../world/Zone'

const rise = (guest: Guest) => {
  guest.post(warGodsEnterRequest, { awardId: 0, layer: 4 })
  guest.arrive()
  return guest.player.hero.zone!
}

/** Opens all three boxes of the trial. */
const passTrial = (guest: Guest) => {
  const hero = enter(guest, copies.WUSHEN_COPYID)
  const trial = hero.zone!
  const [guard] = trial.monsters.values()
  for (let orders = 0; orders < 12; orders++) {
    expect(rise(guest)).toBe(trial)
    guard.respawn()
    guard.hurt(guard.hp, hero)
  }
  const boxes = rowsOf(RankAwardTemplateInfo).filter(({ type }) => type === RankAwardType.warGodsTrial)
  // The boxes of other immortal ranks are refused.
  for (const { id } of boxes) guest.post(warGodsAwardRequest, { awardId: id, layer: 4 })
  expect(guest.hear(warGodsTrialReply).at(-1)?.awardIds).toHaveLength(3)
}

test('three opened boxes unlock the upper layers of the war of gods, where leaving costs all swords', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  const { hero } = guest.player

  // Until now nobody was in the layers above the trial.
  world.clock.advance(130_000)
  const heaven = rise(guest)
  expect([heaven.map.mapId, heaven.plants.size]).toEqual([9105, 4])
  const { size } = heaven.plants
  const [sword] = heaven.plants.values()
  heaven.gathered.emit(hero, sword)
  expect([guest.hear(warGodsLayerReply).at(-1)?.self.score, heaven.plants.size]).toEqual([1, size - 1])
  guest.ask(codes.COPY_EXIT)
  expect(heaven.plants.size).toBe(size)
  guest.arrive()
  enter(guest, copies.WUSHEN_COPYID)
  expect(guest.hear(warGodsTrialReply).at(-1)?.selfHurt).toBe(12)
})

test('a player who leaves a layer of the war of gods early is not celebrated as its winner', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  const heaven = rise(guest)
  for (const sword of [...heaven.plants.values()].slice(0, 3)) heaven.gathered.emit(guest.player.hero, sword)
  expect(guest.hear(warGodsLayerReply).at(-1)?.self.rank).toBe(1)
  guest.ask(codes.COPY_EXIT)
  guest.arrive()
  expect(guest.hear(copyResultReply)[0]?.result).toMatchObject({ stage: 4, value: 6 })
})

test('a player who was wounded in the trial enters the layers of the war of gods with full HP', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  const { hero } = guest.player
  hero.hp = 1
  expect(rise(guest).map.mapId).toBe(9105)
  expect(hero.hp).toBe(hero.maxHp)
})

test('in the war of gods, opened boxes stay opened when the player’s immortal rank rises', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  rise(guest)
  guest.leave()
  const stage = Math.max(1, guest.role.self.xianwei) + 1
  guest.role.self.xianwei = stage
  const back = new Guest(world, guest.role)
  back.arrive()
  enter(back, copies.WUSHEN_COPYID)
  back.post(warGodsEnterRequest, { awardId: 0, layer: 1 })
  back.arrive()
  const copper = countMoney(guest.role, 'copper')
  const boxes = rowsOf(RankAwardTemplateInfo).filter(
    row => row.type === RankAwardType.warGodsTrial && row.stage === stage,
  )
  for (const { id } of boxes) back.post(warGodsAwardRequest, { awardId: id, layer: 4 })
  expect(back.hear(warGodsTrialReply).at(-1)?.awardIds).toEqual(boxes.map(({ id }) => id))
  expect(countMoney(guest.role, 'copper')).toBe(copper)
})

test('a lost connection in the war of gods costs neither the swords nor the first rank', () => {
  const [guest, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.warGods)
  for (const each of [guest, other]) passTrial(each)
  const heaven = rise(guest)
  expect(rise(other)).toBe(heaven)
  for (const sword of [...heaven.plants.values()].slice(0, 3)) heaven.gathered.emit(guest.player.hero, sword)
  const { size } = heaven.plants
  other.hear(warGodsLayerReply)
  guest.leave()
  const { players } = other.hear(warGodsLayerReply).at(-1)!
  expect(players.find(({ userId }) => userId === guest.role.id)?.online).toBe(0)
  expect(heaven.plants.size).toBe(size)

  const back = new Guest(world, guest.role)
  back.arrive()
  expect(enter(back, copies.WUSHEN_COPYID).zone).toBe(heaven)
  expect(back.hear(warGodsLayerReply).at(-1)?.self).toMatchObject({ rank: 1, score: 3 })
  back.leave()
  end(TimedEvent.warGods)
  expect(mailsOf(guest.role).some(({ text }) => text.includes('第1名'))).toBe(true)
  expect(lastRun(world, copies.WUSHEN_COPYID)[0]).toMatchObject({ role: guest.role, layer: 4 })
})

test('the ranking of the war of gods lists the players of all three layers, but nobody from the trial', () => {
  const guest = join('甲')
  saveRun(world, copies.WUSHEN_COPYID, [{ role: guest.role, rank: 1, score: 9, layer: 4 }])
  world.calendar.skipToEvent(TimedEvent.warGods)
  const hero = enter(guest, copies.WUSHEN_COPYID)
  const [guard] = hero.zone!.monsters.values()
  for (let orders = 0; orders < 12; orders++) {
    guard.hurt(guard.hp, hero)
    guard.respawn()
  }
  end(TimedEvent.warGods)
  expect(world.zones.instances.size, 'nobody fights on').toBe(0)
  const run = lastRun(world, copies.WUSHEN_COPYID)
  expect([...new Set(run.map(({ layer }) => layer))]).toEqual([4, 3, 2])
  expect(run.map(({ role }) => role)).not.toContain(guest.role)
  // The client celebrates the first three ranks. The best player of the trial must not get one of them.
  guest.arrive()
  expect(guest.hear(copyResultReply)[0]?.result).toMatchObject({ stage: 1, value: 19 })
})

test('each player is alone in his trial of the war of gods, also when he comes back', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.warGods)
  const [trial, otherTrial] = [one, other].map(guest => enter(guest, copies.WUSHEN_COPYID).zone!) as [
    Zone,
    Zone,
  ]
  expect([trial.heroes.size, otherTrial.heroes.size]).toEqual([1, 1])
  other.leave()
  const back = new Guest(world, other.role)
  back.arrive()
  expect(enter(back, copies.WUSHEN_COPYID).zone).toBe(otherTrial)
})

test('the bots in a higher layer of the war of gods are stronger than those below', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  enter(guest, copies.WUSHEN_COPYID)
  end(TimedEvent.warGods)
  const strengthsOf = (layer: number) =>
    lastRun(world, copies.WUSHEN_COPYID)
      .filter(result => result.layer === layer)
      .map(({ role }) => role.self.combat)
  const [men, earth, heaven] = [2, 3, 4].map(strengthsOf) as [number[], number[], number[]]
  expect(Math.min(...heaven)).toBeGreaterThan(Math.max(...earth))
  expect(Math.min(...earth)).toBeGreaterThan(Math.max(...men))
})
