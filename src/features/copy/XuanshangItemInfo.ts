import { bool, i32, u8, wireRecord } from '../../net/wire'

/** A bounty (悬赏) on a boss. More stars pay more. */
export class XuanshangItemInfo extends wireRecord({
  /** The place among the player's three bounties, from 1. */
  position: u8,
  bossId: i32,
  /** The number of stars, 0 to 5. */
  star: u8,
  isKill: bool,
}) {}
