import { facade, gameData } from '../../core/roots'
import { i8, i16, i32, list, mapped, num64, record, str, u16, wireRecord } from '../../net/wire'
import { itemList, itemLists } from '../compactTexts'
import { TimedEvent } from '../TimedEvent'
import { TemplateList } from './TemplateList'

/** Only complete entries count: an item and how many of it. */
const entryFee = mapped(
  itemList,
  entries => entries.filter(entry => entry.length === 2),
  entries => entries,
)

/** A level or difficulty of a copy. */
export class CopyMissionTemplateInfo extends wireRecord({
  id: i32,
  needXianwei: i8,
  name: str,
  bossId: i32,
  diff: i8,
  needLevel: i16,
  needItems: entryFee,
  firstAwards: itemList,
  /** A list for each immortal rank, beginning with rank 1. */
  awards: itemLists('#'),
  recommendCombat: num64,
  /** Seconds until the copy closes. */
  copyTime: i32,
}) {}

/** A dungeon that players have for themselves. */
export class CopyTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  dayTimes: u16,
  descriptId: str,
  /** The strength that an expedition asks of the club. */
  clubFight: num64,
  resetNum: i8,
  missions: list(i32, record(CopyMissionTemplateInfo)),
}) {
  private descript = ''

  get missionIds() {
    return this.missions.map(({ id }) => id)
  }

  getDescript() {
    this.descript ||= facade.descriptTable.getDescript(this.descriptId)
    return this.descript
  }

  /** For who has that mission before him: 0 is the first one, and an id behind the last one means that all are done. */
  countDone(nextMissionId = 0) {
    const index = this.missions.findIndex(({ id }) => id === nextMissionId)
    return nextMissionId === 0 || index >= 0 ? Math.max(0, index) : this.missions.length
  }

  getMissionById(missionId: number) {
    return this.missions.find(({ id }) => id === missionId) ?? this.missions[0]
  }
}

/** The layers of the demon tower: how many waves each has. */
const YAOTA_WAVES = [10, 10, 10, 15, 15, 15, 20, 20, 20]

/** Combat power that the sky tower recommends, by immortal rank: at its foot, and more with each level. */
const TONGTIAN_FIGHTS = [
  [50000, 1000],
  [100000, 2000],
  [200000, 6000],
  [500000, 10000],
  [1000000, 20000],
  [2000000, 60000],
  [5000000, 60000],
  [8000000, 80000],
  [12000000, 80000],
]

/** The kinds of copy whose resets the server tells. */
export const ResetType = { tongtian: 14, shenjiang: 15 } as const

const LUANDOU2 = 31401
const DALUANDOU = 30301
const JIAZUWAR = 30701
const WUSHEN = 91012
const WANGZHE = 30901
const TGPS = 31201
const ZUOYAO = 30501
const XUNBAO = 31001
const TGHJ = 92011
const LIEMO = 31101
const QMZF = 31301
const SHILIAN = 16710

/** What a copy allows, when it says nothing else. */
const COMMON_RULES = {
  canAFK: true,
  canPvp: false,
  walkCompleteSelectPlayer: false,
  canRider: true,
  showPet: true,
  showPetCharacter: true,
  showFollowers: true,
  showTitle: true,
  showRelivePanel: true,
  ownExitText: false,
}
type Rules = typeof COMMON_RULES

/** Where players meet, they see each other as they are. */
const MEETING: Partial<Rules> = { showFollowers: false, ownExitText: true }
/** Where they are foes, each fights for himself. */
const BATTLE: Partial<Rules> = { ...MEETING, canAFK: false, canPvp: true, walkCompleteSelectPlayer: true }

