import { facade, gameData } from '../../core/roots'
import { i8, i16, i32, list, mapped, num64, record, str, u16, wireRecord } from '../../net/wire'
import { itemList, itemLists } from '../compactTexts'
import { TimedEvent } from '../TimedEvent'
import { TemplateList } from './TemplateList'

/** The items that an entry costs. Entries of the list that are not a pair of item and count are ignored. */
const entryFee = mapped(
  itemList,
  entries => entries.filter(entry => entry.length === 2),
  entries => entries,
)

/** A mission: a level or difficulty of a copy. */
export class CopyMissionTemplateInfo extends wireRecord({
  id: i32,
  needXianwei: i8,
  name: str,
  bossId: i32,
  diff: i8,
  needLevel: i16,
  needItems: entryFee,
  firstAwards: itemList,
  /** The rewards for each immortal rank, beginning with rank 1. */
  awards: itemLists('#'),
  recommendCombat: num64,
  /** Seconds until the copy closes. */
  copyTime: i32,
}) {}

/** A copy: an instance of a map for one player, a team or the players of an event. */
export class CopyTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  dayTimes: u16,
  descriptId: str,
  /** For club expeditions: the combat power that the club needs. */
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

  /**
   * The number of finished missions, given the next one. Id 0 is the first mission, an unknown id means all are done.
   */
  countDone(nextMissionId = 0) {
    const index = this.missions.findIndex(({ id }) => id === nextMissionId)
    if (index >= 0) return index
    return nextMissionId === 0 ? 0 : this.missions.length
  }

  /** Returns the first mission if the id is unknown. */
  getMissionById(missionId: number) {
    return this.missions.find(({ id }) => id === missionId) ?? this.missions[0]
  }
}

/** The number of waves in each layer of the demon tower. */
const YAOTA_WAVES = [10, 10, 10, 15, 15, 15, 20, 20, 20]

/** The combat power recommended for the sky tower, by immortal rank: a base value and the increase per level. */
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

/** The types of copies for which the server sends how many resets are left. */
export const ResetType = { tongtian: 14, shenjiang: 15 } as const

// The copies of timed events. `TimedEvent` explains their names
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

