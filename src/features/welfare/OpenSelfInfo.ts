import { i32, wireRecord } from '../../net/wire'

/** A reward that the player has claimed in an event of a server's first days. */
export class OpenSelfInfo extends wireRecord({
  /** The id of the reward's table row. */
  id: i32,
  /** When the reward was claimed, in seconds. The client does not need it. */
  time: i32,
  /** How often the reward was claimed. */
  count: i32,
}) {}
