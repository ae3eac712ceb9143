import { gameData } from '../core/roots'
import { AnimaInfo } from '../data/AnimaInfo'
import { type Anima, AnimaTypeTable } from '../data/AnimaTypeTable'
import { CommonStaticType as styles } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import type { FigureTemplateInfo } from '../data/templates/FigureTemplateList'
import { CharacterInfo, DEFAULT_FIGURE_HEIGHT, type LayerPaths } from './CharacterInfo'

/** What the figure needs to know about its player. */
export interface FigureOwner {
  readonly career: number
}

// The pictures of players who wear no outfit
const CLOTH_OF_FIRST_CAREER = '110800'
const CLOTH_OF_SECOND_CAREER = '120800'
const FIRST_CAREER = 1

/** An empty list, with which the layers keep their present z-order. For animations that players do not have. */
const UNCHANGED_Z_ORDERS: readonly number[] = []

interface Layer {
  kind: number
  picPath: string
}

/**
 * Tells a `CharacterFigure` how a player looks: body, weapon, mount and wings, or the single picture of the creature
 * into which a buff has transformed him.
 */
export class PlayerCharacterInfo extends CharacterInfo {
  // Kind and scale of the creature into which a buff has transformed the player
  private _buffChangeType = 0
  private _buffChangeScale = 1
  /** From the feet to the middle of the picture, for a rider or a transformed player; 0 for all others. */
  private _offsetY = 0

  constructor(
    sourceType: number,
    private _figurePlayerInfo: FigureOwner | null,
  ) {
    super(sourceType, AnimaTypeTable.stand)
  }

  override getAnima(anima: Anima): Anima {
    const isTransformed = this.getIsBuffChange()
    const isRiding = this.getHorseFigure()
    switch (anima) {
      case AnimaTypeTable.stand:
        if (isTransformed) return AnimaTypeTable.monsterStand
        return isRiding ? AnimaTypeTable.playerStand2 : AnimaTypeTable.playerStand1
      case AnimaTypeTable.walk:
        if (isTransformed) return AnimaTypeTable.monsterWalk
        return isRiding ? AnimaTypeTable.playerWalk2 : AnimaTypeTable.playerWalk1
      case AnimaTypeTable.attack:
        return isTransformed ? AnimaTypeTable.monsterAttack : AnimaTypeTable.playerAttack
      case AnimaTypeTable.dead:
        return isTransformed ? AnimaTypeTable.monsterDead : AnimaTypeTable.playerDead
      default:
        return anima
    }
  }

  override getLayerCount() {
    return 4
  }

  override getOrders(anima: Anima, direction: number) {
    return anima instanceof AnimaInfo ? anima.layerOrders[findOrderRow(direction)]! : UNCHANGED_Z_ORDERS
  }

  /** The kind of creature into which a buff has transformed the player, or else the player's own kind. */
  override getSourceType() {
    return this._buffChangeType || this._sourceType
  }

  override getLayerPaths(anima: Anima, useBuffChange = true): LayerPaths {
    this.resetShape()
    const layers = [this.findBody(useBuffChange), this.findWeapon(), this.findHorse(anima), this.findWing()]
    return {
      picPaths: layers.map(layer => layer?.picPath ?? null),
      atlasPaths: layers.map(layer => layer && this.getAtlasPath(layer.kind, layer.picPath)),
    }
  }

  /** The shape of a player on foot. `findBody` changes it for a transformed player, `findHorse` for a rider. */
  private resetShape() {
    this._buffChangeType = 0
    this._buffChangeScale = 1
    this._offsetY = 0
    this._roleHeight = DEFAULT_FIGURE_HEIGHT
  }

  getBuffChangeScale() {
    return this._buffChangeScale
  }

  getYOffset() {
    return this._offsetY
  }

  setIsHorse(value: boolean) {
    this._styleList ??= {}
    if (this._styleList[styles.style_isHorse] === value) return
    this._styleList[styles.style_isHorse] = value
    this.reflesh()
  }

  getIsHorse() {
    return this._styleList?.[styles.style_isHorse] === true
  }

  hasHorse() {
    return this.styleValue(styles.style_fashion_horse) > 0 || this.styleValue(styles.style_Horse) > 0
  }

  /** Whether the player is drawn on a mount. A rider without a mount is drawn on foot. */
  getHorseFigure() {
    return this.getIsHorse() && !this.getIsBuffChange() && this.hasHorse()
  }

  /** Whether a buff has transformed the player into a creature. */
  getIsBuffChange() {
    return this.styleValue(styles.style_Buff) > 0
  }

