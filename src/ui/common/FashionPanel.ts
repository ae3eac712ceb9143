import { facade, gameData } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { PropertyType } from '../../data/PropertyType'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import { QVPanel } from '../widgets/QVPanel'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { FashionTabButton } from './FashionTabButton'
import { lightButton } from './light'
import { lightStars } from './lightStars'
import { MoneyView } from './MoneyView'
import { onClick } from './onClick'
import { RowList } from './RowList'
import { raiseFashion } from './raiseFashion'
import { sendOnce } from './sendOnce'
import { showEffect } from './showEffect'
import { showFigure } from './showFigure'
import { sortFashions } from './sortFashions'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType
const { playerStand1, playerStand2, stand } = AnimaTypeTable

const ROW_SIZE = [314, 110] as const
const PROPERTIES = [0, 1, 2, 3]
const PUT_ON = 1
const TAKE_OFF = 2

interface Stage {
  /** Of what glows under the figure. */
  ground: number
  anima: typeof playerStand1 | typeof stand
  scale?: number
  x: number
  y: number
}

/** How the figure of each type stands in its window, in points of its own scale. */
const STAGES: Readonly<Record<number, Stage>> = {
  [style_fashion_cloth]: { ground: 45, anima: playerStand1, scale: 1.2, x: 138, y: 54 },
  [style_fashion_horse]: { ground: 75, anima: playerStand2, x: 185, y: 83 },
  [style_fashion_wing]: { ground: 75, anima: playerStand2, x: 181, y: 27 },
  [style_fashion_pet]: { ground: 75, anima: stand, x: 165, y: 70 },
}

export interface FashionWindow {
  layoutName: string
  /** One of the types that are worn. */
  type: number
  templates: readonly FashionTemplateInfo[]
  /** Whose shape of a stage gives way to the fashion; 0 for clothes. */
  advanceType?: number
  /** The key of what the player is told who has too little for the next star. */
  missing: string
}

/** The fashions of one type: what each looks like and gives, how far it is, and which one is worn. */
export class FashionPanel extends QVPanel {
  private readonly rows: RowList<FashionTemplateInfo, FashionTabButton>
  private selected: FashionTemplateInfo | null = null
  /** The one that the marks show: what was asked for, until the server has answered. */
  private usedId: number

