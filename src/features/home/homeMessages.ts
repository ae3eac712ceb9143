import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { i8, i16, i32, num64, record } from '../../net/wire'
import { HomeFriendsRecord, HomeRecord, HomeRewardRecord } from './homeRecords'

/** What can be done in a garden, own or a friend's; the comments say what the argument is. */
export const GardenAction = {
  /** The seed's template id. */
  plant: 1,
  water: 2,
  ripen: 3,
  harvest: 4,
  /** The friend's user id, here and wherever a friend is named. */
  waterFriend: 5,
  /** 1 buys the missing materials with diamonds. */
  advance: 6,
  pickFromFriend: 7,
  caressPet: 8,
  caressFriendPet: 9,
  /** The number of pet food items in the bag. */
  feedPet: 10,
  feedFriendPet: 11,
  /** 1 the free hunt, 2 the one paid with diamonds. */
  startHunt: 12,
  collectHunt: 13,
  finishHunt: 14,
} as const

/** Of the garden, from which on the pet hunts. */
export const HUNT_LEVEL = 2

/** What is done there, one of `GardenAction`, and its argument. */
export const gardenRequest = message(ProtocolCodes.HOME_SEED, { operation: i8, argument: num64 })
export const alchemyRequest = message(ProtocolCodes.HOME_LIANDAN, { templateId: i32, times: i16 })

// ---- what the server tells

export const homeReply: Message<HomeRecord> = { code: ProtocolCodes.HOME_INFO, ...record(HomeRecord) }
/** Those that are named; the player keeps all others that he knows. */
export const neighboursReply: Message<HomeFriendsRecord> = {
  code: ProtocolCodes.HOME_PERSON_INFO,
  ...record(HomeFriendsRecord),
}
export const neighbourGoneReply = message(ProtocolCodes.HOME_FRIEND_DELETE, { userId: num64 })

/** What a visitor hears who has picked. */
export const HomeTip = {
  /** Others have taken so much there that nothing is left for him. */
  poor: 1,
  picked: 2,
} as const
export const homeTipReply = message(ProtocolCodes.HOME_TIP_FLAG, { kind: i8 })

/** Where a reward comes from. */
export const HomeReward = { harvest: 1, alchemy: 2, hunt: 3 } as const
/** Of so many kinds of things the player is shown what he got. */
export const REWARD_CELLS = 10
/** What one of them has brought; nothing for alchemy that failed. */
export const homeRewardReply: Message<HomeRewardRecord | null> = {
  code: ProtocolCodes.HOME_LIANDAN_REWARD,
  read: bytes => (bytes.readByte() === 0 ? new HomeRewardRecord().readFrom(bytes) : null),
  write(bytes, reward) {
    bytes.writeByte(reward ? 0 : 1)
    reward?.writeTo(bytes)
  },
}
