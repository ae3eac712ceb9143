import { expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import { ShopLimitTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { Donation, donateRequest } from '../../src/features/club/clubMessages'
import { digRequest, treasuresReply } from '../../src/features/club/treasureMessages'
import { refreshBountyRequest, sweepCopyRequest } from '../../src/features/copy/copyMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { addFriendRequest } from '../../src/features/social/friendMessages'
import { acceptRequest, quickFinishRequest } from '../../src/features/tasks/taskMessages'
import { NOON } from '../../tests/support/noon'
import { copies } from '../content/copies'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { handOver } from './payments'
import { rowsOf } from './rows'
import { addVeterans } from './veterans'
import { World } from './World'

const { CITYKING_MOBAI, FRIEND_RECOMMEND_COUNT, SELF_DATA_REQUEST, ...codes } = ProtocolCodes
/** They go by the moment at which he came. */
const OF_LOGIN: readonly number[] = [codes.HOME_PERSON_INFO, codes.ONLINE_AWARD_INFO, codes.RETURNGIFT_INFO]
const RECOMMENDED = 1
/** The first ones of the day, for himself and for his club. */
const TASKS = [3001, 4001]
const DAY = 86400

/** Does what is counted by the day. */
function spendDay(guest: Guest) {
  const { world, role } = guest
  for (const { id } of rowsOf(ShopLimitTemplateInfo)) guest.post(buyRequest, { shopItemId: id, count: 1 })
  guest.post(sweepCopyRequest, { copyId: copies.XIUXIAN_COPYID, mission: 1 })
  for (let i = 0; i < 3; i++) guest.post(refreshBountyRequest, { position: 1 })
  guest.post(donateRequest, { kind: Donation.copper })
  guest.post(digRequest, { position: 1 })
  const { nick } = world.wayfarers[0]!.role.self
  guest.post(addFriendRequest, { serverId: role.self.serverId, nick, flag: RECOMMENDED })
  for (const taskId of TASKS) {
    guest.post(acceptRequest, { taskId })
    guest.post(quickFinishRequest, { taskId })
  }
  guest.ask(CITYKING_MOBAI)
  handOver(role, rowsOf(PayTemplateInfo)[0]!)
}

test('who sleeps at midnight finds the same new day as who is there', () => {
  const [awake, asleep] = [true, false].map(isThere => {
    const world = new World(new Clock(NOON))
    const { crane } = addVeterans(world)
    const former = new Guest(world, crane)
    world.calendar.skipToEvent(TimedEvent.bounties)
    spendDay(former)
    if (!isThere) former.leave()
    world.calendar.skipTo(world.clock.seconds + DAY)
    const guest = isThere ? former : new Guest(world, crane)
    for (const taskId of TASKS) guest.post(acceptRequest, { taskId })
    guest.heard.length = 0
    for (const code of [SELF_DATA_REQUEST, FRIEND_RECOMMEND_COUNT]) guest.ask(code)
    // Which boxes are offered goes by chance.
    const digs = guest.hear(treasuresReply).map(({ wabaoTimes }) => `${wabaoTimes} digs`)
    const news = guest.heard.filter(({ code }) => !OF_LOGIN.includes(code))
    return [...digs, ...news.map(({ code, payload }) => `${code}: ${payload.getBuffer()}`)]
  })
  expect(asleep).toEqual(awake)
})
