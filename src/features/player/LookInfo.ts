import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import type { ByteArray } from '../../net/ByteArray'
import { i16, list, record, struct, u8 } from '../../net/wire'
import { addFriend } from '../../ui/tips/playerActions'
import { AdvanceItemList } from '../growth/AdvanceItemList'
import { FashionItemInfo, OwnedFashion } from '../growth/FashionItemInfo'
import { RankType } from '../rank/rankings'
import { ItemInfo } from './ItemInfo'
import { lookCompareReply, lookReply } from './lookMessages'
import type { GodWeaponTable, StoneTable } from './PlayerDataReader'
import { PlayerDetailInfo } from './PlayerDetailInfo'
import type { ItemRecord } from './PlayerRecords'
import type { WeaponGodInfo } from './WeaponGodInfo'

/** The `panelType` for a player who was chosen in a club's member list. All other values are those of `RankType`. */
const FROM_CLUB_MEMBERS = 13
const CLUB_MEMBERS_PAGE = 2

/** The outfits that a player owns, listed by type. */
export const fashionsByType = list(u8, struct({ type: i16, fashions: list(u8, record(OwnedFashion)) }))

/** A player whom the local player looks at. His window opens as soon as the server has sent three answers about him. */
export class LookInfo {
  readonly playerInfo = new PlayerDetailInfo()
  /** The worn pieces. */
  equipList: ItemInfo[] = []
  /** Skill levels by skill id. */
  readonly skillList = new Map<number, number>()
  readonly stoneInfoList: StoneTable = new Map()
  readonly godWeaponlist: GodWeaponTable = new Map()
  /** The god weapon in use. */
  currentShenBin: WeaponGodInfo | null = null
  readonly advanceItemList = new AdvanceItemList()
  readonly fashionList = new Map<number, FashionItemInfo>()

  // Only for the comparison with the local player: levels, and combat power as calculated by the server
  baoShiFight = 0 // gems
  wuHunLevel = 0 // weapon soul
  rongLuLevel = 0 // furnace
  huanZhuangFight = 0 // outfit sets
  tujianFight = 0 // atlas
  liLianLevel = 0 // daily activity
  xinFaLevel = 0 // club skills
  xinFaFight = 0 // club skills, too
  tuJianYaoJingFight = 0 // fairies
  titleFight = 0

  marryName = ''
  oathNamelist: string[] = []

  /** 1 if the window opens with the comparison, else 0. */
  lookType = 0
  /** The list of players that opens again when the window closes: a `RankType`, `FROM_CLUB_MEMBERS`, or 0 for none. */
  panelType = 0
  // Which of the server's three answers about the player have arrived
  initDataFinish1 = false
  initDataFinish2 = false
  initDataFinish3 = false

  // ---- the server's three answers

  /** Reads the first answer: the player, his equipment and his skills. Clears the data of the previous player. */
  initData(bytes: ByteArray) {
    const answer = lookReply.read(bytes)
    this.clearPlayer()
    this.initDataFinish2 = this.initDataFinish3 = false
    const { playerDataReader } = facade
    this.playerInfo.userId = answer.userId
    playerDataReader.fillDetail(this.playerInfo, answer.player)
    this.equipList = answer.equipment.map(makeWornPiece)
    for (const { id, level } of answer.skills) this.skillList.set(id, level)
    playerDataReader.fillStones(this.stoneInfoList, answer.stones ?? [])
    this.currentShenBin = playerDataReader.fillGodWeapons(this.godWeaponlist, answer.godWeapons ?? [])
    this.marryName = answer.marryName
    this.oathNamelist = answer.brothers.map(({ nick }) => nick)
    this.initDataFinish1 = true
  }

  /** Reads the second answer: companions and outfits. */
  advanceFashionInitData(bytes: ByteArray) {
    const { advanceItemList } = this
    advanceItemList.init(bytes)
    if (bytes.readBoolean()) advanceItemList.petInit(bytes)
    if (bytes.readBoolean()) advanceItemList.addEquipList(bytes)
    // The message has two lists of soul levels.
    advanceItemList.soulLevelUpdate(bytes)
    advanceItemList.soulLevelUpdate(bytes)
    for (const { type, fashions } of fashionsByType.read(bytes)) {
      const info = this.fashionList.get(type) ?? new FashionItemInfo(type)
      this.fashionList.set(type, info)
      info.setFashions(fashions)
    }
    this.initDataFinish2 = true
  }