/** The rules of copies that have no rules of their own, and of all other maps. */
const DEFAULT_RULES = {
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
type Rules = typeof DEFAULT_RULES

/** Copies in which many players meet. Magic treasures, swords, spirits and footprints (the followers) are hidden. */
const SHARED_COPY: Partial<Rules> = { showFollowers: false, ownExitText: true }
/** Copies in which players fight each other. */
const PVP_COPY: Partial<Rules> = {
  ...SHARED_COPY,
  canAFK: false,
  canPvp: true,
  walkCompleteSelectPlayer: true,
}

const RULES_BY_COPY: Readonly<Record<number, Partial<Rules>>> = {
  [LUANDOU2]: { ...PVP_COPY, canRider: false, showPetCharacter: false, showTitle: false },
  [DALUANDOU]: { ...PVP_COPY, showPetCharacter: false, showTitle: false },
  [JIAZUWAR]: { ...PVP_COPY, canRider: false, showPetCharacter: false },
  [WUSHEN]: { ...PVP_COPY, canRider: false, showPetCharacter: false, showTitle: false },
  [WANGZHE]: { ...PVP_COPY, canRider: false, showPetCharacter: false, showRelivePanel: false },
  [TGPS]: { ...PVP_COPY, canRider: false, showPet: false, showTitle: false },
  [ZUOYAO]: { ...SHARED_COPY, showPet: false, showTitle: false },
  [XUNBAO]: { ...SHARED_COPY, showPetCharacter: false, showTitle: false },
  [TGHJ]: { ...SHARED_COPY, canRider: false },
  [LIEMO]: { canRider: false, showFollowers: false },
}

/** The timed events during which a copy is open. If it has two, the first one counts that is not over for today. */
const EVENTS_BY_COPY: Readonly<Record<number, readonly number[]>> = {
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

function getRule(rule: keyof Rules, copyId: number) {
  return RULES_BY_COPY[copyId]?.[rule] ?? DEFAULT_RULES[rule]
}

/** The copies and their rules. For maps that are not copies, ask for the rules with an id that no copy has. */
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

  // The copy types in reset requests
  readonly WAIGUAN_TYPE = 11
  readonly CAILIAO_TYPE = 12
  readonly YAOTA_TYPE = 13
  readonly TONGTIAN_TYPE = ResetType.tongtian
  readonly SHENJIANG_TYPE = ResetType.shenjiang
  readonly FUMO_TYPE = 16

  // Diamonds for the next entry or reset, by the number left today: -1 stands for none left, 0 is free
  readonly CAILIAO_COSTLIST = [-1, 150, 120, 100, 0, 0, 0]
  readonly XIANJIE_COSTLIST = [-1, 50, 30, 0]
  readonly TONGTIAN_RESETCOST = [-1, 50, 30, 0]

  // Seconds until a used entry is restored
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

  /** The timed events during which a copy is open. Empty for a copy that is always open. */
  listEvents(copyId: number) {
    return EVENTS_BY_COPY[copyId] ?? []
  }

  /** The layer and wave of a demon tower level, both from 1 on. */
  getYaoTaLevel(total: number): [layer: number, wave: number] {
    let wavesBelow = 0
    for (let layer = 0; layer < YAOTA_WAVES.length; layer++) {
      const waves = YAOTA_WAVES[layer]
      if (total <= wavesBelow + waves) return [layer + 1, total - wavesBelow]
      wavesBelow += waves
    }
    return [0, 0]
  }

  /** The combat power recommended for a level of the sky tower. Undefined for the highest immortal ranks. */
  getTongtianFight(level: number) {
    const fight = TONGTIAN_FIGHTS[gameData.selfPlayerInfo?.xianwei ?? 0]
    return fight && fight[0] + fight[1] * level
  }

  getBuffIdByWarState(copyId: number, warState: number) {
    if (copyId === DALUANDOU) return this.DALUANDOU_CHANGE_BUFFID[warState + 1] ?? 0
    if (copyId === ZUOYAO) return this.ZHUOYAO_CHANGE_BUFFID[warState] ?? 0
    return 0
  }

  /** The question that the player confirms before leaving a copy. */
  getExitDes(copyId: number) {
    return facade.descriptTable.getDescript(`copy_exit_${getRule('ownExitText', copyId) ? copyId : 1002}`)
  }

  /** Whether automatic fighting starts by itself. */
  isAutoAFK(copyId: number) {
    return !this.NEWLY_COPYIDLIST.includes(copyId) && this.canAFK(copyId)
  }

  canAFK(copyId: number) {
    return getRule('canAFK', copyId)
  }

  canPvp(copyId: number) {
    return getRule('canPvp', copyId)
  }

  walkCompleteSelectPlayer(copyId: number) {
    return getRule('walkCompleteSelectPlayer', copyId)
  }

  canRider(copyId: number) {
    return getRule('canRider', copyId)
  }

  isShowPet(copyId: number) {
    return getRule('showPet', copyId)
  }

  isShowPetCharacter(copyId: number) {
    return getRule('showPetCharacter', copyId)
  }

  isShowFabao(copyId: number) {
    return getRule('showFollowers', copyId)
  }

  isShowShenJian(copyId: number) {
    return getRule('showFollowers', copyId)
  }

  isShowZhenLing(copyId: number) {
    return getRule('showFollowers', copyId)
  }

  isShowZuJi(copyId: number) {
    return getRule('showFollowers', copyId)
  }

  isShowTitle(copyId: number) {
    return getRule('showTitle', copyId)
  }

  isShowRelivePanel(copyId: number) {
    return getRule('showRelivePanel', copyId)
  }

  // Rules that are the same in all copies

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
