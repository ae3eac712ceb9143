import { assert } from '../../core/assert'
import type { Point } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, num64, str, wireRecord } from '../../net/wire'
import { pointList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { getOperateDigit } from '../operateType'
import { pickOne } from '../pickOne'
import { TemplateList } from './TemplateList'

const MILLION = 1000000
const MOST_HP_BARS = 50
/** How many layers a life bar has, by the first life points, in millions, that need more. */
const HP_BARS: readonly (readonly [millions: number, bars: number])[] = [
  [10, 5],
  [20, 10],
  [50, 15],
  [100, 20],
  [200, 25],
  [500, 30],
  [1000, 35],
  [2000, 40],
  [3000, 45],
]

/** A monster: where it lives, how strong it is and what may be done with it. */
export class MonsterTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  totalHp: num64,
  /** The map it lives in. */
  sceneId: i16,
  level: i16,
  birthPoints: pointList,
  /** An effect when the character type is 2. */
  figureId: i32,
  headPath: i32,
  bornEffect: i32,
  deadEffect: i32,
  operateType: i32,
  type: i8,
  /** 1 right and down, 2 left and down, 3 right and up, 4 left and up; others as the scene likes. */
  face: i8,
  fightValue: i32,
}) {
  /** Where a player who looks for it is led. */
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

  // Each of these is so unless its digit forbids it.

  get canBeAttack() {
    return getOperateDigit(this.operateType, 1) === 0
  }

  get canBeSelect() {
    return getOperateDigit(this.operateType, 2) === 0
  }

  /** By automatic fighting. */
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

/** The monsters, and which of them can be fought on each map. */
export class MonsterTemplateList extends TemplateList {
  readonly list = new Map<number, MonsterTemplateInfo>()
  readonly mapMonsterList = new Map<number, MonsterTemplateInfo[]>()

  override getSliceSize() {
    return 400
  }

  override parseItem() {
    const info = new MonsterTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    if (info.canBeAttack) fileUnder(this.mapMonsterList, info.sceneId, info)
  }

  getMonster(id: number) {
    return assert(this.list.get(id), `怪物ID:${id}，找不到对应的静态数据。`)
  }

  /** The layers of a boss's life bar. */
  getMonsterHpBarCount(hp: number) {
    const millions = hp / MILLION
    if (millions <= 3) return 3
    return HP_BARS.find(([end]) => millions < end)?.[1] ?? MOST_HP_BARS
  }
}
