import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { PropertyType } from '../../data/PropertyType'
import type { PropertyValue } from '../../data/PropertyValue'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { QVPanel } from '../widgets/QVPanel'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { FashionTabButton } from './FashionTabButton'
import { lightButton } from './light'
import { lightStars } from './lightStars'
import { MoneyView } from './MoneyView'
import { onClickInList } from './onClick'
import { RowList } from './RowList'
import { raiseFashion } from './raiseFashion'
import { sendOnce } from './sendOnce'
import { showEffect } from './showEffect'
import { showFigure } from './showFigure'
import { sortFashions } from './sortFashions'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const { playerStand1, playerStand2, stand } = AnimaTypeTable

const ROW_SIZE = [314, 110] as const
const PROPERTY_ROWS = [0, 1, 2, 3]
const WEAR_OPERATION = 1
const UNDRESS_OPERATION = 2
/** The request to wear something contains a star only for the look of a companion's stage. For fashions it is 0. */
const NO_STAR = 0

/** Clothes are shown on a figure of the player, which would be too small otherwise. */
const CLOTHES_SCALE = 1.2

/** Position and animation of the figure that wears the selected fashion. */
interface Pose {
  /** The height of the glowing ground effect. */
  glowY: number
  anima: typeof playerStand1 | typeof stand
  x: number
  y: number
}

/** Poses by fashion type. */
const POSES: Readonly<Record<number, Pose>> = {
  [style_fashion_cloth]: { glowY: 45, anima: playerStand1, x: 138, y: 54 },
  [style_fashion_horse]: { glowY: 75, anima: playerStand2, x: 185, y: 83 },
  [style_fashion_wing]: { glowY: 75, anima: playerStand2, x: 181, y: 27 },
  [style_fashion_pet]: { glowY: 75, anima: stand, x: 165, y: 70 },
}

export interface FashionWindow {
  layoutName: string
  /** The fashion type, such as `CommonStaticType.style_fashion_cloth`. */
  type: number
  templates: readonly FashionTemplateInfo[]
  /** The companion whose look the fashion replaces, such as `CommonStaticType.style_Horse`; 0 for clothes. */
  advanceType?: number
  /** The text key of the message for a player with too few pieces for the next star. */
  notEnoughTextKey: string
}

/** Lists all fashions of one type. The selected one is shown with its properties, and can be upgraded or worn. */
export class FashionPanel extends QVPanel {
  private readonly rows: RowList<FashionTemplateInfo, FashionTabButton>
  private selected: FashionTemplateInfo | null = null
  /** The fashion that is marked as worn. It changes with the request, before the server has confirmed. */
  private wornId: number

  constructor(private readonly window: FashionWindow) {
    super(window.layoutName)
    this.wornId = this.readWornId()
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    this.put('moneyLayer', new MoneyView())
    const { CHARACTER_BG_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, 'show_panel', CHARACTER_BG_EFFECT, { x: 167, y: POSES[window.type]!.glowY })
    this.rows = new RowList(this, 'btnListView__1', {
      make: (template: FashionTemplateInfo) => this.makeRow(template),
      id: template => template.templateId,
      size: ROW_SIZE,
    })
    this.onPress({ upBtn: this.upgrade, addBtn: this.showSources })
    this.followFashions(window.type)
    const templates = sortFashions(window.templates, template => this.getStar(template))
    this.rows.show(templates)
    if (templates[0]) this.select(templates[0])
  }

