import { i8, i16, i32, list, num64, record, tuple, wireRecord } from '../../net/wire'
import { HomeFriendInfo } from './HomeFriendInfo'

/**
 * The own garden, pet and hunt; the fields are those of `HomeInfo`. Times are in seconds of the server's clock, and
 * counts without another word are those of today.
 */
export class HomeRecord extends wireRecord({
  homeLevel: i16,
  homeExp: i32,
  /** Lands that are open; one seed grows on all of them. */
  landAmount: i16,
  landQuality: i8,
  waterTime: i32,
  seedTime: i32,
  /** 0 while nothing grows. */
  seedId: i32,
  /** The store: how many by template id. */
  items: list(i8, tuple<[templateId: number, count: number]>(i32, i32)),
  /** When the player last picked at each friend's. */
  steals: list(i8, tuple<[userId: number, time: number]>(num64, num64)),
  plantCount: i8,
  helpCount: i8,
  stealCount: i8,
  caressTime: i32,
  /** Of the egg, in all. */
  caressNum: i8,
  helpCaressNum: i8,
  caressed: list(i8, num64),
  /** The pet's level. */
  homePet: i8,
  feedNum: i32,
  helpFeed: i8,
  fed: list(i8, num64),
  /** Feeds that the own pet got from friends. */
  ohterHelpFeedCount: i8,
  /** 0 while no hunt runs. */
  huntType: i8,
  huntTime: i32,
  huntCount: i8,
}) {}

export class HomeFriendsRecord extends wireRecord({ homes: list(i8, record(HomeFriendInfo)) }) {}

/** What an elixir, a harvest or a hunt has given. */
export class LianDanRewardItemInfo extends wireRecord({ templateId: i32, count: i32 }) {}

export class HomeRewardRecord extends wireRecord({
  awardType: i8,
  addExp: i32,
  liandanRewardList: list(i8, record(LianDanRewardItemInfo)),
}) {}
