import { i32, wireRecord } from '../../net/wire'

/** The state of a world boss: `fleshState` is 1 while it is alive, and 0 until it respawns. */
export class BossRefreshInfo extends wireRecord({ bossId: i32, fleshState: i32 }) {}
