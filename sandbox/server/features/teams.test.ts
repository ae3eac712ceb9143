import { beforeEach, describe, expect, test } from 'vitest'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { copyEntriesReply, startMatchRequest } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import {
  createBountyTeamRequest,
  enterBountyRequest,
  TeamAnswer,
  TeamKind,
  teamMessages,
} from '../../../src/features/copy/teamMessages'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { gates, maps } from '../../content/ids'
import { Clock } from '../Clock'
import { befriend } from '../friends'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { World } from '../World'
import { enrol, foundClub } from './clubs/membership'
import { copyBookOf } from './copies/CopyBook'

const { guard, bounty } = TeamKind
const { SHOUHU_COPYID: FAIRY } = copies
const IN_COPY = 14
const { invite, inviteResult, notice, answer, answerResult, hasQuit, members, kick, quit } =
  teamMessages[guard]

let world: World
let leader: Guest
let friend: Guest
let third: Guest

/** Adds another player, who stands in the city. */
function addGuest(nick: string, level = 60) {
  const guest = new Guest(world, world.addRole(nick, 301, nick, 1, level))
  guest.arrive()
  return guest
}

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[leader, friend, third] = [addGuest('甲'), addGuest('乙'), addGuest('丙')]
  for (const { role } of [friend, third, ...world.bots]) befriend(leader.role, role)
  leader.ask(ProtocolCodes.COPY_CREATETEAM)
})

const pass = (seconds: number) => world.clock.advance(seconds * 1000)
const arrive = (...guests: Guest[]) => {
  for (const guest of guests) guest.arrive()
}
const ask = (userId: number, from = leader) => {
  from.post(invite, { userId, group: 0 })
  return from.hear(inviteResult)[0]?.result
}
const reply = (guest: Guest, value: number, { role } = leader) =>
  guest.post(answer, { userId: role.id, answer: value })
const join = (guest: Guest) => {
  ask(guest.role.id)
  reply(guest, TeamAnswer.accept)
}
/** The slots of the team and who has them, as this player was told last. */
const slotsOf = (guest: Guest) =>
  guest
    .hear(members)
    .at(-1)
    ?.members.map(({ slot, userId }) => [slot, userId])
const ids = () => [leader, friend, third].map(({ role }) => role.id)
const copyOf = ({ player }: Guest) => player.hero.assignedZone?.copyId
const kill = ({ player: { hero } }: Guest) => {
  hero.hp = 0
}

test('the members of a team keep their slots, and the team ends with its leader', () => {
  const [a, b, c] = ids()
  join(friend)
  join(third)
  expect(friend.hear(notice)).toEqual([{ userId: a, nick: '甲' }])
  expect(friend.hear(answerResult)).toEqual([{ result: 0 }])
  for (const guest of [leader, friend, third]) {
    expect(slotsOf(guest)).toEqual([
      [1, a],
      [2, b],
      [3, c],
    ])
  }
  expect(ask(world.bots[0].id)).toBe(16)

  friend.ask(quit)
  expect([third.hear(hasQuit), slotsOf(third)]).toEqual([
    [{ slot: 2 }],
    [
      [1, a],
      [3, c],
    ],
  ])
  leader.post(kick, { slot: 3 })
  expect([third.hear(kick), slotsOf(leader)]).toEqual([[{ slot: 3 }], [[1, a]]])
  join(friend)
  leader.leave()
  expect(friend.hear(hasQuit)).toEqual([{ slot: 1 }])
  friend.ask(teamMessages[guard].askMembers)
  expect(friend.hear(members).at(-1)?.members).toHaveLength(2)
})

test('a refused or unanswered invitation is reported to the leader, and frees the player', () => {
  expect([ask(friend.role.id), ask(friend.role.id)]).toEqual([0, 12])
  reply(friend, TeamAnswer.refuse)
  ask(friend.role.id)
  pass(15)
  expect(leader.hear(answerResult)).toEqual([{ result: 9 }, { result: 9 }])
  reply(friend, TeamAnswer.accept)
  expect([friend.hear(answerResult), ask(999)]).toEqual([[{ result: 15 }], 2])
})

test('two friends who have both opened a team and invite each other come together', () => {
  friend.ask(ProtocolCodes.COPY_CREATETEAM)
  expect(ask(friend.role.id)).toBe(0)
  expect(ask(leader.role.id, friend)).toBeUndefined()
  expect(leader.hear(notice)).toEqual([])
  friend.ask(quit)
  reply(friend, TeamAnswer.accept)
  expect(slotsOf(leader)).toEqual([
    [1, leader.role.id],
    [2, friend.role.id],
  ])
  third.ask(ProtocolCodes.COPY_CREATETEAM)
  befriend(third.role, friend.role)
  expect(ask(friend.role.id, third)).toBe(12)
})

