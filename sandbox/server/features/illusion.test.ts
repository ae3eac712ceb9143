import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import {
  illusionBoxReply,
  illusionBoxRequest,
  illusionDrawReply,
  illusionDrawRequest,
  illusionMatchReply,
  illusionReply,
  MatchState,
} from '../../../src/features/events/eventMessages'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { items } from '../../content/ids'
import { mailsOf } from '../mails'

test('a player who dies while he waits for a match stays in the match queue', () => {
  const guest = join('甲')
  const { hero } = guest.player
  world.calendar.skipToEvent(TimedEvent.illusion)
  guest.ask(codes.TGHJ_MATCH)
  hero.hp = 0
  world.clock.advance(5000)
  expect(hero.assignedZone?.copyId).toBe(0)
  hero.hp = hero.maxHp
  world.clock.advance(5000)
  expect(hero.assignedZone?.copyId).toBe(copies.TGHJ_COPYID)
})

test('a player who leaves the palace of illusions right after going up is rewarded at the end', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.illusion)
  const hero = enter(guest, copies.TGHJ_COPYID)
  for (const phantom of [...hero.zone!.monsters.values()].slice(0, 4)) phantom.hurt(phantom.hp, hero)
  guest.ask(codes.TGHJ_NEXT_FLOOR)
  guest.arrive()
  guest.ask(codes.COPY_EXIT)
  guest.leave()
  end(TimedEvent.illusion)
  expect(mailsOf(guest.role)).toHaveLength(1)
})

test('the palace of illusions has five floors, and its golden box opens on the last one', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.illusion)
  guest.ask(codes.TGHJ_MATCH)
  expect(guest.hear(illusionMatchReply)).toEqual([{ result: MatchState.searching }])
  world.clock.advance(5000)
  expect(guest.hear(illusionMatchReply)).toEqual([{ result: MatchState.over }])
  const { hero } = guest.player
  const floors: number[] = []
  for (;;) {
    guest.arrive()
    floors.push(guest.hear(illusionReply).at(-1)!.floor)
    const [phantom] = hero.zone!.monsters.values()
    for (let i = 0; i < 10; i++) {
      phantom.hurt(phantom.hp, hero)
      phantom.respawn()
    }
    // The player is told only once that he can go up.
    if (guest.hear(codes.TGHJ_NEXT_FLOOR).length !== 1) break
    guest.post(illusionBoxRequest, { type: 2 })
    expect(guest.hear(illusionBoxReply)).toEqual([])
    guest.ask(codes.TGHJ_NEXT_FLOOR)
  }
  expect(floors).toEqual([1, 2, 3, 4, 5])
  guest.post(illusionBoxRequest, { type: 2 })
  const [{ items: rewards }] = guest.hear(illusionBoxReply)
  expect(rewards).toHaveLength(10)
  // The player has neither keys nor diamonds.
  const { inventory } = guest.role
  for (const key of [items.palaceKey, items.palaceGoldKey])
    inventory.removeByTemplate(key, inventory.count(key))
  guest.post(illusionDrawRequest, { type: 2 })
  expect(guest.hear(illusionDrawReply)).toEqual([{ type: 2, place: 0 }])
  // With a key he gets a reward, which the result lists again.
  inventory.add([[items.palaceGoldKey, 1]])
  guest.post(illusionDrawRequest, { type: 2 })
  const [{ place }] = guest.hear(illusionDrawReply)
  const { id, count } = rewards[place - 1]
  end(TimedEvent.illusion)
  guest.arrive()
  expect(guest.hear(copyResultReply)[0].result.gains).toContainEqual({ templateId: id, count })
})
