import { assert } from '../../core/assert'
import type { Point } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, num64, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { pointList } from '../compactTexts'
import { getOperateDigit } from '../operateType'
import { pickOne } from '../pickOne'
import { TemplateList } from './TemplateList'

const MILLION = 1000000
/** How many stacked hit point bars a boss has if its hit points are below this number of millions. */
const HP_BAR_COUNTS = [
  { below: 10, bars: 5 },
  { below: 20, bars: 10 },
  { below: 50, bars: 15 },
  { below: 100, bars: 20 },
  { below: 200, bars: 25 },
  { below: 500, bars: 30 },
  { below: 1000, bars: 35 },
  { below: 2000, bars: 40 },
  { below: 3000, bars: 45 },
]
const MAX_HP_BAR_COUNT = 50
/** Bosses with up to three million hit points have the fewest bars. */
const MIN_HP_BAR_COUNT = 3
const SMALL_BOSS_MAX_HP_IN_MILLIONS = 3

/** A kind of monster: its map, its strength, its look, and how players can interact with it. */
export class MonsterTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  totalHp: num64, // only read by the server
  /** The id of the monster's map. */
  sceneId: i16,
  level: i16,
  birthPoints: pointList,
  /** A figure, or an effect if `characterType` is 2. */
  figureId: i32,
  /** The number of the monster's portrait. */
  headPath: i32,
  bornEffect: i32, // unused
  deadEffect: i32, // unused
  /** Several settings, one in each decimal digit. The getters below read them. */
  operateType: i32,
  /** 1 for a boss. */
  type: i8,
  /** The direction that it faces: 1 is right down, 2 left down, 3 right up, 4 left up. Other values are random. */
  face: i8,
  fightValue: i32,
}) {
  /** The place to which a player who searches for this monster is led. Chosen at random from `birthPoints`. */
  rndPoints?: Point

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.rndPoints = pickOne(this.birthPoints)
    return this
  }

  get isBoss() {
    return this.type === 1
  }

  get characterType() {
    return getOperateDigit(this.operateType, 0)
  }

  // Each of the following is true if its digit of `operateType` is 0.

  get canBeAttack() {
    return getOperateDigit(this.operateType, 1) === 0
  }

  get canBeSelect() {
    return getOperateDigit(this.operateType, 2) === 0
  }

  /** Whether automatic fighting may select the monster as a target. */
  get canBeAFKSelect() {
    return getOperateDigit(this.operateType, 3) === 0
  }

  get isShowName() {
    return getOperateDigit(this.operateType, 4) === 0
  }

  get showShadow() {
    return getOperateDigit(this.operateType, 7) === 0
  }
}

/** The monsters. `mapMonsterList` contains those that can be attacked, by map. */
export class MonsterTemplateList extends TemplateList {
  readonly list = new Map<number, MonsterTemplateInfo>()
  readonly mapMonsterList = new Map<number, MonsterTemplateInfo[]>()

  override getSliceSize() {
    return 400
  }

  override parseItem() {
    const info = new MonsterTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    if (info.canBeAttack) addToList(this.mapMonsterList, info.sceneId, info)
  }

  getMonster(id: number) {
    return assert(this.list.get(id), `怪物ID:${id}，找不到对应的静态数据。`)
  }

  /** The number of stacked hit point bars of a boss. */
  getMonsterHpBarCount(hp: number) {
    const millions = hp / MILLION
    if (millions <= SMALL_BOSS_MAX_HP_IN_MILLIONS) return MIN_HP_BAR_COUNT
    return HP_BAR_COUNTS.find(({ below }) => millions < below)?.bars ?? MAX_HP_BAR_COUNT
  }
}
