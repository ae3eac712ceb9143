import { i32, wireRecord } from '../../net/wire'

/** Whether a world boss is there, as the server last told: 1 when he is. */
export class BossRefreshInfo extends wireRecord({ bossId: i32, fleshState: i32 }) {}