test('an invitation to the whole club only reaches its members, and fails if none can come', () => {
  const CLUB = 1
  const askClub = () => {
    leader.post(invite, { userId: 0, group: CLUB })
    return leader.hear(inviteResult)
  }
  expect(askClub()).toEqual([])
  enrol(third.role, foundClub(leader.role, '同盟'))
  expect([askClub(), askClub()]).toEqual([[{ result: 0 }], []])
  expect([third, friend].map(guest => guest.hear(notice).length)).toEqual([1, 0])
})

test('an invited bot accepts or refuses after a while', () => {
  const strong = world.bots.filter(({ level }) => level >= 50)
  const willing = strong.find(({ acceptsInvitations }) => acceptsInvitations)!
  const hermit = strong.find(({ acceptsInvitations }) => !acceptsInvitations)!
  expect([ask(willing.id), ask(hermit.id)]).toEqual([0, 0])
  pass(4)
  expect(slotsOf(leader)).toEqual([
    [1, leader.role.id],
    [2, willing.id],
  ])
  expect(leader.hear(answerResult)).toEqual([{ result: 9 }])
})

test('players who accept an invitation replace the bots of a full team', () => {
  const FRIENDS = 2
  const FULL = 19
  const late = addGuest('丁')
  befriend(leader.role, late.role)
  leader.post(invite, { userId: 0, group: FRIENDS })
  pass(6)
  expect(slotsOf(leader)).toHaveLength(3)
  for (const guest of [friend, third, late]) reply(guest, TeamAnswer.accept)
  expect(new Set(slotsOf(leader)?.map(([, userId]) => userId))).toEqual(new Set(ids()))
  expect(late.hear(answerResult)).toEqual([{ result: FULL }])
})

test('a player can still be invited when bots have filled the team', () => {
  const bots = world.bots.filter(({ level, acceptsInvitations }) => level >= 50 && acceptsInvitations)
  for (const bot of bots.slice(0, 2)) ask(bot.id)
  pass(4)
  expect([ask(bots[2].id), ask(friend.role.id)]).toEqual([16, 0])
  reply(friend, TeamAnswer.accept)
  expect(slotsOf(leader)?.map(([, userId]) => userId)).toContain(friend.role.id)
})

describe('a player who may not enter the copy', () => {
  const toFairy = (guest: Guest) => guest.ask(ProtocolCodes.COPY_TEAMENTER)

  test('is not invited', () => {
    const child = addGuest('丁', 1)
    befriend(leader.role, child.role)
    kill(friend)
    expect([child, friend].map(({ role }) => ask(role.id))).toEqual([undefined, undefined])
    expect([child, friend].map(guest => guest.hear(notice))).toEqual([[], []])
    expect(leader.hear(ProtocolCodes.SYS_MESS)).toHaveLength(2)
  })

  test('can no longer accept an invitation', () => {
    ask(friend.role.id)
    kill(friend)
    reply(friend, TeamAnswer.accept)
    expect([friend.hear(answerResult), slotsOf(leader)]).toEqual([[], [[1, leader.role.id]]])
    expect(friend.hear(ProtocolCodes.SYS_MESS)).toHaveLength(1)
  })

  test('stays behind without a team when the others enter', () => {
    join(friend)
    join(third)
    kill(friend)
    toFairy(leader)
    expect([leader, friend, third].map(copyOf)).toEqual([FAIRY, 0, FAIRY])
    expect([friend.hear(hasQuit), third.hear(hasQuit)]).toEqual([[{ slot: 1 }], []])
    friend.hear(members)
    friend.ask(teamMessages[guard].askMembers)
    expect(friend.hear(members)).toEqual([])
  })

  test('keeps his team if he leads it', () => {
    join(friend)
    kill(leader)
    toFairy(leader)
    expect([copyOf(leader), friend.hear(hasQuit)]).toEqual([0, []])
    leader.player.hero.hp = leader.player.hero.maxHp
    toFairy(leader)
    expect([leader, friend].map(copyOf)).toEqual([FAIRY, FAIRY])
  })

  test('is not taken along to a bounty', () => {
    world.calendar.skipToEvent(TimedEvent.bounties)
    const child = addGuest('丁', 1)
    befriend(leader.role, child.role)
    const messages = teamMessages[bounty]
    leader.post(createBountyTeamRequest, { position: 1 })
    for (const guest of [child, friend, third]) {
      leader.post(messages.invite, { userId: guest.role.id, group: 0 })
      guest.post(messages.answer, { userId: leader.role.id, answer: TeamAnswer.accept })
    }
    kill(third)
    leader.post(enterBountyRequest, { position: 1, isTeam: 1 })
    expect([leader, child, friend, third].map(copyOf)).toEqual([copies.TGXS_COPYID, 0, copies.TGXS_COPYID, 0])
  })
})