  constructor(private readonly window: FashionWindow) {
    super(window.layoutName)
    const { fashionInfo } = gameData
    this.usedId = this.getUsedId()
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    this.put('moneyLayer', new MoneyView())
    const { CHARACTER_BG_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, 'show_panel', CHARACTER_BG_EFFECT, { x: 167, y: STAGES[window.type]!.ground })
    this.rows = new RowList(this, 'btnListView__1', {
      make: (template: FashionTemplateInfo) => this.makeRow(template),
      id: template => template.templateId,
      size: ROW_SIZE,
    })
    this.onPress({ upBtn: this.raise, addBtn: this.openWay })
    this.follow(fashionInfo, EventNames.fashion_infoUpdate, ([type]) => {
      if (type === window.type) this.showSelected()
    })
    this.follow(fashionInfo, EventNames.fashion_hauxingUpdate, ([type, id]) => {
      if (type === window.type) this.showUsed(id)
    })
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, () => {
      for (const row of this.rows.getRows()) this.showCount(row)
    })
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showCost)
    const templates = sortFashions(window.templates, template => this.getStar(template))
    this.rows.show(templates)
    if (templates[0]) this.select(templates[0])
  }

  /** 0 for one that is not owned. */
  private getStar({ templateId }: FashionTemplateInfo) {
    return gameData.fashionInfo.getFashionInfo(this.window.type, templateId)?.star ?? 0
  }

  /** What the next star costs; the first is the activation. Nothing where there is none. */
  private getCost(template: FashionTemplateInfo) {
    const next = template.stars.get(this.getStar(template) + 1)
    if (!next) return null
    const [itemId = 0, needed = 0] = next.needItems[0] ?? []
    return { itemId, owned: gameData.itemInfoList.getCountByTempId(itemId), needed }
  }

  // ---- the list

  private makeRow(template: FashionTemplateInfo) {
    const row = new FashionTabButton(this.window.type, template)
    onClick(row, () => this.select(template), this, true)
    row.setClickCallBack(() => this.wear(template))
    row.setUse(template.templateId === this.usedId)
    row.setSelect(template === this.selected)
    this.showCount(row)
    return row
  }

  /** By what the reminders have counted, so that the rows light up with the tab. */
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
    this.showSelected(true)
    this.showCharacter(template)
  }

  // ---- the one that is worn

  private wear(template: FashionTemplateInfo) {
    this.select(template)
    if (this.getStar(template) === 0) return
    const { type, advanceType = 0 } = this.window
    const { templateId } = template
    const isWorn = templateId === this.usedId
    const send = () => {
      const operator = isWorn ? TAKE_OFF : PUT_ON
      facade.fashionMessageSender.sendMoveEquip(templateId, 0, advanceType, type, operator)
      this.showUsed(isWorn ? 0 : templateId)
    }
    // However it went, the marks then show what is worn.
    sendOnce(this, {
      what: `wear ${this.window.type}`,
      send,
      onEnd: () => this.showUsed(this.getUsedId()),
    })
  }

  private getUsedId() {
    return gameData.fashionInfo.getFashion(this.window.type)?.currentHuaxing ?? 0
  }

  private showUsed(id: number) {
    this.usedId = id
    for (const row of this.rows.getRows()) row.setUse(row.template.templateId === id)
  }

  // ---- the chosen one

  private showSelected(isNew = false) {
    if (!this.selected) return
    const star = this.getStar(this.selected)
    const { stars } = this.selected
    const shown = stars.get(Math.max(1, star))
    const next = star > 0 ? stars.get(star + 1) : undefined
    lightStars(this, 'starIcon', star)
    this.roll('combatLabel', shown?.fightValue ?? 0, isNew)
    for (const i of PROPERTIES) {
      const property = shown?.attrStr[i]
      const raised = next?.attrStr[i]
      this.setTexts({
        [`proName${i + 1}`]: property && `${PropertyType.getNameByType(property.id)}：`,
        [`proValue${i + 1}`]: property?.value,
        [`proPlusValue${i + 1}`]: raised && `+${raised.value - (property?.value ?? 0)}`,
      })
    }
    this.showCost()
  }

  private showCost() {
    if (!this.selected) return
    const cost = this.getCost(this.selected)
    const isReady = cost !== null && cost.owned >= cost.needed
    const caption = this.getStar(this.selected) > 0 ? 'RoleFashionPanel.text4' : 'RoleFashionPanel.text3'
    const percent = cost ? Math.floor((cost.owned * 100) / Math.max(1, cost.needed)) : 100
    this.setTexts({
      moneyLabel: cost ? `${cost.owned}/${cost.needed}` : 'MAX',
      upBtn: getText(cost ? caption : 'RoleFashionPanel.text5'),
    })
    this.find('countBar', QVProgressBar).setPercent(percent)
    this.enable(cost !== null, 'upBtn')
    lightButton(this, 'upBtn', isReady)
  }

  private showCharacter({ figureId }: FashionTemplateInfo) {
    const figure = gameData.allTemplates.figureTemplateList.getFigure(figureId)?.getFigureTemplate()
    const { anima, x, y, scale: enlarged } = STAGES[this.window.type]!
    const scale = (figure?.windowScale ?? 1) * (enlarged ?? 1)
    const place = enlarged
      ? { x: x * scale, y: y * scale }
      : { x, y: (y + (figure?.windowOffsetY ?? 0)) * scale }
    showFigure(this, 'show_panel', figureId, { anima, scale, zOrder: 1, ...place })
  }

  /** The first star is the activation. */
  private raise() {
    const cost = this.selected && this.getCost(this.selected)
    if (!this.selected || !cost) return
    if (cost.owned < cost.needed) {
      this.tellMissing()
      return
    }
    raiseFashion(this, this.selected, 'upBtn')
  }

  /** Leads to where it is got. */
  private openWay() {
    const ways = this.selected?.deploy ?? []
    if (ways.length > 0) facade.triggerManager.handlerList(ways)
    else this.tellMissing()
  }

  private tellMissing() {
    facade.tipsManager.quickTip.show(getText(this.window.missing))
  }
}