  private followFashions(ownType: number) {
    const { fashionInfo, itemInfoList } = gameData
    this.follow(fashionInfo, EventNames.fashion_infoUpdate, ([type]) => {
      if (type === ownType) this.showSelected()
    })
    this.follow(fashionInfo, EventNames.fashion_hauxingUpdate, ([type, id]) => {
      if (type === ownType) this.markWorn(id)
    })
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, () => {
      for (const row of this.rows.getRows()) this.showCount(row)
    })
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showCost)
  }

  /** 0 if the player does not own the fashion. */
  private getStar({ templateId }: FashionTemplateInfo) {
    return gameData.fashionInfo.getFashionInfo(this.window.type, templateId)?.star ?? 0
  }

  /** The price of the next star, or null at the last star. The first star is the activation. */
  private getCost(template: FashionTemplateInfo) {
    const next = template.stars.get(this.getStar(template) + 1)
    if (!next) return null
    const [itemId = 0, needed = 0] = next.needItems[0] ?? []
    return { itemId, owned: gameData.itemInfoList.getCountByTempId(itemId), needed }
  }

  // ---- the list of fashions

  private makeRow(template: FashionTemplateInfo) {
    const row = new FashionTabButton(this.window.type, template)
    onClickInList(row, () => this.select(template), this)
    row.setClickCallBack(() => this.toggleWorn(template))
    row.setUse(template.templateId === this.wornId)
    row.setSelect(template === this.selected)
    this.showCount(row)
    return row
  }

  /** Uses the same item counts as the tab's red dot, so that the red dots of a row and of the tab appear together. */
  private showCount(row: FashionTabButton) {
    const { itemId = 0, needed = 0 } = this.getCost(row.template) ?? {}
    const owned = facade.playerInfoTester?.hunshiList.get(itemId) ?? 0
    row.setShowPop(needed > 0 && owned >= needed)
    if (this.getStar(row.template) === 0) row.updateCount(owned, needed)
  }

  private select(template: FashionTemplateInfo) {
    if (template === this.selected) return
    if (this.selected) this.rows.getRow(this.selected.templateId)?.setSelect(false)
    this.selected = template
    this.rows.getRow(template.templateId)?.setSelect(true)
    this.showSelected({ isOther: true })
    this.showCharacter(template)
  }

  // ---- the worn fashion

  private toggleWorn(template: FashionTemplateInfo) {
    this.select(template)
    if (this.getStar(template) === 0) return
    const { type, advanceType = 0 } = this.window
    const { templateId } = template
    const isWorn = templateId === this.wornId
    const send = () => {
      const operator = isWorn ? UNDRESS_OPERATION : WEAR_OPERATION
      facade.fashionMessageSender.sendMoveEquip(templateId, NO_STAR, advanceType, type, operator)
      this.markWorn(isWorn ? 0 : templateId)
    }
    // The server may refuse the change, so the mark is set again when it has answered.
    sendOnce(this, {
      requestId: `wear ${this.window.type}`,
      send,
      button: this.rows.getRow(templateId)?.find('checkBox'),
      ignoresDoubleTap: true,
      onEnd: () => this.markWorn(this.readWornId()),
    })
  }

  private readWornId() {
    return gameData.fashionInfo.getFashion(this.window.type)?.currentHuaxing ?? 0
  }

  private markWorn(id: number) {
    this.wornId = id
    for (const row of this.rows.getRows()) row.setUse(row.template.templateId === id)
  }

  // ---- the selected fashion

  /** With `isOther` the combat power appears at once instead of counting up, since it belongs to another fashion. */
  private showSelected({ isOther = false } = {}) {
    if (!this.selected) return
    const star = this.getStar(this.selected)
    const { stars } = this.selected
    // Before its activation a fashion is shown with the properties of its first star.
    const shownStar = stars.get(Math.max(1, star))
    const nextStar = star > 0 ? stars.get(star + 1) : undefined
    lightStars(this, 'starIcon', star)
    this.countUp('combatLabel', shownStar?.fightValue ?? 0, { jumps: isOther })
    this.showProperties(shownStar?.attrStr ?? [], nextStar?.attrStr ?? [])
    this.showCost()
  }

  /** Shows the properties of the current star, each with its increase at the next star. */
  private showProperties(current: readonly PropertyValue[], next: readonly PropertyValue[]) {
    for (const i of PROPERTY_ROWS) {
      const property = current[i]
      const nextProperty = next[i]
      this.setTexts({
        [`proName${i + 1}`]: property && `${PropertyType.getNameByType(property.id)}：`,
        [`proValue${i + 1}`]: property?.value,
        [`proPlusValue${i + 1}`]: nextProperty && `+${nextProperty.value - (property?.value ?? 0)}`,
      })
    }
  }

  private showCost() {
    if (!this.selected) return
    const bar = this.find('countBar', QVProgressBar)
    const cost = this.getCost(this.selected)
    this.enable(cost !== null, 'upBtn')
    if (!cost) {
      this.setTexts({ moneyLabel: 'MAX', upBtn: getText('RoleFashionPanel.text5') })
      bar.setPercent(100)
      lightButton(this, 'upBtn', false)
      return
    }
    const { owned, needed } = cost
    const isActivated = this.getStar(this.selected) > 0
    const caption = isActivated ? 'RoleFashionPanel.text4' : 'RoleFashionPanel.text3'
    this.setTexts({ moneyLabel: `${owned}/${needed}`, upBtn: getText(caption) })
    bar.setPercent(Math.floor((owned * 100) / Math.max(1, needed)))
    lightButton(this, 'upBtn', owned >= needed)
  }

  private showCharacter({ figureId }: FashionTemplateInfo) {
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const figureScale = figure?.windowScale ?? 1
    const offsetY = figure?.windowOffsetY ?? 0
    const { anima, x, y } = POSES[this.window.type]!
    const isClothes = this.window.type === style_fashion_cloth
    const scale = isClothes ? figureScale * CLOTHES_SCALE : figureScale
    const position = isClothes ? { x: x * scale, y: y * scale } : { x, y: (y + offsetY) * scale }
    showFigure(this, 'show_panel', figureId, { anima, scale, ...position, zOrder: 1 })
  }

  /** Buys the next star. The first one is the activation. */
  private upgrade() {
    const cost = this.selected && this.getCost(this.selected)
    if (!this.selected || !cost) return
    if (cost.owned < cost.needed) {
      this.showTooFewPiecesTip()
      return
    }
    raiseFashion(this, this.selected, 'upBtn')
  }

  /** Opens the places where the pieces for this fashion can be earned. */
  private showSources() {
    const ways = this.selected?.deploy ?? []
    if (ways.length > 0) facade.triggerManager.handlerList(ways)
    else this.showTooFewPiecesTip()
  }

  private showTooFewPiecesTip() {
    facade.tipsManager.quickTip.show(getText(this.window.notEnoughTextKey))
  }
}
