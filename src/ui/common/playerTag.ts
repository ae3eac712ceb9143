import type { BasePlayerInfo } from '../../features/player/BasePlayerInfo'

const GM_TAGS: Readonly<Record<number, string>> = { 1: '指导员', 2: 'GM' }

/** What stands before the name of who speaks: his role in the game, or else his VIP level. */
export function getPlayerTag({ gm, vipLevel }: Pick<BasePlayerInfo, 'gm' | 'vipLevel'>) {
  return GM_TAGS[gm] ?? (vipLevel > 0 ? `VIP${vipLevel}` : '')
}
