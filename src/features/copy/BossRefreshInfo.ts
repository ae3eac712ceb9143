import { i32, wireRecord } from '../../net/wire'

/** The values of `fleshState`. A dead boss respawns at one of the fixed hours. */
export const WorldBossState = { dead: 0, alive: 1 } as const

/** Whether a world boss is alive. */
export class BossRefreshInfo extends wireRecord({ bossId: i32, fleshState: i32 }) {}
