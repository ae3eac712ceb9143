import { nameText } from '../../net/nameText'
import { i8, i16, i32, num64, wireRecord } from '../../net/wire'

/** Short description of a player, as lists of applications contain it. */
export class BriefPlayerRecord extends wireRecord({
  serverId: i16,
  userId: num64,
  name: nameText,
  level: i16,
  career: i8,
  vipLevel: i8,
  fight: i32,
}) {
  /** True for a man: career 1 is male, career 2 female. */
  getSex() {
    return this.career === 1
  }
}
