import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, num64, wireRecord } from '../../net/wire'
import { Career } from './Career'

/** A player in the list of applications to a club. */
export class BriefPlayerRecord extends wireRecord({
  serverId: i16,
  userId: num64,
  name: nameStr,
  level: i16,
  career: i8,
  vipLevel: i8,
  fight: i32,
}) {
  /** True for a man. */
  getSex() {
    return this.career === Career.male
  }
}
