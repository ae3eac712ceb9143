import { gameData } from '../../core/roots'
import type { CopyTemplateList } from '../../data/templates/CopyTemplateList'
import type { PanelClasses } from '../Feature'

/** Panels that take the place of the task tracker. They are made with the id of the copy, or of the map outside copies. */
type FollowPanelName = Extract<keyof PanelClasses, `${string}Follow${string}`>

/** Distance of the panel from the upper edge of the window, and the copies that show it. */
type Placement = readonly [offset: number, ...copies: (keyof CopyTemplateList)[]]

/** Panels without a copy have a rule of their own in `findPanelName`. */
const FOLLOW_PANELS: Readonly<Record<FollowPanelName, Placement>> = {
  PersonBossFollowPanel: [
    218,
    'WORLDBOSSPERSON_IDLIST',
    'WORLDBOSSGOD_IDLIST',
    'TGXS_COPYID',
    'clubExpeditionCopyList',
  ],
  CopyBaseFollowPanel: [218, 'CAILIAO_COPYID', 'XIANYUAN_COPYID', 'JIEYI_COPYID'],
  CopyXiuXianFollowPanel: [278, 'XIUXIAN_COPYID'],
  CopyWaiGuanFollowPanel: [218, 'WAIGUAN_COPYID'],
  CopyYaoTaFollowPanel: [248, 'YAOTA_COPYID'],
  CopyTongTianFollowPanel: [248, 'TONGTIAN_COPYID'],
  CopyShouHuFollowPanel: [398, 'SHOUHU_COPYID'],
  CopyNewlyFollowPanel: [178, 'NEWLY_COPYIDLIST'],
  FollowClubBossPanel: [333, 'CLUBBOSS_COPYID'],
  ClubBossCopyFollowPanel: [415, 'CLUBBOSS_SHILIANID'],
  DaLuanDouFollowPanel: [383, 'DALUANDOU_COPYID'],
  DaLuanDou2FollowPanel: [375, 'LUANDOU2_COPYID'],
  JiazuWarFollowPanel: [383, 'JIAZUWAR_COPYID'],
  XunBaoCopyFollowPanel: [415, 'XUNBAO_COPYID'],
  QmzfFollowPanel: [383, 'QMZF_COPYID'],
  TGHJFollowPanel: [383, 'TGHJ_COPYID'],
  ZhuoyaoFollowPanel: [358, 'ZUOYAO_COPYID'],
  LieMoFollowPanel: [378, 'LIEMO_COPYID'],
  PaoShangFollowPanel: [275, 'TGPS_COPYID'],
  // This panel is invisible
  WarOfKingsFollowPanel: [0, 'WANGZHE_COPYID'],
  WuShenBossFollowPanel: [419],
  WuShenFollowPanel: [383],
  WorldBossFollowPanel: [383],
}

/** The panel for the current copy or world boss map. `null` leaves the task tracker in place. */
export function findFollowPanel(): readonly [panel: FollowPanelName, offset: number] | null {
  const name = findPanelName()
  return name ? [name, FOLLOW_PANELS[name][0]] : null
}

function findPanelName(): FollowPanelName | undefined {
  const { currentMapId: mapId, copyInfo } = gameData
  const copies = gameData.allTemplates.copyTemplateList
  const copyId = copyInfo.currentId
  if (copyId <= 0) {
    const isBossMap = mapId >= copies.WORLDBOSSMAPID_MIN && mapId <= copies.WORLDBOSSMAPID_MAX
    return isBossMap ? 'WorldBossFollowPanel' : undefined
  }
  // The war of gods (武神争霸) has one panel for the map of its trial and another one for its floors.
  if (copyId === copies.WUSHEN_COPYID) {
    if (mapId === copies.WUSHEN_MAPID_SHILIAN) return 'WuShenBossFollowPanel'
    const isFloor = mapId >= copies.WUSHEN_MAPID_REN && mapId <= copies.WUSHEN_MAPID_TIAN
    return isFloor ? 'WuShenFollowPanel' : undefined
  }
  const names = Object.keys(FOLLOW_PANELS) as FollowPanelName[]
  return names.find(name => {
    const [, ...copyKeys] = FOLLOW_PANELS[name]
    return copyKeys.some(key => [copies[key]].flat().includes(copyId))
  })
}
