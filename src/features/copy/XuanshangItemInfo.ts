import { bool, i32, u8, wireRecord } from '../../net/wire'

/** A boss on which a bounty is set. */
export class XuanshangItemInfo extends wireRecord({
  bossId: i32,
  star: u8,
  isKill: bool,
}) {}
