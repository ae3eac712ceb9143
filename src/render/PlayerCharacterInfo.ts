import { gameData } from '../core/roots'
import { AnimaInfo } from '../data/AnimaInfo'
import { type Anima, AnimaTypeTable } from '../data/AnimaTypeTable'
import { CommonStaticType as styles } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import type { FigureTemplateInfo } from '../data/templates/FigureTemplateList'
import { CharacterInfo, DEFAULT_HEIGHT, type LayerPaths } from './CharacterInfo'

/** What the figure must know of the player whom it shows. */
export interface FigureOwner {
  readonly career: number
}

const FIRST_CAREER_CLOTH = '110800'
const SECOND_CAREER_CLOTH = '120800'

/** A bare request that no action answers leaves the layers as they lie. */
const KEEP_ORDERS: readonly number[] = []

interface Layer {
  kind: number
  picPath: string
}

/** Describes a player to his figure: body, weapon, mount and wing, or the one shape that a spell gives him. */
export class PlayerCharacterInfo extends CharacterInfo {
  // What the figure of a shape change or of a mount brings along
  private _buffChangeType = 0
  private _buffChangeScale = 1
  private _offsetY = 0

  constructor(
    sourceType: number,
    private _figurePlayerInfo: FigureOwner | null,
  ) {
    super(sourceType, AnimaTypeTable.stand)
  }

  override getAnima(anima: Anima): Anima {
    const changed = this.getIsBuffChange()
    const riding = this.getHorseFigure()
    switch (anima) {
      case AnimaTypeTable.stand:
        if (changed) return AnimaTypeTable.monsterStand
        return riding ? AnimaTypeTable.playerStand2 : AnimaTypeTable.playerStand1
      case AnimaTypeTable.walk:
        if (changed) return AnimaTypeTable.monsterWalk
        return riding ? AnimaTypeTable.playerWalk2 : AnimaTypeTable.playerWalk1
      case AnimaTypeTable.attack:
        return changed ? AnimaTypeTable.monsterAttack : AnimaTypeTable.playerAttack
      case AnimaTypeTable.dead:
        return changed ? AnimaTypeTable.monsterDead : AnimaTypeTable.playerDead
      default:
        return anima
    }
  }

  override getLayerCount() {
    return 4
  }

  override getOrders(anima: Anima, direction: number) {
    return anima instanceof AnimaInfo ? anima.layerOrders[orderRow(direction)]! : KEEP_ORDERS
  }

  /** The kind of the shape that a buff gives, else the player's own. */
  override getSourceType() {
    return this._buffChangeType || this._sourceType
  }

  override getLayerPaths(anima: Anima, useBuffChange = true): LayerPaths {
    this._buffChangeType = 0
    this._buffChangeScale = 1
    this._offsetY = 0
    this._roleHeight = DEFAULT_HEIGHT
    const layers = [this.findBody(useBuffChange), this.findWeapon(), this.findHorse(anima), this.findWing()]
    return {
      picPaths: layers.map(layer => layer?.picPath ?? null),
      atlasPaths: layers.map(layer => layer && this.getAtlasPath(layer.kind, layer.picPath)),
    }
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

  /** Whether a mount is to be seen; who rides without one is drawn on foot. */
  getHorseFigure() {
    return this.getIsHorse() && !this.getIsBuffChange() && this.hasHorse()
  }

  /** Whether a buff turns the player into something else. */
  getIsBuffChange() {
    return this.styleValue(styles.style_Buff) > 0
  }

  hasPet() {
    return this.styleValue(styles.style_Pet) > 0 || this.styleValue(styles.style_fashion_pet) > 0
  }

  getFabao() {
    return this.styleValue(styles.style_FaBao)
  }

  getZhengLing() {
    return this.styleValue(styles.style_ZhengLing)
  }

  getShenJian() {
    return this.styleValue(styles.style_ShenJian)
  }

  getZuji() {
    return this.styleValue(styles.style_Foot)
  }

  getShenBin() {
    return this.styleValue(styles.style_ShenBin)
  }

  override dispose() {
    this._figurePlayerInfo = null
    super.dispose()
  }

  protected override checkNeedReload(current: Anima, next: Anima) {
    return (
      AnimaTypeTable.isAttackAnima(current) !== AnimaTypeTable.isAttackAnima(next) ||
      AnimaTypeTable.isRiderAnima(current) !== AnimaTypeTable.isRiderAnima(next)
    )
  }

  private findBody(useBuffChange: boolean): Layer {
    const changed = useBuffChange && this.getIsBuffChange() ? this.findChangedShape() : null
    const figure = changed ?? this.findFashion(styles.style_fashion_cloth)
    if (figure) return toLayer(figure)
    const isFirstCareer = this._figurePlayerInfo?.career === 1
    return { kind: styles.style_player, picPath: isFirstCareer ? FIRST_CAREER_CLOTH : SECOND_CAREER_CLOTH }
  }

  private findChangedShape() {
    const buff = gameData.allTemplates.buffStateTemplateList.getTemplate(this.styleValue(styles.style_Buff))
    const figure = this.findFigure(buff?.effect ?? 0)
    if (!figure) return null
    this._buffChangeType = figure.getType()
    this._buffChangeScale = figure.getScale()
    this.standOn(figure)
    return figure
  }

  private findWeapon(): Layer | null {
    if (this.getIsBuffChange() || this.getIsHorse()) return null
    const fashion = this.findFashion(styles.style_ShenBin)
    if (fashion) return toLayer(fashion)
    const weaponId = this.styleValue(styles.style_Weapon)
    const weapon = weaponId > 0 ? gameData.allTemplates.itemTemplateList.getItem(weaponId) : undefined
    return weapon ? { kind: styles.style_player, picPath: String(weapon.getPicPath()) } : null
  }

  private findHorse(anima: Anima) {
    if (!AnimaTypeTable.isRiderAnima(anima) || !this.getHorseFigure()) return null
    const figure = this.findFashion(styles.style_fashion_horse) ?? this.findStage(styles.style_Horse)
    if (!figure) return null
    this.standOn(figure)
    return toLayer(figure)
  }

  private findWing() {
    if (this.getIsBuffChange()) return null
    const figure = this.findFashion(styles.style_fashion_wing) ?? this.findStage(styles.style_Wind)
    return figure ? toLayer(figure) : null
  }

  private findFashion(style: number) {
    const id = this.styleValue(style)
    const fashion = id > 0 ? gameData.allTemplates.fashionTemplateList.getFashion(id) : undefined
    return this.findFigure(fashion?.figureId ?? 0)
  }

  /** The look of a mount or wing that was raised to this star. */
  private findStage(advanceType: number) {
    const star = this.styleValue(advanceType)
    const stage =
      star > 0 ? gameData.allTemplates.advanceTemplateList.getStageInfo(advanceType, star) : undefined
    return this.findFigure(stage?.figureId ?? 0)
  }

  private standOn(figure: FigureTemplateInfo) {
    this._offsetY = figure.getOffsetY()
    this._roleHeight = figure.getPicHeight()
  }
}

function toLayer(figure: FigureTemplateInfo): Layer {
  return { kind: figure.getType(), picPath: figure.getPicPath() }
}

/** The rows of `AnimaInfo.layerOrders`. */
function orderRow(direction: number) {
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