const OWN_RULES: Readonly<Record<number, Partial<Rules>>> = {
  [LUANDOU2]: { ...BATTLE, canRider: false, showPetCharacter: false, showTitle: false },
  [DALUANDOU]: { ...BATTLE, showPetCharacter: false, showTitle: false },
  [JIAZUWAR]: { ...BATTLE, canRider: false, showPetCharacter: false },
  [WUSHEN]: { ...BATTLE, canRider: false, showPetCharacter: false, showTitle: false },
  [WANGZHE]: { ...BATTLE, canRider: false, showPetCharacter: false, showRelivePanel: false },
  [TGPS]: { ...BATTLE, canRider: false, showPet: false, showTitle: false },
  [ZUOYAO]: { ...MEETING, showPet: false, showTitle: false },
  [XUNBAO]: { ...MEETING, showPetCharacter: false, showTitle: false },
  [TGHJ]: { ...MEETING, canRider: false },
  [LIEMO]: { canRider: false, showFollowers: false },
}

/** The timed events in whose hours a copy is open. Of two, the first that is not over for today counts. */
const EVENTS: Readonly<Record<number, readonly number[]>> = {
  [ZUOYAO]: [TimedEvent.impHunt],
  [TGHJ]: [TimedEvent.illusion],
  [DALUANDOU]: [TimedEvent.campMelee],
  [WUSHEN]: [TimedEvent.warGods],
  [JIAZUWAR]: [TimedEvent.clubWar],
  [SHILIAN]: [TimedEvent.clubTrial],
  [XUNBAO]: [TimedEvent.treasureHunt],
  [LIEMO]: [TimedEvent.demonHunt],
  [TGPS]: [TimedEvent.merchants],
  [LUANDOU2]: [TimedEvent.melee],
  [WANGZHE]: [TimedEvent.kings],
  [QMZF]: [TimedEvent.peoplesBoss, TimedEvent.eveningBoss],
}

function allows(rule: keyof Rules, copyId: number) {
  return OWN_RULES[copyId]?.[rule] ?? COMMON_RULES[rule]
}

/** The copies, and what holds in them. Outside of copies rules are asked with an id that no copy has. */
export class CopyTemplateList extends TemplateList {
  readonly YAOTA_COPYID = 10003
  readonly TONGTIAN_COPYID = 10004
  readonly CAILIAO_COPYID = 50101
  readonly XIUXIAN_COPYID = 50201
  readonly XIANYUAN_COPYID = 50301
  readonly JIEYI_COPYID = 50401
  readonly WAIGUAN_COPYID = 50501
  readonly SHOUHU_COPYID = 51101
  readonly clubExpeditionCopyList = [16110, 16210, 16310, 16410, 16510]
  readonly CLUBBOSS_COPYID = 16610
  readonly CLUBBOSS_SHILIANID = SHILIAN
  readonly WORLDBOSSMAPID_MIN = 4001
  readonly WORLDBOSSMAPID_MAX = 4036
  readonly WORLDBOSSGOD_IDLIST = [80001, 80002, 80003]
  readonly WORLDBOSSPERSON_IDLIST = [70102, 70104, 70105, 70106, 70103, 70101]
  readonly WUSHEN_COPYID = WUSHEN
  readonly DALUANDOU_COPYID = DALUANDOU
  readonly JIAZUWAR_COPYID = JIAZUWAR
  readonly WANGZHE_COPYID = WANGZHE
  readonly ZUOYAO_COPYID = ZUOYAO
  readonly XUNBAO_COPYID = XUNBAO
  readonly TGHJ_COPYID = TGHJ
  readonly TGXS_COPYID = 80006
  readonly TGPS_COPYID = TGPS
  readonly LIEMO_COPYID = LIEMO
  readonly QMZF_COPYID = QMZF
  readonly LUANDOU2_COPYID = LUANDOU2
  readonly NEWLY_COPYIDLIST = [20101, 20102, 20103, 20104, 20105, 20106, 20107]
  readonly WUSHEN_MAPID_SHILIAN = 9102
  readonly WUSHEN_MAPID_REN = 9103
  readonly WUSHEN_MAPID_DI = 9104
  readonly WUSHEN_MAPID_TIAN = 9105

  // What a reset request names
  readonly WAIGUAN_TYPE = 11
  readonly CAILIAO_TYPE = 12
  readonly YAOTA_TYPE = 13
  readonly TONGTIAN_TYPE = ResetType.tongtian
  readonly SHENJIANG_TYPE = ResetType.shenjiang
  readonly FUMO_TYPE = 16

