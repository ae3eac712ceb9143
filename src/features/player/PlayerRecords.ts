import { CommonStaticType } from '../../data/CommonStaticType'
import { RollPropertyInfo } from '../../data/RollPropertyInfo'
import { nameStr } from '../../net/nameStr'
import {
  bool,
  type Codec,
  i8,
  i16,
  i32,
  list,
  num64,
  record,
  str,
  times,
  u8,
  wireRecord,
} from '../../net/wire'
import type { StyleList } from '../../render/CharacterInfo'

/** What a figure is made of: a value for each style id, followed by the riding flag. */
export const styleList: Codec<StyleList> = {
  read(bytes) {
    const styles: StyleList = {}
    for (let left = i8.read(bytes); left > 0; left--) {
      const style = i8.read(bytes)
      styles[style] = i32.read(bytes)
    }
    styles[CommonStaticType.style_isHorse] = bytes.readBoolean()
    return styles
  },
  write(bytes, { [CommonStaticType.style_isHorse]: isRiding, ...styles }) {
    const entries = Object.entries(styles)
    bytes.writeByte(entries.length)
    for (const [style, value] of entries) {
      bytes.writeByte(Number(style))
      bytes.writeInt(Number(value))
    }
    bytes.writeBoolean(isRiding === true)
  },
  initial: () => ({ [CommonStaticType.style_isHorse]: false }),
}

export class BasicPlayerRecord extends wireRecord({
  nick: nameStr,
  level: i16,
  career: i8,
  serverId: i16,
  vipLevel: i8,
}) {}

export class FigurePlayerRecord extends wireRecord(
  {
    styles: styleList,
    clubId: num64,
    clubName: nameStr,
    clubJob: i8,
    clubLevel: i16,
    pvpMode: i8,
    combat: i32,
    teamId: i32,
  },
  BasicPlayerRecord,
) {}

export class PlayerPropertyRecord extends wireRecord({
  maxHP: num64,
  currentHp: num64,
  attack: i32,
  defense: i32,
  propertys: times(10, i32),
}) {}

export class DetailPlayerRecord extends wireRecord(
  { xianwei: i16, properties: record(PlayerPropertyRecord) },
  FigurePlayerRecord,
) {}

/** The recharge or spending score at the beginning of a day. Day 1 is today, 2 yesterday. */
export class DayScoreRecord extends wireRecord({ day: i8, score: i32 }) {}

export class MoneyRecord extends wireRecord({
  amounts: times(6, i32),
  chongZhiScore: list(i8, record(DayScoreRecord)),
  xiaoFeiScore: list(i8, record(DayScoreRecord)),
}) {}

export class SelfPlayerRecord extends wireRecord(
  { account: str, exp: num64, money: record(MoneyRecord), baggageMaxCount: i16, pvpChangeDate: i32 },
  DetailPlayerRecord,
) {}

export class RolledSlotRecord extends wireRecord({ slot: i8, property: record(RollPropertyInfo) }) {}

export class ItemRecord extends wireRecord({
  templateId: i32,
  bagType: u8,
  isBind: bool,
  count: i16,
  qhLevel: i16,
  quality: i16,
  /** When the item expires, in server seconds; 0 or less is never. */
  vaildDate: i32,
  rollPropertys: list(i8, record(RolledSlotRecord)),
}) {}

/** `slot` is the type of the gem, `value` its experience. */
export class StoneRecord extends wireRecord({ slot: i8, value: num64 }) {}

/** The gems that belong to one equipment slot, which is given by its category. */
export class StoneCategoryRecord extends wireRecord({
  categoryId: i8,
  stones: list(i8, record(StoneRecord)),
}) {}

export const stoneCategories = list(i8, record(StoneCategoryRecord))

export class GodWeaponRecord extends wireRecord({ type: i8, level: i16, isUse: bool }) {}

export const godWeapons = list(i8, record(GodWeaponRecord))