describe('a player who waits for others', () => {
  const search = (guest: Guest) => guest.post(startMatchRequest, { copyId: FAIRY })

  test('leaves the match queue when he joins a team', () => {
    search(friend)
    join(friend)
    pass(30)
    expect([copyOf(friend), friend.hear(copyEntriesReply)]).toEqual([0, []])
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    expect([leader, friend].map(copyOf)).toEqual([FAIRY, FAIRY])
  })

  test('leaves his team when he joins the match queue', () => {
    join(friend)
    search(friend)
    expect(slotsOf(leader)).toEqual([[1, leader.role.id]])
  })

  test('is only in one team after he has accepted an invitation and created his own', () => {
    ask(friend.role.id)
    friend.ask(ProtocolCodes.COPY_CREATETEAM)
    reply(friend, TeamAnswer.accept)
    expect(slotsOf(friend)).toEqual([
      [1, leader.role.id],
      [2, friend.role.id],
    ])
    friend.ask(quit)
    expect(slotsOf(leader)).toEqual([[1, leader.role.id]])
    friend.ask(teamMessages[guard].askMembers)
    expect(friend.hear(members)).toEqual([])
  })

  test('leaves the match queue when he changes the map, also if he comes back', () => {
    for (const mapId of [maps.valley.id, maps.city.id]) {
      search(friend)
      friend.ask(ProtocolCodes.MAP_FLY, out => out.writeInt(mapId))
      arrive(friend)
      pass(30)
      expect([mapId, copyOf(friend)]).toEqual([mapId, 0])
    }
  })

  test('stays in the match queue while he is dead', () => {
    search(friend)
    kill(friend)
    pass(12)
    expect(copyOf(friend)).toBe(0)
    friend.player.hero.hp = friend.player.hero.maxHp
    pass(12)
    expect(copyOf(friend)).toBe(FAIRY)
  })

  test('is matched at once if three are in the queue', () => {
    for (const guest of [leader, friend, third]) search(guest)
    expect(new Set([leader, friend, third].map(({ player }) => player.hero.assignedZone)).size).toBe(1)
    expect(copyOf(leader)).toBe(FAIRY)
  })
})

interface Goal {
  copyId: number
  create(guest: Guest): void
  go(guest: Guest): void
  waves: number
  /**
   * Entries used by the leader, the player who loses his connection, and the third one: in the first run, and in all
   * runs.
   */
  spent: [first: number[], all: number[]]
}

/** What differs between the kinds of teams. */
const goals: Readonly<Record<TeamKind, Goal>> = {
  [guard]: {
    copyId: FAIRY,
    create: guest => guest.ask(ProtocolCodes.COPY_CREATETEAM),
    go: guest => guest.ask(ProtocolCodes.COPY_TEAMENTER),
    waves: 10,
    spent: [
      [1, 1, 1],
      [2, 2, 2],
    ],
  },
  [bounty]: {
    copyId: copies.TGXS_COPYID,
    create: guest => guest.post(createBountyTeamRequest, { position: 1 }),
    go: guest => guest.post(enterBountyRequest, { position: 1, isTeam: 1 }),
    waves: 2,
    // A player's own bounty costs no entry, nor does help without a victory.
    spent: [
      [0, 0, 1],
      [0, 0, 1],
    ],
  },
}