  // Diamonds for the next entry or reset, by how many are left today: -1 is none, 0 is free
  readonly CAILIAO_COSTLIST = [-1, 150, 120, 100, 0, 0, 0]
  readonly XIANJIE_COSTLIST = [-1, 50, 30, 0]
  readonly TONGTIAN_RESETCOST = [-1, 50, 30, 0]

  // Seconds until a spent entry comes back
  readonly COPYXIUXIANRESET_CD = 1800
  readonly COPYPERSONBOSSREST_CD = 10800

  // The buffs that mark a player's side or state
  readonly DALUANDOU_CHANGE_BUFFID = [71, 72, 70]
  readonly ZHUOYAO_CHANGE_BUFFID = [66, 67, 68]
  readonly XUNBAO_CHANGE_BUFFID = 65

  readonly copyList = new Map<number, CopyTemplateInfo>()

  override parseItem() {
    const info = new CopyTemplateInfo().readFrom(this._data)
    this.copyList.set(info.id, info)
  }

  getCopy(copyId: number) {
    return this.copyList.get(copyId)
  }

  /** None where a copy is open all day. */
  listEvents(copyId: number) {
    return EVENTS[copyId] ?? []
  }

  /** Layer and wave of a demon tower level. */
  getYaoTaLevel(total: number): [layer: number, wave: number] {
    let wavesBelow = 0
    for (let layer = 0; layer < YAOTA_WAVES.length; layer++) {
      const waves = YAOTA_WAVES[layer]
      if (total <= wavesBelow + waves) return [layer + 1, total - wavesBelow]
      wavesBelow += waves
    }
    return [0, 0]
  }

  /** Nothing for the highest ranks, which need no advice. */
  getTongtianFight(level: number) {
    const fight = TONGTIAN_FIGHTS[gameData.selfPlayerInfo?.xianwei ?? 0]
    return fight && fight[0] + fight[1] * level
  }

  getBuffIdByWarState(copyId: number, warState: number) {
    if (copyId === DALUANDOU) return this.DALUANDOU_CHANGE_BUFFID[warState + 1] ?? 0
    if (copyId === ZUOYAO) return this.ZHUOYAO_CHANGE_BUFFID[warState] ?? 0
    return 0
  }

  /** What the player is asked before leaving. */
  getExitDes(copyId: number) {
    return facade.descriptTable.getDescript(`copy_exit_${allows('ownExitText', copyId) ? copyId : 1002}`)
  }

  isAutoAFK(copyId: number) {
    return !this.NEWLY_COPYIDLIST.includes(copyId) && this.canAFK(copyId)
  }

  canAFK(copyId: number) {
    return allows('canAFK', copyId)
  }

  canPvp(copyId: number) {
    return allows('canPvp', copyId)
  }

  walkCompleteSelectPlayer(copyId: number) {
    return allows('walkCompleteSelectPlayer', copyId)
  }

  canRider(copyId: number) {
    return allows('canRider', copyId)
  }

  isShowPet(copyId: number) {
    return allows('showPet', copyId)
  }

  isShowPetCharacter(copyId: number) {
    return allows('showPetCharacter', copyId)
  }

  isShowFabao(copyId: number) {
    return allows('showFollowers', copyId)
  }

  isShowShenJian(copyId: number) {
    return allows('showFollowers', copyId)
  }

  isShowZhenLing(copyId: number) {
    return allows('showFollowers', copyId)
  }

  isShowZuJi(copyId: number) {
    return allows('showFollowers', copyId)
  }

  isShowTitle(copyId: number) {
    return allows('showTitle', copyId)
  }

  isShowRelivePanel(copyId: number) {
    return allows('showRelivePanel', copyId)
  }

  // The same in every copy

  canHidePlayer(_copyId: number) {
    return true
  }

  isShowClubName(_copyId: number) {
    return true
  }

  canUseDefaultSkill(_copyId: number) {
    return true
  }

  canUseCommonAFKSkill(_copyId: number) {
    return true
  }

  collectCanBeStop(_copyId: number) {
    return false
  }

  isAllBrost(_copyId: number) {
    return false
  }
}
