import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { TALL_BUTTONS, TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { StarOf } from '../../player/bonuses'

const TABS_TOP = 540
const COLUMNS = 3
const CELL = { x: -17, y: 205, width: 160, height: 210 }
const BONUS_LABEL = 'starProValue'

/** The places for cards on a page. */
export const CARD_SLOTS = [0, 1, 2, 3, 4, 5]

export interface Collection {
  layoutName: string
  /** The pages, one tab each. */
  rows: readonly TuJianTemplateInfo[]
  /** The type of the award boxes' table rows. */
  awardType: number
  /** The kind of the award boxes in the request that claims one. */
  awardKind: number
  /** Text key for the title of an award box. */
  boxTitle: string
  /** Text key for what the next bonus of a page requires. */
  nextBonus: string
}

export const ownStarOf: StarOf = (type, templateId) => gameData.fashionInfo.getStar(type, templateId)

/**
 * A collection with pages of six cards. Progress on a page unlocks property bonuses, and the progress of all pages
 * together unlocks award boxes.
 */
export abstract class CollectionPanel extends QVPanel {
  protected row: TuJianTemplateInfo | null = null
  private readonly boxes: AwardBoxes

  protected constructor(private readonly collection: Collection) {
    super(collection.layoutName)
    const { boxTitle, awardKind } = collection
    this.boxes = new AwardBoxes(this, {
      requestId: `collection ${awardKind}`,
      caption: 'progressLabel#',
      bar: 'loadingBar',
      title: ({ need }) => getText(boxTitle, need),
      claim: ({ id }) => facade.fashionMessageSender.sendTuJianAward(awardKind, id),
    })
    this.onPress({ getBtn: this.goToSource })
    this.follow(gameData.fashionInfo, EventNames.tuJian_awardUpdate, this.showBoxes)
  }

  /** The progress of all pages together. */
  protected abstract getTotal(): number
  /** The claimed award boxes, each by the total it required. */
  protected abstract getClaimedBoxes(): readonly number[]
  protected abstract showRow(row: TuJianTemplateInfo): void

  /** Also opens the first page. */
  protected addTabs(getTitle: (row: TuJianTemplateInfo) => string) {
    const rows = this.collection.rows.map((row, i): TabRow => {
      const icon = facade.resPath.getTuJianPath(row.iconPath)
      const isShown = true
      const needLevel = 1
      const isPicture = true
      return [i, getTitle(row), icon, isShown, needLevel, isPicture]
    })
    const tabs = this.put('tabLayer', new TabGroup(TALL_BUTTONS, rows, this.setTab, this))
    tabs.y = TABS_TOP
    tabs.setTabIndex(0)
    return tabs
  }

  protected getCardPosition(slot: number) {
    return {
      x: CELL.x + (slot % COLUMNS) * CELL.width,
      y: CELL.y - Math.floor(slot / COLUMNS) * CELL.height,
    }
  }

  protected showBoxes() {
    const total = this.getTotal()
    this.setTexts({ totalLabel: total })
    const awards = gameData.allTemplates.awardTemplateList.getTypeList(this.collection.awardType)
    if (!awards) return
    const claimed = this.getClaimedBoxes()
    const boxes = awards.map(({ id, condition, awardList }) => {
      const need = Number(condition)
      const items = awardList.map(([templateId = 0, count = 0]) => ({ templateId, count }))
      return { id, need, awards: items, isClaimed: claimed.includes(need) }
    })
    this.boxes.show(boxes, total)
  }

  /** Lists the bonuses of a page. They all raise the same property, and those that are not unlocked yet are grey. */
  protected showBonuses({ propertyList }: TuJianTemplateInfo, propertyId: number, progress: number) {
    const name = PropertyType.getNameByType(propertyId)
    for (let i = 0; this.getChildByName(`${BONUS_LABEL}${i + 1}`); i++) {
      const [needed = 0, , value] = propertyList[i] ?? []
      const color = needed <= progress ? ColorType.system : ColorType.gray
      const text = value === undefined ? '' : `${name} +${value}`
      this.setTexts({ [`${BONUS_LABEL}${i + 1}`]: [text, color] })
    }
    const shown = propertyList.filter((_, i) => this.getChildByName(`${BONUS_LABEL}${i + 1}`))
    const missing = shown.map(([needed = 0]) => needed).filter(needed => needed > progress)
    this.reveal(missing.length > 0, 'tipsLabel')
    if (missing.length > 0) {
      this.setTexts({ tipsLabel: getText(this.collection.nextBonus, Math.min(...missing)) })
    }
  }

  private setTab(tab: number) {
    const row = this.collection.rows[tab]
    if (!row || row === this.row) return
    this.row = row
    this.showRow(row)
    const [source] = row.deploy
    if (source) this.setTexts({ getBtn: source.descript })
  }

  /** Leads the player to where he can win the page's cards. */
  private goToSource() {
    if (this.row) facade.triggerManager.handlerList(this.row.deploy)
  }
}
