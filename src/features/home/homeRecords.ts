import { i8, i16, i32, list, num64, record, tuple, wireRecord } from '../../net/wire'
import { HomeFriendInfo } from './HomeFriendInfo'

/**
 * The player's garden, pet and hunt, with the field names of `HomeInfo`. Times are in seconds of the server's clock.
 */
export class HomeRecord extends wireRecord({
  homeLevel: i16,
  homeExp: i32,
  /** Number of unlocked plots. All of them grow the same seed. */
  landAmount: i16,
  landQuality: i8,
  waterTime: i32,
  seedTime: i32,
  /** 0 without a crop. */
  seedId: i32,
  /** The garden's store: item counts by template id. */
  items: list(i8, tuple<[templateId: number, count: number]>(i32, i32)),
  /** When the player last stole from each friend's garden. */
  steals: list(i8, tuple<[userId: number, time: number]>(num64, num64)),
  /** How many times the player has sown today. */
  plantCount: i8,
  /** How many times the player has watered the crops of friends today. */
  helpCount: i8,
  /** How many times the player has stolen from the gardens of friends today. */
  stealCount: i8,
  /** When the player last stroked his own egg. */
  caressTime: i32,
  /** How many times the egg was stroked in all. */
  caressNum: i8,
  /** How many eggs of friends the player has stroked today, and the user ids of these friends. */
  helpCaressNum: i8,
  caressed: list(i8, num64),
  /** The level of the pet. */
  homePet: i8,
  /** Experience of the pet. */
  feedNum: i32,
  /** How many pets of friends the player has fed today, and the user ids of these friends. */
  helpFeed: i8,
  fed: list(i8, num64),
  /** How many times friends have fed the player's pet today. */
  ohterHelpFeedCount: i8,
  /** 0 while the pet is not hunting. */
  huntType: i8,
  /** When the hunt ends. */
  huntTime: i32,
  /** How many hunts the pet has begun today. */
  huntCount: i8,
}) {}

export class HomeFriendsRecord extends wireRecord({ homes: list(i8, record(HomeFriendInfo)) }) {}

/** An item from alchemy, from a harvest or from a hunt. */
export class LianDanRewardItemInfo extends wireRecord({ templateId: i32, count: i32 }) {}

export class HomeRewardRecord extends wireRecord({
  /** One of `HomeRewardSource`. */
  awardType: i8,
  /** The experience that the garden gains. */
  addExp: i32,
  liandanRewardList: list(i8, record(LianDanRewardItemInfo)),
}) {}
