import type { Point } from '../../engine/geometry'
import { FigurePlayerRecord, styleList } from '../../features/player/PlayerRecords'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { type Codec, i8, i16, i32, list, num64, record, u8, u16, u32, wireRecord } from '../../net/wire'

/** In pixels of the map. */
export const point: Codec<Point> = {
  read: bytes => ({ x: bytes.readShort(), y: bytes.readShort() }),
  write(bytes, { x, y }) {
    bytes.writeShort(x)
    bytes.writeShort(y)
  },
  initial: () => ({ x: 0, y: 0 }),
}

const path = list(i16, point)

/** A point that may be missing: a byte says whether it follows. */
const optionalPoint: Codec<Point | null> = {
  read: bytes => (bytes.readByte() > 0 ? point.read(bytes) : null),
  write(bytes, place) {
    bytes.writeBoolean(place !== null)
    if (place) point.write(bytes, place)
  },
  initial: () => null,
}

// Speeds are sent in pixels per frame, times `GameData.speedOffset`.

/** A player in the message `MAP_USER_ADD`. */
export class ScenePlayerRecord extends wireRecord({
  userId: num64,
  /** The player's team in team battles. */
  warState: i32,
  maxHp: num64,
  hp: num64,
  figure: record(FigurePlayerRecord),
  speed: u8,
  x: i16,
  y: i16,
  /** Above 0 if the player is married. */
  marriage: num64,
  marryType: i8,
  isOath: i8,
  oathType: i8,
  titleId: i32,
  serverState: u32,
  buffStates: list(i8, i32),
  /** Index of the path's point that was reached last. */
  pathIndex: i16,
  path,
}) {}

/** The message `PLAYER_MOVE`. */
export class PlayerMoveRecord extends wireRecord({ userId: num64, pathIndex: i16, path }) {}

/** The message `PLAYER_STYLE_UPDATE`. */
export class PlayerStyleRecord extends wireRecord({
  userId: num64,
  warState: i32,
  styles: styleList,
  speed: u8,
}) {}

/** The message `PLAYER_NAME_CHANGE`. */
export class PlayerNameRecord extends wireRecord({
  userId: num64,
  marriage: num64,
  marryType: i8,
  isOath: i8,
  oathType: i8,
  nick: nameStr,
}) {}

/** The message `CITYKING_INFO`. */
export class CityKingRecord extends wireRecord({
  serverId: i16,
  userId: num64,
  nick: nameStr,
  titleId: i32,
  career: i8,
  vipLevel: i8,
  level: i16,
  xianwei: i8,
  combat: u32,
  styles: styleList,
  clubName: nameStr,
  marryType: i8,
  oathType: i8,
}) {}

/** A monster in the message `MAP_MONSTER_UPDATE`. */
export class MonsterRecord extends wireRecord({
  id: i32,
  templateId: i32,
  warState: i32,
  x: i32,
  y: i32,
  maxHp: num64,
  hp: num64,
  speed: u8,
  serverState: u32,
  path,
  buffStates: list(i8, u32),
}) {}

/** The part of the message `MAP_MONSTER_MOVE` that follows the monster's id. */
export class MonsterMoveRecord extends wireRecord({ from: point, speed: u8, path }) {}

/** The message `BUFF_STATE_UPDATE`. */
export class BuffStateRecord extends wireRecord({ type: u8, id: num64, states: list(i8, u32) }) {}

/** The HP that is left after a hit, and the hit's result: one of `CommonStaticType.attackResult_…`. */
export class HitRecord extends wireRecord({ hp: num64, result: i16 }) {}

/** A victim of an attack. */
export class VictimRecord extends wireRecord({
  id: num64,
  type: i8,
  hits: list(i16, record(HitRecord)),
  /** Where the victim is knocked back to. */
  hitBackPos: optionalPoint,
  serverState: u32,
}) {}

/** The message `TARGET_ATTACK`. */
export class AttackRecord extends wireRecord({
  attackType: i8,
  attackId: num64,
  skillId: i32,
  skillLevel: u8,
  targetId: num64,
  targetType: u8,
  skillX: i32,
  skillY: i32,
  attackState: u32,
  victims: list(i32, record(VictimRecord)),
}) {}

/** A drop in the message `DROPITEM_ADD`. */
export class DropRecord extends wireRecord({ id: i32, templateId: i32, ownerId: num64, x: i32, y: i32 }) {}

/** Kind and position of a collect point. */
export class CollectPlaceRecord extends wireRecord({ warState: i32, templateId: i32, x: u16, y: u16 }) {}

/** A collect point in the message `COLLECT_UPDATE`. State 0 means that it is gone, and no place follows. */
export class CollectRecord extends wireRecord({ id: i32, state: i8 }) {
  place: CollectPlaceRecord | null = null

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.place = this.state === 0 ? null : new CollectPlaceRecord().readFrom(bytes)
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    this.place?.writeTo(bytes)
  }
}
