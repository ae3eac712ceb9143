import { EventDispatcher } from '../core/EventDispatcher'
import { facade, gameData } from '../core/roots'
import { type Anima, AnimaTypeTable } from '../data/AnimaTypeTable'
import { CommonStaticType as styles } from '../data/CommonStaticType'
import { EventNames } from '../data/EventNames'
import type { FigureTemplateInfo } from '../data/templates/FigureTemplateList'

/** What a character wears, by style id. The entry `style_isHorse` says whether he rides. */
export type StyleList = Record<number, number | boolean>

/** For each layer of a figure: the name of its picture, and the path of its atlas. Both are null for an empty layer. */
export interface LayerPaths {
  picPaths: (string | null)[]
  atlasPaths: (string | null)[]
}

/** The height of players on foot and of figures without a template, in pixels. */
export const DEFAULT_FIGURE_HEIGHT = 135

// Values of `FigureTemplateInfo.frameType`
const MONSTER_FRAME_TYPE = 1
const PET_FRAME_TYPE = 2

/** The first part of the frame names, by kind of figure. */
const FRAME_PREFIXES: Record<number, string> = {
  [styles.style_player]: '1',
  [styles.style_Cloth]: '1',
  [styles.style_Weapon]: '1',
  [styles.style_Horse]: '1',
  [styles.style_Wind]: '1',
  [styles.style_monster]: '8',
  [styles.style_Pet]: '8',
  [styles.style_npc]: '3',
}

/**
 * Tells a `CharacterFigure` which pictures and animations a character has, and its height. This base class is for
 * figures with a single layer, such as monsters and NPCs.
 */
export class CharacterInfo extends EventDispatcher {
  /** The template that the last call of `getLayerPaths` found. */
  figure: FigureTemplateInfo | null = null
  /** The list that was passed to `updateStyle`, not a copy. */
  protected _styleList: StyleList | null = null
  protected _roleHeight = DEFAULT_FIGURE_HEIGHT

  constructor(
    protected readonly _sourceType: number,
    private _defaultAnima: Anima | null,
  ) {
    super()
  }

  getDefaultAnima() {
    return this._defaultAnima
  }

  /** Replaces a general animation such as `stand` by that of this kind of figure. Other animations stay as they are. */
  getAnima(anima: Anima): Anima {
    if (this.isNpcStyle()) return anima === AnimaTypeTable.stand ? AnimaTypeTable.npcStand : anima
    if (!this.isMonsterStyle()) return anima
    const isPet = this.isPetFigure()
    switch (anima) {
      case AnimaTypeTable.stand:
        return isPet ? AnimaTypeTable.petStand : AnimaTypeTable.monsterStand
      case AnimaTypeTable.walk:
        return isPet ? AnimaTypeTable.petWalk : AnimaTypeTable.monsterWalk
      case AnimaTypeTable.attack:
        return isPet ? AnimaTypeTable.petAttack : AnimaTypeTable.monsterAttack
      default:
        return anima
    }
  }

  isNpcStyle() {
    return this._sourceType === styles.style_npc
  }

  isMonsterStyle() {
    return this._sourceType === styles.style_monster
  }

  /** Whether the pictures are those of a monster. A monster may look like a pet. */
  isMonsterFigure() {
    return this.getFrameType() === MONSTER_FRAME_TYPE
  }

  /** Whether the pictures are those of a pet, which has other animations than a monster. */
  isPetFigure() {
    return this.getFrameType() === PET_FRAME_TYPE
  }

  getFigureHeight() {
    return this._roleHeight
  }

  /** Whether the next animation may need other pictures than the current one. */
  needReload(current: Anima | null, next: Anima) {
    return current === null || this.checkNeedReload(current, next)
  }

  getLayerCount() {
    return 1
  }

  /** The z-order of each layer within the figure. */
  getOrders(_anima: Anima, _direction: number): readonly number[] {
    return SINGLE_LAYER_Z_ORDERS
  }

  getStyleList() {
    return this._styleList
  }

  getSourceType() {
    return this._sourceType
  }

  /** The start of an animation's frame names. NPCs have only one animation, so their names do not contain its id. */
  getFramePrefix(picPath: string, animaId: number, sourceType = this.getSourceType()) {
    const prefix = FRAME_PREFIXES[sourceType]
    if (!prefix) return ''
    return sourceType === styles.style_npc ? `${prefix}_${picPath}_` : `${prefix}_${picPath}_${animaId}_`
  }

  updateStyle(styleList: StyleList) {
    if (this._styleList && isSameStyle(this._styleList, styleList)) return
    this._styleList = styleList
    this.reflesh()
  }

  /** Makes the figures that show this character load their pictures anew. */
  reflesh() {
    this.tell(EventNames.playerInfo_styleReload)
  }

  /** Also updates the height, so it must be called before `getFigureHeight`. */
  getLayerPaths(_anima: Anima, _useBuffChange = true): LayerPaths {
    this._roleHeight = DEFAULT_FIGURE_HEIGHT
    this.figure = this.findFigure(this.styleValue(this._sourceType))
    if (!this.figure) return { picPaths: [null], atlasPaths: [null] }
    this._roleHeight = this.figure.getPicHeight()
    const picPath = this.figure.getPicPath()
    return { picPaths: [picPath], atlasPaths: [this.getAtlasPath(this.figure.getType(), picPath)] }
  }

  override dispose() {
    this._styleList = null
    this._defaultAnima = null
    super.dispose()
  }

  protected checkNeedReload(_current: Anima, _next: Anima) {
    return false
  }

  /** Looks the template up itself, because animations are chosen before `getLayerPaths` updates `figure`. */
  private getFrameType() {
    return this.findFigure(this.styleValue(this._sourceType))?.frameType
  }

  /** The value in the style list, or 0 for a style that is not worn. */
  protected styleValue(style: number) {
    return Number(this._styleList?.[style] ?? 0)
  }

  protected findFigure(id: number) {
    return id > 0 ? (gameData.allTemplates.figureTemplateList.getFigure(id) ?? null) : null
  }

  protected getAtlasPath(kind: number, picPath: string) {
    return `${facade.resPath.getCharacterPath(kind, picPath)}.png`
  }
}

const SINGLE_LAYER_Z_ORDERS: readonly number[] = [0]

function isSameStyle(one: StyleList, other: StyleList) {
  const keys = Object.keys(one)
  if (keys.length !== Object.keys(other).length) return false
  return keys.every(key => one[Number(key)] === other[Number(key)])
}
