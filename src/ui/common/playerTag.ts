import type { BasePlayerInfo } from '../../features/player/BasePlayerInfo'

const GM_TAGS: Readonly<Record<number, string>> = { 1: '指导员', 2: 'GM' }

/** The tag before a player's name in the chat: his role as a member of staff, or else his VIP level. */
export function getPlayerTag({ gm, vipLevel }: Pick<BasePlayerInfo, 'gm' | 'vipLevel'>) {
  return GM_TAGS[gm] ?? (vipLevel > 0 ? `VIP${vipLevel}` : '')
}
