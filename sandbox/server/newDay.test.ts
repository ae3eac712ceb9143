import { expect, test } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { TimedEvent } from '../../src/data/TimedEvent'
import { PayTemplateInfo, PayType } from '../../src/data/templates/PayTemplateList'
import { ShopLimitTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { Donation, donateRequest } from '../../src/features/club/clubMessages'
import { digRequest, treasuresReply } from '../../src/features/club/treasureMessages'
import { refreshBountyRequest, sweepCopyRequest } from '../../src/features/copy/copyMessages'
import { GardenAction, gardenRequest } from '../../src/features/home/homeMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { addFriendRequest } from '../../src/features/social/friendMessages'
import { acceptRequest, quickFinishRequest } from '../../src/features/tasks/taskMessages'
import { RecoveryMoney } from '../../src/features/welfare/recovery'
import {
  drawRequest,
  monthCardRequest,
  recoverRequest,
  signInRequest,
} from '../../src/features/welfare/welfareMessages'
import { NOON } from '../../tests/support/noon'
import { copies } from '../content/copies'
import { Clock, DAY } from './Clock'
import { friendsOf } from './friends'
import { Guest } from './Guest'
import { deliverProduct } from './payments'
import { rowsOf } from './rows'
import { addVeterans } from './veterans'
import { World } from './World'

const { CITYKING_MOBAI, FRIEND_RECOMMEND_COUNT, SELF_DATA_REQUEST, HOME_PERSON_INFO } = ProtocolCodes
const RECOMMENDED = 1
/** The day's first ring task and its first club task. */
const TASKS = [3001, 4001]

/** Does everything that has a daily or weekly limit. */
function spendDay(guest: Guest) {
  const { world, role } = guest
  for (const { id } of rowsOf(ShopLimitTemplateInfo)) guest.post(buyRequest, { shopItemId: id, count: 1 })
  guest.post(sweepCopyRequest, { copyId: copies.XIUXIAN_COPYID, mission: 1 })
  for (let i = 0; i < 3; i++) guest.post(refreshBountyRequest, { position: 1 })
  guest.post(donateRequest, { kind: Donation.copper })
  guest.post(digRequest, { position: 1 })
  const { nick } = world.bots[0]!.role.self
  guest.post(addFriendRequest, { serverId: role.self.serverId, nick, flag: RECOMMENDED })
  for (const taskId of TASKS) {
    guest.post(acceptRequest, { taskId })
    guest.post(quickFinishRequest, { taskId })
  }
  for (const { id } of friendsOf(role)) {
    guest.post(gardenRequest, { operation: GardenAction.strokeFriendEgg, argument: id })
  }
  guest.ask(CITYKING_MOBAI)
  for (const type of [PayType.diamonds, PayType.monthCard]) {
    deliverProduct(role, rowsOf(PayTemplateInfo).find(({ payType }) => payType === type)!)
  }
  guest.post(monthCardRequest, {})
  guest.post(recoverRequest, { money: RecoveryMoney.copper })
  guest.post(drawRequest, { kind: 2 })
  for (let day = 1; day < 7; day++) guest.post(signInRequest, { day })
}

test.each([
  ['the first day of a server', 0, 1],
  ['the first week of a server, on a Sunday', 4, 7],
])(
  'after %s, a player who was offline at midnight receives the same data as one who was online',
  (_when, wait, openDay) => {
    const [awake, asleep] = [true, false].map(isThere => {
      const world = new World(new Clock(NOON))
      const { veteran } = addVeterans(world)
      const { calendar } = world
      calendar.skipTo(world.clock.seconds + wait * DAY)
      calendar.setServerDay(openDay)
      const former = new Guest(world, veteran)
      calendar.skipToEvent(TimedEvent.bounties)
      spendDay(former)
      if (!isThere) former.leave()
      calendar.skipTo(calendar.midnight() + DAY)
      const guest = isThere ? former : new Guest(world, veteran)
      for (const taskId of TASKS) guest.post(acceptRequest, { taskId })
      guest.heard.length = 0
      for (const code of [SELF_DATA_REQUEST, FRIEND_RECOMMEND_COUNT]) guest.ask(code)
      // The boxes on offer are random.
      const digs = guest.hear(treasuresReply).map(({ digCount }) => `${digCount} digs`)
      // Friends tend their gardens when the player logs in, so these messages differ.
      const news = guest.heard.filter(({ code }) => code !== HOME_PERSON_INFO)
      return [...digs, ...news.map(({ code, payload }) => `${code}: ${payload.getBuffer()}`)]
    })
    expect(asleep).toEqual(awake)
  },
)
