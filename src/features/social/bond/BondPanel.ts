import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { Money, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { BREAK_PRICE } from '../bondMessages'
import { type Bond, findPledge } from './bonds'

const ROWS = [1, 2, 3, 4, 5, 6, 7]

/** What differs between the pages of marriage and oath: layout, widget names and texts. */
export interface BondPanelOptions {
  layout: string
  picture: string
  /** The view for players who have a ring or token, and the view for those who never had one. */
  ownedView: string
  emptyView: string
  icon: string
  name: string
  applyBtn: string
  applyText: string
  /** Text about the benefits, and the hint that the grade has to be raised before the level can rise further. */
  benefitsText: string
  raiseGradeHint: string
  /** Id of the description that asks whether to break the bond. */
  breakTextId: number
}

/**
 * Base of the pages of marriage and oath: the ring or token with its properties, and the buttons to improve it and
 * to make or break the bond.
 */
export abstract class BondPanel extends QVPanel {
  private readonly material: number

  constructor(
    private readonly bond: Bond,
    private readonly options: BondPanelOptions,
  ) {
    super(options.layout)
    const { hunPoTemplateList } = gameData.allTemplates
    this.material = hunPoTemplateList.getInfoByLevel(bond.type, 1)?.needItem[0] ?? 0
    const { ownedView, emptyView, applyBtn, applyText, benefitsText } = options
    this.showPicture('bg', options.picture)
    this.setTexts({ strengthBtn: getText('uiPanel.typeTitle10'), [applyBtn]: applyText })
    this.setTexts({
      [`${ownedView}/levelUpBtn`]: getText('MarryPanel.text2'),
      [`${emptyView}/tipsLabel3`]: benefitsText,
    })
    this.onPress({
      strengthBtn: this.strengthen,
      breakBtn: this.askToBreak,
      [applyBtn]: this.openApplyPanel,
      [`${ownedView}/levelUpBtn`]: this.openAdvancePanel,
    })
    this.follow(gameData.marryOathInfo, bond.event, this.updateView)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.updateView)
    this.updateView()
  }

  protected abstract openApplyPanel(): void
  protected abstract openAdvancePanel(): void

  protected updateView() {
    const { ownedView, emptyView, applyBtn } = this.options
    const { grade, isBound } = this.bond.getState()
    const pledge = findPledge(this.bond, grade)
    this.reveal(pledge !== undefined, ownedView)
    this.reveal(pledge === undefined, emptyView)
    this.reveal(!isBound, applyBtn)
    this.reveal(isBound, 'breakBtn')
    if (pledge) this.showPledge(pledge)
    else this.showPreview()
  }

  private showPledge(pledge: MarryOathTemplateInfo) {
    const { hunPoTemplateList, marryOathTemplateList } = gameData.allTemplates
    const { type } = this.bond
    const { ownedView, icon, name, raiseGradeHint } = this.options
    const { grade, level } = this.bond.getState()
    const isFull = level >= hunPoTemplateList.getMaxLevel(type, grade)
    const canRaise = marryOathTemplateList.isCanAdvance(type, grade)
    const fullLevelText = canRaise ? raiseGradeHint : getText('MarryPanel.text6')
    this.showPicture(`${ownedView}/${icon}`, `outPic/${pledge.iconPath}`)
    this.setTexts({
      [`${ownedView}/${name}`]: pledge.name,
      [`${ownedView}/levelLabel`]: `Lv.${level}`,
      [`${ownedView}/tipsLabel1`]: isFull ? fullLevelText : '',
    })
    this.reveal(canRaise, `${ownedView}/levelUpBtn`)

    const isLast = level >= hunPoTemplateList.getMaxLevel(type)
    const need = hunPoTemplateList.getXinWuNeedCount(type, level + 1)
    const owned = gameData.itemInfoList.getCountByTempId(this.material)
    showItem(this, 'cell', this.material, isLast ? { count: -1 } : { need })
    this.enable(!isFull && owned >= need, 'strengthBtn')

    const grown = hunPoTemplateList.getXinWuTotalProperty(type, level)
    const gains = hunPoTemplateList.getXinWuAddProperty(type, level + 1)
    const values = this.properties.map((id, i) => (pledge.attList[i]?.value ?? 0) + (grown.get(id) ?? 0))
    this.showProperties(values, gains)
    const fight = this.properties.reduce((sum, id, i) => sum + PropertyType.getFight(id, values[i]!), 0)
    this.countUp('combatLabel', fight)
  }

  /** Players without a ring or token see the properties of the best one. */
  private showPreview() {
    const { hunPoTemplateList, marryOathTemplateList } = gameData.allTemplates
    const { type } = this.bond
    const best = marryOathTemplateList.getBestTempInfo(type)
    this.enable(false, 'strengthBtn')
    showItem(this, 'cell', this.material, { need: hunPoTemplateList.getNeedCountByLevel(type, 1) })
    this.setTexts({ [`${this.options.emptyView}/tipsLabel2`]: getText('MarryPanel.text7', best?.name) })
    this.showProperties(best?.attList.map(({ value }) => value) ?? [], null)
    this.countUp('combatLabel', 0)
  }

  private showProperties(values: readonly number[], gains: ReadonlyMap<number, number> | null) {
    for (const row of ROWS) {
      const id = this.properties[row - 1]
      const gain = id === undefined ? undefined : gains?.get(id)
      this.setTexts({
        [`proName${row}`]: id && `${PropertyType.getNameByType(id)}：`,
        [`proValue${row}`]: id && values[row - 1],
        [`plusValue${row}`]: gain && `+${gain}`,
      })
    }
  }

  /** Property ids in the order of the table, which `attList` of the rings and tokens shares. */
  private get properties() {
    return gameData.allTemplates.hunPoTemplateList.getProTypeList(this.bond.type)
  }

  private strengthen() {
    sendOnce(this, {
      requestId: `bond ${this.bond.type}`,
      send: this.bond.strengthen,
      button: 'strengthBtn',
    })
  }

  private askToBreak() {
    const { descriptTable, stringUtils } = facade
    pay(this, () => ({
      price: BREAK_PRICE,
      money: Money.copper,
      question: descriptTable.getDescriptReplace(this.options.breakTextId, [
        stringUtils.getNeedCount(BREAK_PRICE),
      ]),
      requestId: `end of bond ${this.bond.type}`,
      send: this.bond.break,
    }))
  }
}