test.each(Object.entries(TeamKind))(
  'in a team for the copy "%s", a lost connection costs no entry and each victory pays once',
  (_name, kind) => {
    const { copyId, create, go, waves, spent } = goals[kind]
    world.calendar.skipToEvent(TimedEvent.bounties)
    const stranger = addGuest('丁')
    for (const { role } of [friend, third]) befriend(stranger.role, role)
    const messages = teamMessages[kind]
    const call = (from: Guest, guest: Guest) => {
      from.post(messages.invite, { userId: guest.role.id, group: 0 })
      guest.post(messages.answer, { userId: from.role.id, answer: TeamAnswer.accept })
      return from.hear(messages.inviteResult)[0]?.result
    }
    const enter = () => {
      create(leader)
      for (const guest of [friend, third]) call(leader, guest)
      go(leader)
      arrive(leader, friend, third)
      return [leader, friend, third].map(copyOf)
    }
    const fell = (waves: number) => {
      const { hero } = leader.player
      for (let wave = 0; wave < waves; wave++) {
        for (const monster of [...hero.zone!.monsters.values()]) {
          if (!monster.isDead && monster.row.canBeAttack) monster.hurt(monster.hp, hero)
        }
        if (copyId === FAIRY) pass(5)
      }
    }
    const comeBack = (guest: Guest) => {
      guest.leave()
      const again = new Guest(world, guest.role)
      arrive(again)
      return again
    }
    /** Leaves the copy. Returns whether the result shows an award, and checks that the player has it once. */
    const leave = (guest: Guest) => {
      guest.ask(ProtocolCodes.COPY_EXIT)
      arrive(guest)
      const gains = guest.hear(copyResultReply).flatMap(({ result }) => result.gains)
      const things = gains.filter(({ templateId }) => guest.role.inventory.count(templateId) > 0)
      for (const { templateId, count } of things) expect(guest.role.inventory.count(templateId)).toBe(count)
      return things.length > 0
    }
    const countSpent = () =>
      [leader, friend, third].map(({ role }) => copyBookOf(role).get(copyId).currentEnterCount)

    expect(enter()).toEqual([copyId, copyId, copyId])
    create(stranger)
    expect(call(stranger, third)).toBe(IN_COPY)
    fell(1)
    friend = comeBack(friend)
    expect(countSpent()[1]).toBe(0)
    expect(call(stranger, friend)).toBe(0)
    // The match queue leads the friend back to his team, which still fights.
    friend.post(startMatchRequest, { copyId })
    arrive(friend)
    expect(copyOf(friend)).toBe(copyId === FAIRY ? FAIRY : 0)
    fell(waves - 1)
    // After the victory there is nothing left to come back to.
    third = comeBack(third)
    third.post(startMatchRequest, { copyId })
    expect([copyOf(third), countSpent()]).toEqual([0, spent[0]])
    expect([leader, friend].map(leave)).toEqual([true, copyId === FAIRY])

    for (const _ of [2, 3]) {
      enter()
      for (const guest of [leader, friend, third]) guest.ask(ProtocolCodes.COPY_EXIT)
      arrive(leader, friend, third)
    }
    expect(countSpent()).toEqual(spent[1])
  },
)

test('the owner of a bounty can return after a lost connection, or wins through his helpers', () => {
  const { create, go } = goals[bounty]
  const messages = teamMessages[bounty]
  world.calendar.skipToEvent(TimedEvent.bounties)
  create(leader)
  leader.post(messages.invite, { userId: friend.role.id, group: 0 })
  friend.post(messages.answer, { userId: leader.role.id, answer: TeamAnswer.accept })
  go(leader)
  arrive(leader, friend)
  const { hero } = friend.player
  const loseLine = () => {
    leader.leave()
    leader = new Guest(world, leader.role)
    arrive(leader)
  }
  const own = () => leader.role.inventory.listAll().length + mailsOf(leader.role).length
  const before = own()
  loseLine()
  expect(leader.hear(ProtocolCodes.SYS_MESS)).toHaveLength(1)
  leader.post(enterBountyRequest, { position: 1, isTeam: 0 })
  arrive(leader)
  expect(leader.player.hero.assignedZone).toBe(hero.assignedZone)
  loseLine()
  leader.hear(ProtocolCodes.XUANSHANG_INFO)
  for (let wave = 0; wave < 2; wave++) {
    for (const monster of [...hero.zone!.monsters.values()]) monster.hurt(monster.hp, hero)
  }
  expect(own()).toBeGreaterThan(before)
  expect(leader.hear(ProtocolCodes.XUANSHANG_INFO)).toHaveLength(1)
  leader.post(enterBountyRequest, { position: 1, isTeam: 0 })
  expect(copyOf(leader)).toBe(0)
})

