import { i32, wireRecord } from '../../net/wire'

/** The player's progress in one activity of a server's first days. */
export class OpenSelfInfo extends wireRecord({
  id: i32,
  time: i32,
  /** How often the award was claimed. */
  count: i32,
}) {}
