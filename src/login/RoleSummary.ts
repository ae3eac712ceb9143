import { nameText } from '../net/nameText'
import { i8, i16, i32, num64, str, wireRecord } from '../net/wire'

/** So many an account has on a server, and from that level on none can be deleted any more. */
export const MOST_ROLES = 3
export const SAFE_LEVEL = 50

/** One role of the account, as the list before the game shows it. */
export class RoleSummary extends wireRecord({
  userId: num64,
  level: i32,
  userName: str,
  nickName: nameText,
  serverId: i16,
  career: i8,
  xianwei: i8,
}) {
  getSex() {
    return this.career === 1
  }
}
