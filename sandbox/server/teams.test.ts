import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TeamAnswer, TeamKind, teamMessages } from '../../src/features/copy/teamMessages'
import { NOON } from '../../tests/support/noon'
import { Clock } from './Clock'
import { enrol, found } from './features/clubs/membership'
import { befriend } from './friends'
import { Guest } from './Guest'
import { teamsOf } from './teams'
import { World } from './World'

const { guard } = TeamKind
const { invite, inviteResult, notice, answer, answerResult, hasQuit, members, kick, quit } =
  teamMessages[guard]

let world: World
let leader: Guest
let friend: Guest
let third: Guest

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[leader, friend, third] = [new Guest(world), new Guest(world), new Guest(world)]
  for (const { role } of [friend, third, ...world.wayfarers]) befriend(leader.role, role)
  leader.ask(ProtocolCodes.COPY_CREATETEAM)
})

const ask = (userId: number, from = leader) => {
  from.post(invite, { userId, group: 0 })
  return from.hear(inviteResult)[0]?.result
}
const reply = (guest: Guest, value: number) => guest.post(answer, { userId: leader.role.id, answer: value })
const join = (guest: Guest) => {
  ask(guest.role.id)
  reply(guest, TeamAnswer.accept)
}
/** Who stands where, as somebody was told last. */
const places = (guest: Guest) =>
  guest
    .hear(members)
    .at(-1)
    ?.members.map(({ slot, userId }) => [slot, userId])
const ids = () => [leader, friend, third].map(({ role }) => role.id)

test('three find together, keep their places, and end with their leader', () => {
  const [a, b, c] = ids()
  join(friend)
  join(third)
  expect(friend.hear(notice)).toEqual([{ userId: a, nick: leader.role.self.nick }])
  expect(friend.hear(answerResult)).toEqual([{ result: 0 }])
  for (const guest of [leader, friend, third]) {
    expect(places(guest)).toEqual([
      [1, a],
      [2, b],
      [3, c],
    ])
  }
  expect(ask(world.wayfarers[0]!.id)).toBe(16)

  friend.ask(quit)
  expect([third.hear(hasQuit), places(third)]).toEqual([
    [{ slot: 2 }],
    [
      [1, a],
      [3, c],
    ],
  ])
  leader.post(kick, { slot: 3 })
  expect([third.hear(kick), places(leader)]).toEqual([[{ slot: 3 }], [[1, a]]])
  join(friend)
  leader.leave()
  expect(friend.hear(hasQuit)).toEqual([{ slot: 2 }, { slot: 1 }])
  expect(teamsOf(world).find(friend.player.hero)).toBeUndefined()
})

test('a no and a long silence are told to the leader, and free who was asked', () => {
  expect([ask(friend.role.id), ask(friend.role.id)]).toEqual([0, 12])
  reply(friend, TeamAnswer.refuse)
  ask(friend.role.id)
  world.clock.advanceTo(world.clock.time + 15_000)
  expect(leader.hear(answerResult)).toEqual([{ result: 9 }, { result: 9 }])
  reply(friend, TeamAnswer.accept)
  expect([friend.hear(answerResult), ask(999)]).toEqual([[{ result: 15 }], 2])
})

test('the club is asked as a whole, and nobody else', () => {
  enrol(third.role, found(leader.role, '同盟'))
  leader.post(invite, { userId: 0, group: 1 })
  expect([third, friend].map(guest => guest.hear(notice).length)).toEqual([1, 0])
})

test('a wayfarer thinks for a while and comes, or does not', () => {
  const willing = world.wayfarers.find(({ isWilling }) => isWilling)!
  const hermit = world.wayfarers.find(({ isWilling }) => !isWilling)!
  expect([ask(willing.id), ask(hermit.id)]).toEqual([0, 0])
  world.clock.advanceTo(world.clock.time + 4000)
  expect(places(leader)).toEqual([
    [1, leader.role.id],
    [2, willing.id],
  ])
  expect(leader.hear(answerResult)).toEqual([{ result: 9 }])
})

test('who led his team into a copy has none any more, and nobody hears of the panels that close', () => {
  join(friend)
  const team = teamsOf(world).take(leader.player.hero)
  expect(team?.members.map(({ id }) => id)).toEqual(ids().slice(0, 2))
  leader.ask(quit)
  friend.ask(quit)
  expect([leader.hear(hasQuit), friend.hear(hasQuit)]).toEqual([[], []])
  expect(teamsOf(world).take(friend.player.hero)).toBeUndefined()
})
