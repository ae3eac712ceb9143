import { gameData } from '../../core/roots'
import type { CopyTemplateList } from '../../data/templates/CopyTemplateList'
import type { PanelClasses } from '../Feature'

/** Those that the switchboard makes with itself and the copy, or the map where there is none. */
type FollowPanelName = Extract<keyof PanelClasses, `${string}Follow${string}`>

/** What a copy shows in place of the task track, and how far below the upper edge. */
type FollowPanel = readonly [panel: FollowPanelName, offset: number]

const FOLLOW_PANELS: Partial<Record<keyof CopyTemplateList, FollowPanel>> = {
  WORLDBOSSPERSON_IDLIST: ['PersonBossFollowPanel', 218],
  TGXS_COPYID: ['PersonBossFollowPanel', 218],
  WORLDBOSSGOD_IDLIST: ['PersonBossFollowPanel', 218],
  clubExpeditionCopyList: ['PersonBossFollowPanel', 218],
  XIUXIAN_COPYID: ['CopyXiuXianFollowPanel', 278],
  WAIGUAN_COPYID: ['CopyWaiGuanFollowPanel', 218],
  YAOTA_COPYID: ['CopyYaoTaFollowPanel', 248],
  TONGTIAN_COPYID: ['CopyTongTianFollowPanel', 248],
  CAILIAO_COPYID: ['CopyBaseFollowPanel', 218],
  XIANYUAN_COPYID: ['CopyBaseFollowPanel', 218],
  JIEYI_COPYID: ['CopyBaseFollowPanel', 218],
  SHOUHU_COPYID: ['CopyShouHuFollowPanel', 398],
  CLUBBOSS_COPYID: ['FollowClubBossPanel', 333],
  DALUANDOU_COPYID: ['DaLuanDouFollowPanel', 383],
  JIAZUWAR_COPYID: ['JiazuWarFollowPanel', 383],
  NEWLY_COPYIDLIST: ['CopyNewlyFollowPanel', 178],
  XUNBAO_COPYID: ['XunBaoCopyFollowPanel', 415],
  QMZF_COPYID: ['QmzfFollowPanel', 383],
  TGHJ_COPYID: ['TGHJFollowPanel', 383],
  ZUOYAO_COPYID: ['ZhuoyaoFollowPanel', 358],
  // Nothing of it is to be seen.
  WANGZHE_COPYID: ['WarOfKingsFollowPanel', 0],
  LIEMO_COPYID: ['LieMoFollowPanel', 378],
  CLUBBOSS_SHILIANID: ['ClubBossCopyFollowPanel', 415],
  TGPS_COPYID: ['PaoShangFollowPanel', 275],
  LUANDOU2_COPYID: ['DaLuanDou2FollowPanel', 375],
}
/** The war of gods has one for its trial and another one for its layers. */
const TRIAL: FollowPanel = ['WuShenBossFollowPanel', 419]
const LAYERS: FollowPanel = ['WuShenFollowPanel', 383]
const WORLD_BOSS: FollowPanel = ['WorldBossFollowPanel', 383]

/** What belongs to the present copy, outside of copies to the map of a world boss. */
export function findFollowPanel(): FollowPanel | null {
  const { currentMapId: mapId, copyInfo } = gameData
  const copies = gameData.allTemplates.copyTemplateList
  const copyId = copyInfo.currentId
  if (copyId <= 0) {
    const isBossMap = mapId >= copies.WORLDBOSSMAPID_MIN && mapId <= copies.WORLDBOSSMAPID_MAX
    return isBossMap ? WORLD_BOSS : null
  }
  if (copyId === copies.WUSHEN_COPYID) {
    if (mapId === copies.WUSHEN_MAPID_SHILIAN) return TRIAL
    return mapId >= copies.WUSHEN_MAPID_REN && mapId <= copies.WUSHEN_MAPID_TIAN ? LAYERS : null
  }
  const names = Object.keys(FOLLOW_PANELS) as (keyof typeof FOLLOW_PANELS)[]
  const name = names.find(each => [copies[each]].flat().includes(copyId))
  return (name && FOLLOW_PANELS[name]) ?? null
}
