import { gameData } from '../../core/roots'
import type { CopyTemplateList } from '../../data/templates/CopyTemplateList'
import type { PanelClasses } from '../Feature'

/** Panels that take the place of the task tracker during a copy or an event. */
type FollowPanelName = Extract<keyof PanelClasses, `${string}Follow${string}`>

interface FollowPanel {
  /** Distance of the panel from the upper edge of the window. */
  fromTop: number
  /** Fields of the copy table with the ids of the copies that show the panel. */
  copies?: readonly (keyof CopyTemplateList)[]
}

/** Panels without `copies` have a rule of their own in `findPanelName`. */
const FOLLOW_PANELS: Readonly<Record<FollowPanelName, FollowPanel>> = {
  PersonBossFollowPanel: {
    fromTop: 218,
    copies: ['WORLDBOSSPERSON_IDLIST', 'WORLDBOSSGOD_IDLIST', 'TGXS_COPYID', 'clubExpeditionCopyList'],
  },
  CopyBaseFollowPanel: { fromTop: 218, copies: ['CAILIAO_COPYID', 'XIANYUAN_COPYID', 'JIEYI_COPYID'] },
  CopyXiuXianFollowPanel: { fromTop: 278, copies: ['XIUXIAN_COPYID'] },
  CopyWaiGuanFollowPanel: { fromTop: 218, copies: ['WAIGUAN_COPYID'] },
  CopyYaoTaFollowPanel: { fromTop: 248, copies: ['YAOTA_COPYID'] },
  CopyTongTianFollowPanel: { fromTop: 248, copies: ['TONGTIAN_COPYID'] },
  CopyShouHuFollowPanel: { fromTop: 398, copies: ['SHOUHU_COPYID'] },
  CopyNewlyFollowPanel: { fromTop: 178, copies: ['NEWLY_COPYIDLIST'] },
  FollowClubBossPanel: { fromTop: 333, copies: ['CLUBBOSS_COPYID'] },
  ClubBossCopyFollowPanel: { fromTop: 415, copies: ['CLUBBOSS_SHILIANID'] },
  DaLuanDouFollowPanel: { fromTop: 383, copies: ['DALUANDOU_COPYID'] },
  DaLuanDou2FollowPanel: { fromTop: 375, copies: ['LUANDOU2_COPYID'] },
  JiazuWarFollowPanel: { fromTop: 383, copies: ['JIAZUWAR_COPYID'] },
  XunBaoCopyFollowPanel: { fromTop: 415, copies: ['XUNBAO_COPYID'] },
  QmzfFollowPanel: { fromTop: 383, copies: ['QMZF_COPYID'] },
  TGHJFollowPanel: { fromTop: 383, copies: ['TGHJ_COPYID'] },
  ZhuoyaoFollowPanel: { fromTop: 358, copies: ['ZUOYAO_COPYID'] },
  LieMoFollowPanel: { fromTop: 378, copies: ['LIEMO_COPYID'] },
  PaoShangFollowPanel: { fromTop: 275, copies: ['TGPS_COPYID'] },
  // This panel is invisible
  WarOfKingsFollowPanel: { fromTop: 0, copies: ['WANGZHE_COPYID'] },
  WuShenBossFollowPanel: { fromTop: 419 },
  WuShenFollowPanel: { fromTop: 383 },
  WorldBossFollowPanel: { fromTop: 383 },
}

/** The panel for the current copy or world boss map. `null` leaves the task tracker in place. */
export function findFollowPanel() {
  const name = findPanelName()
  return name ? { name, fromTop: FOLLOW_PANELS[name].fromTop } : null
}

function findPanelName(): FollowPanelName | undefined {
  const { copyInfo, allTemplates } = gameData
  const copyId = copyInfo.currentId
  if (copyId <= 0) return isOnWorldBossMap() ? 'WorldBossFollowPanel' : undefined
  if (copyId === allTemplates.copyTemplateList.WUSHEN_COPYID) return findWarOfGodsPanel()
  const names = Object.keys(FOLLOW_PANELS) as FollowPanelName[]
  return names.find(name => FOLLOW_PANELS[name].copies?.some(key => listCopyIds(key).includes(copyId)))
}

function isOnWorldBossMap() {
  const { currentMapId, allTemplates } = gameData
  const { WORLDBOSSMAPID_MIN, WORLDBOSSMAPID_MAX } = allTemplates.copyTemplateList
  return currentMapId >= WORLDBOSSMAPID_MIN && currentMapId <= WORLDBOSSMAPID_MAX
}

/** The war of gods (武神争霸) has one panel for its trial, and another one for the three layers above the trial. */
function findWarOfGodsPanel(): FollowPanelName | undefined {
  const { currentMapId, allTemplates } = gameData
  const { WUSHEN_MAPID_SHILIAN, WUSHEN_MAPID_REN, WUSHEN_MAPID_TIAN } = allTemplates.copyTemplateList
  if (currentMapId === WUSHEN_MAPID_SHILIAN) return 'WuShenBossFollowPanel'
  const isOnFloor = currentMapId >= WUSHEN_MAPID_REN && currentMapId <= WUSHEN_MAPID_TIAN
  return isOnFloor ? 'WuShenFollowPanel' : undefined
}

function listCopyIds(key: keyof CopyTemplateList) {
  return [gameData.allTemplates.copyTemplateList[key]].flat()
}