describe('after a lost connection', () => {
  /** Breaks the connection of each player, who then logs in again. */
  function reconnect(...guests: Guest[]) {
    return guests.map(({ role, player }) => {
      world.disconnect(player)
      const again = new Guest(world, role)
      arrive(again)
      return again
    })
  }

  /** Makes a new team of two and enters with it. Returns whether each of the two is back with the leader. */
  function returnTogether(kind: TeamKind, one: Guest, other: Guest, stays: Guest) {
    befriend(one.role, other.role)
    goals[kind].create(one)
    one.post(teamMessages[kind].invite, { userId: other.role.id, group: 0 })
    other.post(teamMessages[kind].answer, { userId: one.role.id, answer: TeamAnswer.accept })
    goals[kind].go(one)
    return [one, other].map(({ player }) => player.hero.assignedZone === stays.player.hero.assignedZone)
  }

  test('a player’s open invitation counts as refused, and he can be invited again at once', () => {
    ask(friend.role.id)
    ;[friend] = reconnect(friend) as [Guest]
    expect(leader.hear(answerResult)).toEqual([{ result: 9 }])
    join(friend)
    pass(15)
    expect(leader.hear(answerResult)).toEqual([])
    expect(slotsOf(leader)).toEqual([
      [1, leader.role.id],
      [2, friend.role.id],
    ])
  })

  test('a player is told that he can return to the fairy while his team is still there', () => {
    join(friend)
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    arrive(leader, friend)
    ;[friend] = reconnect(friend) as [Guest]
    expect(friend.hear(ProtocolCodes.SYS_MESS)).toHaveLength(1)
    ;[leader] = reconnect(leader) as [Guest]
    expect(leader.hear(ProtocolCodes.SYS_MESS)).toEqual([])
  })

  test('players of the same team can return to the fairy as a new team', () => {
    join(friend)
    join(third)
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    arrive(leader, friend, third)
    ;[friend, third] = reconnect(friend, third) as [Guest, Guest]
    expect(returnTogether(guard, friend, third, leader)).toEqual([true, true])
  })

  test('a player can bring a new friend to the fairy if there is room', () => {
    join(friend)
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    arrive(leader, friend)
    ;[friend] = reconnect(friend) as [Guest]
    expect(returnTogether(guard, friend, third, leader)).toEqual([true, true])
  })

  test('a player and a new friend get a copy of their own if his former one has no room for both', () => {
    join(friend)
    join(third)
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    arrive(leader, friend, third)
    ;[friend] = reconnect(friend) as [Guest]
    const stranger = addGuest('丁')
    expect(returnTogether(guard, friend, stranger, leader)).toEqual([false, false])
    expect([friend, stranger].map(copyOf)).toEqual([FAIRY, FAIRY])
  })

  test('a player whose place in the copy was taken meanwhile gets a new team', () => {
    join(friend)
    join(third)
    leader.ask(ProtocolCodes.COPY_TEAMENTER)
    arrive(leader, friend, third)
    ;[friend, third] = reconnect(friend, third) as [Guest, Guest]
    expect(returnTogether(guard, friend, addGuest('丁'), leader)).toEqual([true, true])
    third.post(startMatchRequest, { copyId: FAIRY })
    pass(10)
    expect(copyOf(third)).toBe(FAIRY)
    expect(third.player.hero.assignedZone).not.toBe(leader.player.hero.assignedZone)
  })

  test('the owner of a bounty and his helper can return to it as a new team', () => {
    const { create, go } = goals[bounty]
    world.calendar.skipToEvent(TimedEvent.bounties)
    create(leader)
    for (const guest of [friend, third]) {
      leader.post(teamMessages[bounty].invite, { userId: guest.role.id, group: 0 })
      guest.post(teamMessages[bounty].answer, { userId: leader.role.id, answer: TeamAnswer.accept })
    }
    go(leader)
    arrive(leader, friend, third)
    ;[leader, friend] = reconnect(leader, friend) as [Guest, Guest]
    expect(returnTogether(bounty, leader, friend, third)).toEqual([true, true])
  })
})

test('new monsters at the fairy are weaker when one of two friends has left', () => {
  join(friend)
  leader.ask(ProtocolCodes.COPY_TEAMENTER)
  arrive(leader, friend)
  const { zone } = leader.player.hero
  const known = new Set(zone!.monsters.values())
  const [, raider] = known
  friend.leave()
  pass(60)
  const next = [...zone!.monsters.values()].find(monster => !known.has(monster))!
  expect(next.maxHp).toBeLessThan(raider.maxHp)
})

test('a player who passes a gate just when his team enters a copy still gets into the copy', () => {
  join(friend)
  leader.ask(ProtocolCodes.COPY_TEAMENTER)
  // The friend's client does not know yet that the team has entered the copy.
  friend.ask(ProtocolCodes.MAP_ENTER, out => out.writeInt(gates.cityToValley))
  arrive(leader, friend)
  const instance = world.zones.findInstance(FAIRY)
  expect(instance?.participants.map(({ role }) => role)).toEqual([leader.role, friend.role])
  expect(friend.player.hero.zone).toBe(instance)
})
