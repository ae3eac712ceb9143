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
  /** The immortal rank that a player must have. */
  needXianwei: i8,
  name: str,
  bossId: i32,
  diff: i8, // unused
  needLevel: i16,
  needItems: entryFee,
  /** The additional rewards for the first victory. */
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
  /** How often a day a player can enter. */
  dayTimes: u16,
  descriptId: str,
  /** For club expeditions: the combat power that the club needs. */
  clubFight: num64,
  /** How often a day a player can go back to the first mission. */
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
   * How many missions the player has finished. `nextMissionId` is the one that he plays next: 0 stands for the first
   * mission, and an unknown id means that he has finished all.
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
const DEMON_TOWER_WAVES_BY_LAYER = [10, 10, 10, 15, 15, 15, 20, 20, 20]

/** The combat power that is recommended for the sky tower, by immortal rank. */
const SKY_TOWER_COMBAT_POWER_BY_RANK = [
  { base: 50000, perLevel: 1000 },
  { base: 100000, perLevel: 2000 },
  { base: 200000, perLevel: 6000 },
  { base: 500000, perLevel: 10000 },
  { base: 1000000, perLevel: 20000 },
  { base: 2000000, perLevel: 60000 },
  { base: 5000000, perLevel: 60000 },
  { base: 8000000, perLevel: 80000 },
  { base: 12000000, perLevel: 80000 },
]

/** The types of copies for which the server sends how many resets are left. */
export const ResettableCopy = { skyTower: 14, divineGenerals: 15 } as const

/** The copies of timed events, by the names that `TimedEvent` explains. */
const EventCopy = {
  melee: 31401,
  campMelee: 30301,
  clubWar: 30701,
  warGods: 91012,
  kings: 30901,
  merchants: 31201,
  impHunt: 30501,
  treasureHunt: 31001,
  illusion: 92011,
  demonHunt: 31101,
  peoplesBoss: 31301,
  clubTrial: 16710,
} as const

/** The rules of copies that have no rules of their own, and of all other maps. */
const DEFAULT_RULES = {
  canAFK: true,
  canPvp: false,
  /** While the player stands still, other players can be selected for him automatically, not only monsters and NPCs. */
  walkCompleteSelectPlayer: false,
  canRider: true,
  /** Players have their pets with them. */
  showPet: true,
  /** The pets that players have with them are visible. */
  showPetCharacter: true,
  /** Magic treasures, divine swords, spirits and footprints are visible. */
  showFollowers: true,
  showTitle: true,
  showRelivePanel: true,
  /** The question before leaving the copy has a text of its own. */
  ownExitText: false,
}
type CopyRules = typeof DEFAULT_RULES

/** Copies in which many players meet. */
const SHARED_COPY_RULES: Partial<CopyRules> = { showFollowers: false, ownExitText: true }
/** Copies in which players fight each other. */
const PVP_COPY_RULES: Partial<CopyRules> = {
  ...SHARED_COPY_RULES,
  canAFK: false,
  canPvp: true,
  walkCompleteSelectPlayer: true,
}

const RULES_BY_COPY: Readonly<Record<number, Partial<CopyRules>>> = {
  [EventCopy.melee]: { ...PVP_COPY_RULES, canRider: false, showPetCharacter: false, showTitle: false },
  [EventCopy.campMelee]: { ...PVP_COPY_RULES, showPetCharacter: false, showTitle: false },
  [EventCopy.clubWar]: { ...PVP_COPY_RULES, canRider: false, showPetCharacter: false },
  [EventCopy.warGods]: { ...PVP_COPY_RULES, canRider: false, showPetCharacter: false, showTitle: false },
  [EventCopy.kings]: { ...PVP_COPY_RULES, canRider: false, showPetCharacter: false, showRelivePanel: false },
  [EventCopy.merchants]: { ...PVP_COPY_RULES, canRider: false, showPet: false, showTitle: false },
  [EventCopy.impHunt]: { ...SHARED_COPY_RULES, showPet: false, showTitle: false },
  [EventCopy.treasureHunt]: { ...SHARED_COPY_RULES, showPetCharacter: false, showTitle: false },
  [EventCopy.illusion]: { ...SHARED_COPY_RULES, canRider: false },
  [EventCopy.demonHunt]: { canRider: false, showFollowers: false },
}