  /** Reads the third answer: levels and combat power for the comparison window. */
  compareInitData(bytes: ByteArray) {
    const { wuHunLevel, rongLuLevel, liLianLevel, xinFa, ...fights } = lookCompareReply.read(bytes)
    Object.assign(this, fights)
    this.wuHunLevel = wuHunLevel ?? 0
    this.rongLuLevel = rongLuLevel ?? 0
    this.liLianLevel = liLianLevel ?? 0
    this.xinFaLevel = xinFa?.level ?? 0
    this.xinFaFight = xinFa?.fight ?? 0
    this.initDataFinish3 = true
  }

  // ---- lookups with the same names as in the local player's models, see `Wearer`

  getGodWeaponInfoByType(type: number) {
    return this.godWeaponlist.get(type)
  }

  /** The type of the god weapon in use, -1 without one. */
  getUseGodWeaponType() {
    return this.currentShenBin?.type ?? -1
  }

  getBodyEquipByType(categoryId: number) {
    return this.equipList.find(item => item.template?.categoryId === categoryId)
  }

  getStoneExpByType(categoryId: number, stoneType: number) {
    return this.stoneInfoList.get(categoryId)?.get(stoneType) ?? 0
  }

  getFashion(type: number) {
    return this.fashionList.get(type)
  }

  getFashionInfo(type: number, templateId: number) {
    return this.getFashion(type)?.huaxingList.get(templateId)
  }

  getSkillLevel(id: number) {
    return this.skillList.get(id) ?? 0
  }

  // ---- actions of the local player

  /** Opens the list in which the local player had chosen the other player. */
  openLastPanel() {
    const { uiPanelContainer } = facade.layerManager
    const { rankTab, rank, sheJiaoGroup, sheJiao_club } = PanelTabType
    const rankPage = findRankPage(this.panelType)
    if (rankPage > 0) {
      uiPanelContainer?.initTabs(rankTab, rank, rankPage)
    } else if (this.panelType === FROM_CLUB_MEMBERS) {
      uiPanelContainer?.initTabs(sheJiaoGroup, sheJiao_club, CLUB_MEMBERS_PAGE)
    }
    this.panelType = 0
  }

  /** Sends a friend request to the other player, or shows a tip why it is not possible. */
  addFriend() {
    const { selfPlayerInfo, friendList } = gameData
    const { shejiaoLevel: minLevel } = LevelType
    const { userId, level } = this.playerInfo
    const { quickTip } = facade.tipsManager
    const ownLevel = selfPlayerInfo?.level ?? 0
    const isFriend = friendList.getFriend(userId) !== undefined
    // If the other player's level is too low, `addFriend` shows a tip about that, even if he is a friend already.
    if (ownLevel < minLevel) quickTip.show(getText('PropertyPanel.text3', minLevel))
    else if (isFriend && level >= minLevel) quickTip.show(getText('PropertyPanel.text2'))
    else addFriend(this.playerInfo)
  }

  /** Called when the local player logs out. */
  clearData() {
    this.clearPlayer()
    this.lookType = this.panelType = 0
    this.initDataFinish1 = this.initDataFinish2 = this.initDataFinish3 = false
  }

  /** Clears the other player's data. `lookType` and `panelType` stay, because they belong to the window. */
  private clearPlayer() {
    this.playerInfo.clearData()
    for (const item of this.equipList) item.dispose()
    this.equipList = []
    this.skillList.clear()
    this.stoneInfoList.clear()
    this.godWeaponlist.clear()
    this.currentShenBin = null
    this.advanceItemList.clearData()
    for (const fashion of this.fashionList.values()) fashion.dispose()
    this.fashionList.clear()
    this.baoShiFight = this.wuHunLevel = this.rongLuLevel = this.huanZhuangFight = this.tujianFight = 0
    this.liLianLevel = this.xinFaLevel = this.xinFaFight = this.tuJianYaoJingFight = this.titleFight = 0
    this.marryName = ''
    this.oathNamelist = []
  }
}

/** The server sends worn pieces without ids, so they are numbered here. */
function makeWornPiece(data: ItemRecord, index: number) {
  const item = new ItemInfo()
  item.id = index
  facade.playerDataReader.fillItem(item, data)
  return item
}

/**
 * Returns the page of the ranking window that shows a ranking of players, or 0 if there is none. Pages have the numbers
 * of `RankType`, but `RankType.xianWei`, the ranking by combat power, is on page 1.
 */
function findRankPage(type: number) {
  if (type === RankType.xianWei) return 1
  return type >= RankType.check && type <= RankType.shenJiang ? type : 0
}
