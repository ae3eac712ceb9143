import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { TabGroup } from '../../../ui/common/TabGroup'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { StarOf } from '../../player/gains'

const TABS = { kind: 1, y: 540 }
const COLUMNS = 3
const CELL = { x: -17, y: 205, width: 160, height: 210 }
const STEP = 'starProValue'

/** Places for cards on a page. */
export const CARDS = [0, 1, 2, 3, 4, 5]

export interface Collection {
  layoutName: string
  /** Each is a tab. */
  rows: readonly TuJianTemplateInfo[]
  /** The kind of the boxes among the awards, and in the request that opens one. */
  awardType: number
  awardKind: number
  /** The keys of what stands above an opened box, and of what the next step takes. */
  boxTitle: string
  nextStep: string
}

export const ownStarOf: StarOf = (type, templateId) => gameData.fashionInfo.getStar(type, templateId)

/** Pages of six pieces that are collected: more of them give more properties, and all together open boxes. */
export abstract class CollectionPanel extends QVPanel {
  protected row: TuJianTemplateInfo | null = null
  private readonly boxes: AwardBoxes

  protected constructor(private readonly collection: Collection) {
    super(collection.layoutName)
    const { boxTitle, awardKind } = collection
    this.boxes = new AwardBoxes(this, {
      what: `collection ${awardKind}`,
      caption: 'progressLabel#',
      bar: 'loadingBar',
      title: ({ need }) => getText(boxTitle, need),
      claim: ({ id }) => facade.fashionMessageSender.sendTuJianAward(awardKind, id),
    })
    this.onPress({ getBtn: this.openWay })
    this.follow(gameData.fashionInfo, EventNames.tuJian_awardUpdate, this.showBoxes)
  }

  /** What the boxes count, over all pages. */
  protected abstract getTotal(): number
  /** Of the boxes that were opened, what they had counted. */
  protected abstract getOpened(): readonly number[]
  protected abstract showRow(row: TuJianTemplateInfo): void

  /** The first page is open then. */
  protected addTabs(getTitle: (row: TuJianTemplateInfo) => string) {
    const rows = this.collection.rows.map(
      (row, i) => [i, getTitle(row), facade.resPath.getTuJianPath(row.iconPath), true, 1, true] as const,
    )
    const tabs = this.put('tabLayer', new TabGroup(TABS.kind, rows, this.setTab, this))
    tabs.y = TABS.y
    tabs.setTabIndex(0)
    return tabs
  }

  protected placeOf(card: number) {
    return {
      x: CELL.x + (card % COLUMNS) * CELL.width,
      y: CELL.y - Math.floor(card / COLUMNS) * CELL.height,
    }
  }

  protected showBoxes() {
    const total = this.getTotal()
    this.setTexts({ totalLabel: total })
    const awards = gameData.allTemplates.awardTemplateList.getTypeList(this.collection.awardType)
    if (!awards) return
    const opened = this.getOpened()
    const boxes = awards.map(({ id, condition, awardList }) => {
      const need = Number(condition)
      const things = awardList.map(([templateId = 0, count = 0]) => ({ templateId, count }))
      return { id, need, awards: things, isTaken: opened.includes(need) }
    })
    this.boxes.show(boxes, total)
  }

  /** All steps of a page raise one property. Those that are reached shine. */
  protected showSteps({ propertyList }: TuJianTemplateInfo, propertyId: number, reached: number) {
    const name = PropertyType.getNameByType(propertyId)
    for (let i = 0; this.getChildByName(`${STEP}${i + 1}`); i++) {
      const [needed = 0, , value] = propertyList[i] ?? []
      const color = needed <= reached ? ColorType.system : ColorType.gray
      this.setTexts({ [`${STEP}${i + 1}`]: [value === undefined ? '' : `${name} +${value}`, color] })
    }
    const shown = propertyList.filter((_, i) => this.getChildByName(`${STEP}${i + 1}`))
    const missing = shown.map(([needed = 0]) => needed).filter(needed => needed > reached)
    this.reveal(missing.length > 0, 'tipsLabel')
    if (missing.length > 0) {
      this.setTexts({ tipsLabel: getText(this.collection.nextStep, Math.min(...missing)) })
    }
  }

  private setTab(tab: number) {
    const row = this.collection.rows[tab]
    if (!row || row === this.row) return
    this.row = row
    this.showRow(row)
    const [way] = row.deploy
    if (way) this.setTexts({ getBtn: way.descript })
  }

  /** Leads to where the pieces are won. */
  private openWay() {
    if (this.row) facade.triggerManager.handlerList(this.row.deploy)
  }
}
