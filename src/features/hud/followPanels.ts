import { gameData } from '../../core/roots'
import type { CopyTemplateList } from '../../data/templates/CopyTemplateList'
import type { PanelClasses } from '../Feature'

/** Those that the switchboard makes with itself and the copy, or the map where there is none. */
type FollowPanelName = Extract<keyof PanelClasses, `${string}Follow${string}`>

/** How far below the upper edge it stands, and the copies that show it in place of the task track. */
type Whereabouts = readonly [offset: number, ...copies: (keyof CopyTemplateList)[]]

/** Those without a copy have a rule of their own below. */
const FOLLOW_PANELS: Readonly<Record<FollowPanelName, Whereabouts>> = {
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
  // Nothing of it is to be seen.
  WarOfKingsFollowPanel: [0, 'WANGZHE_COPYID'],
  WuShenBossFollowPanel: [419],
  WuShenFollowPanel: [383],
  WorldBossFollowPanel: [383],
}

/** What belongs to the present copy, outside of copies to the map of a world boss. */
export function findFollowPanel(): readonly [panel: FollowPanelName, offset: number] | null {
  const name = findName()
  return name ? [name, FOLLOW_PANELS[name][0]] : null
}

function findName(): FollowPanelName | undefined {
  const { currentMapId: mapId, copyInfo } = gameData
  const copies = gameData.allTemplates.copyTemplateList
  const copyId = copyInfo.currentId
  if (copyId <= 0) {
    const isBossMap = mapId >= copies.WORLDBOSSMAPID_MIN && mapId <= copies.WORLDBOSSMAPID_MAX
    return isBossMap ? 'WorldBossFollowPanel' : undefined
  }
  // The war of gods has one for its trial and another one for its layers.
  if (copyId === copies.WUSHEN_COPYID) {
    if (mapId === copies.WUSHEN_MAPID_SHILIAN) return 'WuShenBossFollowPanel'
    const isLayer = mapId >= copies.WUSHEN_MAPID_REN && mapId <= copies.WUSHEN_MAPID_TIAN
    return isLayer ? 'WuShenFollowPanel' : undefined
  }
  const names = Object.keys(FOLLOW_PANELS) as FollowPanelName[]
  return names.find(name => {
    const [, ...places] = FOLLOW_PANELS[name]
    return places.some(place => [copies[place]].flat().includes(copyId))
  })
}