/** The timed events during which a copy is open. Of two events, the second counts when the first is over for today. */
const EVENTS_BY_COPY: Readonly<Record<number, readonly number[]>> = {
  [EventCopy.impHunt]: [TimedEvent.impHunt],
  [EventCopy.illusion]: [TimedEvent.illusion],
  [EventCopy.campMelee]: [TimedEvent.campMelee],
  [EventCopy.warGods]: [TimedEvent.warGods],
  [EventCopy.clubWar]: [TimedEvent.clubWar],
  [EventCopy.clubTrial]: [TimedEvent.clubTrial],
  [EventCopy.treasureHunt]: [TimedEvent.treasureHunt],
  [EventCopy.demonHunt]: [TimedEvent.demonHunt],
  [EventCopy.merchants]: [TimedEvent.merchants],
  [EventCopy.melee]: [TimedEvent.melee],
  [EventCopy.kings]: [TimedEvent.kings],
  [EventCopy.peoplesBoss]: [TimedEvent.peoplesBoss, TimedEvent.eveningBoss],
}

/** The question before the player leaves a copy that has no text of its own. */
const DEFAULT_EXIT_TEXT_ID = 1002

function getRule(rule: keyof CopyRules, copyId: number) {
  return RULES_BY_COPY[copyId]?.[rule] ?? DEFAULT_RULES[rule]
}

/** The copies and their rules. For the rules of other maps, pass an id that no copy has. */
export class CopyTemplateList extends TemplateList {
  readonly YAOTA_COPYID = 10003 // the demon tower
  readonly TONGTIAN_COPYID = 10004 // the sky tower
  readonly CAILIAO_COPYID = 50101 // materials for upgrades
  readonly XIUXIAN_COPYID = 50201 // the cultivation copy
  readonly XIANYUAN_COPYID = 50301 // for couples
  readonly JIEYI_COPYID = 50401 // for sworn brothers
  readonly WAIGUAN_COPYID = 50501 // appearance equipment
  readonly SHOUHU_COPYID = 51101 // the guard copy: a team protects an NPC
  readonly clubExpeditionCopyList = [16110, 16210, 16310, 16410, 16510]
  readonly CLUBBOSS_COPYID = 16610
  readonly CLUBBOSS_SHILIANID = EventCopy.clubTrial
  /** The first and the last map with a world boss. */
  readonly WORLDBOSSMAPID_MIN = 4001
  readonly WORLDBOSSMAPID_MAX = 4036
  readonly WORLDBOSSGOD_IDLIST = [80001, 80002, 80003] // divine generals
  readonly WORLDBOSSPERSON_IDLIST = [70102, 70104, 70105, 70106, 70103, 70101] // personal bosses
  readonly WUSHEN_COPYID = EventCopy.warGods
  readonly DALUANDOU_COPYID = EventCopy.campMelee
  readonly JIAZUWAR_COPYID = EventCopy.clubWar
  readonly WANGZHE_COPYID = EventCopy.kings
  readonly ZUOYAO_COPYID = EventCopy.impHunt
  readonly XUNBAO_COPYID = EventCopy.treasureHunt
  readonly TGHJ_COPYID = EventCopy.illusion
  readonly TGXS_COPYID = 80006 // bounties
  readonly TGPS_COPYID = EventCopy.merchants
  readonly LIEMO_COPYID = EventCopy.demonHunt
  readonly QMZF_COPYID = EventCopy.peoplesBoss
  readonly LUANDOU2_COPYID = EventCopy.melee
  readonly NEWLY_COPYIDLIST = [20101, 20102, 20103, 20104, 20105, 20106, 20107] // story copies for new players

