import { ProtocolCodes } from '../../data/ProtocolCodes'
import { type Message, message } from '../../net/message'
import { i8, i16, i32, num64, record } from '../../net/wire'
import { HomeFriendsRecord, HomeRecord, HomeRewardRecord } from './homeRecords'

/** Everything that can be done in the player's own garden or in a friend's, for `gardenRequest`. */
export const GardenAction = {
  /** The argument is the template id of the seed. */
  plant: 1,
  water: 2,
  ripen: 3,
  harvest: 4,
  /** The argument is the friend's user id, as for all actions in a friend's garden. */
  waterFriend: 5,
  /** Upgrades the soil. The argument is 1 if missing materials are bought with diamonds, otherwise 0. */
  advance: 6,
  stealFromFriend: 7,
  strokeEgg: 8,
  strokeFriendEgg: 9,
  /** The argument is the amount of pet food in the bag. */
  feedPet: 10,
  feedFriendPet: 11,
  /** The argument is 1 for the free hunt, 2 for the one that costs diamonds. */
  startHunt: 12,
  collectHunt: 13,
  finishHunt: 14,
} as const

/** From this level of the garden on the pet can hunt. */
export const MIN_GARDEN_LEVEL_TO_HUNT = 2

/** `operation` is one of `GardenAction`. */
export const gardenRequest = message(ProtocolCodes.HOME_SEED, { operation: i8, argument: num64 })
export const alchemyRequest = message(ProtocolCodes.HOME_LIANDAN, { templateId: i32, times: i16 })

// ---- replies

export const homeReply: Message<HomeRecord> = { code: ProtocolCodes.HOME_INFO, ...record(HomeRecord) }
/**
 * New or changed gardens of neighbours, which are friends and members of the player's club. Gardens that are not in the
 * message stay as they are.
 */
export const neighboursReply: Message<HomeFriendsRecord> = {
  code: ProtocolCodes.HOME_PERSON_INFO,
  ...record(HomeFriendsRecord),
}
export const neighbourGoneReply = message(ProtocolCodes.HOME_FRIEND_DELETE, { userId: num64 })

/** The result for a player who wants to steal from a friend's crop. */
export const StealTip = {
  /** Other visitors have already stolen the maximum. */
  poor: 1,
  stolen: 2,
} as const
export const homeTipReply = message(ProtocolCodes.HOME_TIP_FLAG, { kind: i8 })

/** Where a reward comes from. */
export const HomeRewardSource = { harvest: 1, alchemy: 2, hunt: 3 } as const
/** Number of different items that fit into the reward panel. */
export const REWARD_CELL_COUNT = 10
/** The rewards of a harvest, of alchemy or of a hunt; null if the alchemy has failed. */
export const homeRewardReply: Message<HomeRewardRecord | null> = {
  code: ProtocolCodes.HOME_LIANDAN_REWARD,
  read: bytes => (bytes.readByte() === 0 ? new HomeRewardRecord().readFrom(bytes) : null),
  write(bytes, reward) {
    bytes.writeByte(reward ? 0 : 1)
    reward?.writeTo(bytes)
  },
}
