import { nameText } from '../../net/nameText'
import { i8, i16, i32, num64, wireRecord } from '../../net/wire'

/** A player in short, as lists of applications name him. */
export class BriefPlayerRecord extends wireRecord({
  serverId: i16,
  userId: num64,
  name: nameText,
  level: i16,
  career: i8,
  vipLevel: i8,
  fight: i32,
}) {
  /** The first career is the one of all men. */
  getSex() {
    return this.career === 1
  }
}
