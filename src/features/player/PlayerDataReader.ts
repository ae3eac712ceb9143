import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ByteArray } from '../../net/ByteArray'
import type { StyleList } from '../../render/CharacterInfo'
import type { BasePlayerInfo } from './BasePlayerInfo'
import type { FigurePlayerInfo } from './FigurePlayerInfo'
import type { ItemInfo } from './ItemInfo'
import type { PlayerDetailInfo } from './PlayerDetailInfo'
import {
  BasicPlayerRecord,
  DetailPlayerRecord,
  FigurePlayerRecord,
  type GodWeaponRecord,
  godWeapons,
  ItemRecord,
  PlayerPropertyRecord,
  type StoneCategoryRecord,
  stoneCategories,
  styleList,
} from './PlayerRecords'
import type { SelfPlayerInfo } from './SelfPlayerInfo'
import { WeaponGodInfo } from './WeaponGodInfo'

/** The experience of the gems: by the category of the equipment slot, then by gem type. */
export type StoneTable = Map<number, Map<number, number>>
export type GodWeaponTable = Map<number, WeaponGodInfo>

/** Copies the records that many messages share into players and items. */
export class PlayerDataReader {
  /** Reads what a player's figure is made of, with the buff that transforms it in some events. */
  getPlayerStyleBin(bytes: ByteArray, warState = 0) {
    return addTransformBuff(styleList.read(bytes), warState)
  }

  readPlayerStyle(player: FigurePlayerInfo, bytes: ByteArray, warState = 0) {
    this.fillStyle(player, styleList.read(bytes), warState)
  }

  readPlayerBasic(player: BasePlayerInfo, bytes: ByteArray) {
    this.fillBasic(player, new BasicPlayerRecord().readFrom(bytes))
  }

  readPlayerFigure(player: FigurePlayerInfo, bytes: ByteArray, warState = 0) {
    this.fillFigure(player, new FigurePlayerRecord().readFrom(bytes), warState)
  }

  readPlayerDetail(player: PlayerDetailInfo, bytes: ByteArray) {
    this.fillDetail(player, new DetailPlayerRecord().readFrom(bytes))
  }

  setPlyerPropertys(player: PlayerDetailInfo, bytes: ByteArray) {
    this.fillProperties(player, new PlayerPropertyRecord().readFrom(bytes))
  }

  /** Reads the fields of `SelfPlayerRecord`, in its order. `MoneyInfo` reads the money itself. */
  readSelfPlayer(player: SelfPlayerInfo, bytes: ByteArray) {
    this.readPlayerDetail(player, bytes)
    player.handledClubId = player.clubId
    player.account = bytes.readString()
    player.exp = bytes.readNumber()
    player.moneyInfo.setMoney(bytes)
    player.updateBagMaxCount(bytes.readShort())
    player.pvpChangeDate = bytes.readInt()
  }

  /** Returns whether the item lies in another bag than before. */
  setItem(item: ItemInfo, bytes: ByteArray) {
    return this.fillItem(item, new ItemRecord().readFrom(bytes))
  }

  setStoneInfo(table: StoneTable, bytes: ByteArray) {
    this.fillStones(table, stoneCategories.read(bytes))
  }

  /** Returns the god weapon in use, or null. */
  setGodWeaponInfo(table: GodWeaponTable, bytes: ByteArray) {
    return this.fillGodWeapons(table, godWeapons.read(bytes))
  }

  // ---- copying records that the caller has already read

  /** Returns whether the item lies in another bag than before. */
  fillItem(item: ItemInfo, data: ItemRecord) {
    const isMoved = item.bagType !== data.bagType
    item.setTemplateId(data.templateId)
    item.bagType = data.bagType
    item.isBind = data.isBind
    item.count = data.count
    item.qhLevel = data.qhLevel
    item.quality = data.quality
    item.vaildDate = data.vaildDate * 1000
    item.rollProperty.clear()
    for (const { slot, property } of data.rollPropertys) item.rollProperty.set(slot, property)
    item.updateInfo()
    return isMoved
  }

  fillStones(table: StoneTable, categories: readonly StoneCategoryRecord[]) {
    for (const { categoryId, stones } of categories) {
      const category = getOrCreate(table, categoryId, () => new Map<number, number>())
      for (const { slot, value } of stones) category.set(slot, value)
    }
  }

  /** Returns the god weapon in use, or null. */
  fillGodWeapons(table: GodWeaponTable, weapons: readonly GodWeaponRecord[]) {
    let used: WeaponGodInfo | null = null
    for (const { type, level, isUse } of weapons) {
      const weapon = getOrCreate(table, type, () => new WeaponGodInfo(type))
      weapon.level = level
      weapon.isUse = isUse
      if (isUse) used = weapon
    }
    return used
  }

  fillStyle(player: FigurePlayerInfo, styles: StyleList, warState = 0) {
    player.characterInfo.updateStyle(addTransformBuff(styles, warState))
  }

  fillFigure(player: FigurePlayerInfo, data: FigurePlayerRecord, warState = 0) {
    this.fillBasic(player, data)
    this.fillStyle(player, data.styles, warState)
    player.clubId = data.clubId
    player.clubName = data.clubName
    player.clubJob = data.clubJob
    player.clubLevel = data.clubLevel
    player.setPKmode(data.pvpMode)
    player.setCombat(data.combat)
    player.teamId = data.teamId
    player.characterInfo.reflesh()
  }

  fillDetail(player: PlayerDetailInfo, data: DetailPlayerRecord) {
    this.fillFigure(player, data)
    player.setXianwei(data.xianwei)
    this.fillProperties(player, data.properties)
  }

  private fillBasic(player: BasePlayerInfo, data: BasicPlayerRecord) {
    player.nick = data.nick
    player.setLevel(data.level)
    player.setCareer(data.career)
    player.serverId = data.serverId
    player.setVipLevel(data.vipLevel)
  }

  private fillProperties(player: PlayerDetailInfo, data: PlayerPropertyRecord) {
    player.maxHP = data.maxHP
    player.currentHp = data.currentHp
    player.attack = data.attack
    player.defense = data.defense
    player.propertys = data.propertys
  }
}

/**
 * Adds the buff that changes a player's figure. In the camp melee it depends on his camp (`warState`). In the imp hunt
 * (捉妖) every player is transformed.
 */
function addTransformBuff(styles: StyleList, warState: number) {
  const { copyTemplateList } = gameData.allTemplates
  const copyId = gameData.copyInfo.currentId
  const isImpHunt = copyId === copyTemplateList.ZUOYAO_COPYID
  if (!isImpHunt && warState <= 0) return styles
  const buff = copyTemplateList.getBuffIdByWarState(copyId, warState)
  if (isImpHunt || buff > 0) styles[CommonStaticType.style_Buff] = buff
  return styles
}

function getOrCreate<K, V>(table: Map<K, V>, key: K, make: () => V) {
  let value = table.get(key)
  if (value === undefined) {
    value = make()
    table.set(key, value)
  }
  return value
}
