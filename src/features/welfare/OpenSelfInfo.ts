import { i32, wireRecord } from '../../net/wire'

/** How far the player has come in one open-server activity. */
export class OpenSelfInfo extends wireRecord({
  id: i32,
  time: i32,
  /** How often the award was claimed. */
  count: i32,
}) {}