  hasPet() {
    return this.styleValue(styles.style_Pet) > 0 || this.styleValue(styles.style_fashion_pet) > 0
  }

  /** The worn treasure (法宝), or 0. */
  getFabao() {
    return this.styleValue(styles.style_FaBao)
  }

  /** The worn array spirit (阵灵), or 0. */
  getZhengLing() {
    return this.styleValue(styles.style_ZhengLing)
  }

  /** The worn divine sword (神剑), or 0. */
  getShenJian() {
    return this.styleValue(styles.style_ShenJian)
  }

  /** The worn footprints (足迹), or 0. */
  getZuji() {
    return this.styleValue(styles.style_Foot)
  }

  /** The worn god weapon (神兵), or 0. */
  getShenBin() {
    return this.styleValue(styles.style_ShenBin)
  }

  override dispose() {
    this._figurePlayerInfo = null
    super.dispose()
  }

  protected override checkNeedReload(current: Anima, next: Anima) {
    const { isAttackAnima, isRiderAnima } = AnimaTypeTable
    const startsOrEndsAttack = isAttackAnima(current) !== isAttackAnima(next)
    const mountsOrDismounts = isRiderAnima(current) !== isRiderAnima(next)
    return startsOrEndsAttack || mountsOrDismounts
  }

  private findBody(useBuffChange: boolean): Layer {
    const creature = useBuffChange && this.getIsBuffChange() ? this.findBuffFigure() : null
    const figure = creature ?? this.findFashionFigure(styles.style_fashion_cloth)
    if (figure) return toLayer(figure)
    const isFirstCareer = this._figurePlayerInfo?.career === FIRST_CAREER
    const picPath = isFirstCareer ? CLOTH_OF_FIRST_CAREER : CLOTH_OF_SECOND_CAREER
    return { kind: styles.style_player, picPath }
  }

  private findBuffFigure() {
    const buff = gameData.allTemplates.buffStateTemplateList.getTemplate(this.styleValue(styles.style_Buff))
    const figure = this.findFigure(buff?.effect ?? 0)
    if (!figure) return null
    this._buffChangeType = figure.getType()
    this._buffChangeScale = figure.getScale()
    this.copyHeightAndOffset(figure)
    return figure
  }

  private findWeapon(): Layer | null {
    if (this.getIsBuffChange() || this.getIsHorse()) return null
    const godWeapon = this.findFashionFigure(styles.style_ShenBin)
    if (godWeapon) return toLayer(godWeapon)
    const weaponId = this.styleValue(styles.style_Weapon)
    const weapon = weaponId > 0 ? gameData.allTemplates.itemTemplateList.getItem(weaponId) : undefined
    return weapon ? { kind: styles.style_player, picPath: String(weapon.getPicPath()) } : null
  }

  private findHorse(anima: Anima) {
    if (!AnimaTypeTable.isRiderAnima(anima) || !this.getHorseFigure()) return null
    const figure =
      this.findFashionFigure(styles.style_fashion_horse) ?? this.findStageFigure(styles.style_Horse)
    if (!figure) return null
    this.copyHeightAndOffset(figure)
    return toLayer(figure)
  }

  private findWing() {
    if (this.getIsBuffChange()) return null
    const figure =
      this.findFashionFigure(styles.style_fashion_wing) ?? this.findStageFigure(styles.style_Wind)
    return figure ? toLayer(figure) : null
  }

  private findFashionFigure(style: number) {
    const id = this.styleValue(style)
    if (id === 0) return null
    const fashion = gameData.allTemplates.fashionTemplateList.getFashion(id)
    return this.findFigure(fashion?.figureId ?? 0)
  }

  /** The look of the player's own mount or wings, which depends on how far they are upgraded. */
  private findStageFigure(advanceType: number) {
    const star = this.styleValue(advanceType)
    if (star === 0) return null
    const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(advanceType, star)
    return this.findFigure(stage?.figureId ?? 0)
  }

  private copyHeightAndOffset(figure: FigureTemplateInfo) {
    this._offsetY = figure.getOffsetY()
    this._roleHeight = figure.getPicHeight()
  }
}

function toLayer(figure: FigureTemplateInfo): Layer {
  return { kind: figure.getType(), picPath: figure.getPicPath() }
}

/** The row of `AnimaInfo.layerOrders` for a direction. */
function findOrderRow(direction: number) {
  switch (direction) {
    case DirType.leftTop:
      return 0
    case DirType.rightTop:
      return 1
    case DirType.leftBottom:
      return 2
    default:
      return 3
  }
}
