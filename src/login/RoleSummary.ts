import { nameStr } from '../net/nameStr'
import { i8, i16, i32, num64, str, wireRecord } from '../net/wire'

/** The number of roles that an account can have on a server. */
export const MAX_ROLES = 3
/** Roles of this level or higher cannot be deleted. */
export const UNDELETABLE_FROM_LEVEL = 50

/** A role of the account, as the role selection shows it. */
export class RoleSummary extends wireRecord({
  userId: num64,
  level: i32,
  userName: str,
  nickName: nameStr,
  serverId: i16,
  career: i8,
  xianwei: i8,
}) {
  getSex() {
    return this.career === 1
  }
}