  // The maps of the war of gods: the trial, and the three layers above it
  readonly WUSHEN_MAPID_SHILIAN = 9102
  readonly WUSHEN_MAPID_REN = 9103
  readonly WUSHEN_MAPID_DI = 9104
  readonly WUSHEN_MAPID_TIAN = 9105

  // The copy types in reset requests
  readonly WAIGUAN_TYPE = 11 // appearance equipment
  readonly CAILIAO_TYPE = 12 // materials
  readonly YAOTA_TYPE = 13 // the demon tower
  readonly TONGTIAN_TYPE = ResettableCopy.skyTower // the sky tower
  readonly SHENJIANG_TYPE = ResettableCopy.divineGenerals // divine generals
  readonly FUMO_TYPE = 16 // the club boss

  // The price of an entry or reset in diamonds, by the number that the player has left today: -1 if he has none, 0 is
  // free
  readonly CAILIAO_COSTLIST = [-1, 150, 120, 100, 0, 0, 0] // materials for upgrades
  readonly XIANJIE_COSTLIST = [-1, 50, 30, 0] // the copies for couples and for sworn brothers
  readonly TONGTIAN_RESETCOST = [-1, 50, 30, 0] // the sky tower

  // Seconds until a used entry is restored
  readonly COPYXIUXIANRESET_CD = 1800 // the cultivation copy
  readonly COPYPERSONBOSSREST_CD = 10800 // personal bosses

  // The buffs that mark a player's side or state
  readonly DALUANDOU_CHANGE_BUFFID = [71, 72, 70] // the three camps of the camp melee
  readonly ZHUOYAO_CHANGE_BUFFID = [66, 67, 68] // the disguises in the imp hunt
  readonly XUNBAO_CHANGE_BUFFID = 65 // the treasure hunt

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
    for (let layer = 0; layer < DEMON_TOWER_WAVES_BY_LAYER.length; layer++) {
      const waves = DEMON_TOWER_WAVES_BY_LAYER[layer]
      if (total <= wavesBelow + waves) return [layer + 1, total - wavesBelow]
      wavesBelow += waves
    }
    return [0, 0]
  }

  /** The combat power recommended for a level of the sky tower. Undefined for the highest immortal ranks. */
  getTongtianFight(level: number) {
    const fight = SKY_TOWER_COMBAT_POWER_BY_RANK[gameData.selfPlayerInfo?.xianwei ?? 0]
    return fight && fight.base + fight.perLevel * level
  }

  /**
   * The buff that changes a player's look in the camp melee and in the imp hunt; 0 elsewhere. `warState` is his camp
   * (-1 to 1) or his disguise (0 to 2).
   */
  getBuffIdByWarState(copyId: number, warState: number) {
    if (copyId === EventCopy.campMelee) return this.DALUANDOU_CHANGE_BUFFID[warState + 1] ?? 0
    if (copyId === EventCopy.impHunt) return this.ZHUOYAO_CHANGE_BUFFID[warState] ?? 0
    return 0
  }

  /** The question that the player confirms before leaving a copy. */
  getExitDes(copyId: number) {
    const textId = getRule('ownExitText', copyId) ? copyId : DEFAULT_EXIT_TEXT_ID
    return facade.descriptTable.getDescript(`copy_exit_${textId}`)
  }

  /** Whether automatic fighting starts by itself when a player enters the copy. */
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

  /** Whether players can ride. */
  canRider(copyId: number) {
    return getRule('canRider', copyId)
  }

  isShowPet(copyId: number) {
    return getRule('showPet', copyId)
  }

  isShowPetCharacter(copyId: number) {
    return getRule('showPetCharacter', copyId)
  }

  // The companions that follow a character: magic treasure, divine sword, spirit, footprint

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

  /** Whether the titles over the characters are shown. */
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

  /** Whether a player who gathers something can be interrupted. */
  collectCanBeStop(_copyId: number) {
    return false
  }

  /** Whether the server broadcasts all objects of the map, not only those around the player. */
  isAllBrost(_copyId: number) {
    return false
  }
}
