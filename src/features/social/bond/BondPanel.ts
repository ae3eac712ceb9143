import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { Money, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { NO_COUNT, showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { BREAK_PRICE } from '../bondMessages'
import { type Bond, findPledge } from './bonds'

/** The numbers of the rows for properties in the layout. */
const ROWS = [1, 2, 3, 4, 5, 6, 7]

/** What differs between the pages of marriage and oath. */
export interface BondPanelOptions {
  layout: string
  picture: string
  /** Layout name of the view for players who have a ring or token. */
  ownedView: string
  /** Layout name of the view for players who have never had a ring or token. */
  emptyView: string
  /** Layout names of the picture and the name of the ring or token. */
  icon: string
  name: string
  /** Layout name and text of the button that opens the panel for a proposal. */
  applyBtn: string
  applyText: string
  /** Explains what the ring or token is good for. */
  benefitsText: string
  /** Says that the ring or token needs a higher grade before its level can rise again. */
  raiseGradeHint: string
  /** Id of the description that asks whether to break the bond. */
  breakTextId: number
}

/**
 * Base of the pages of marriage and oath. They show the ring or token with its properties, and have buttons that raise
 * its level and its grade, open the panel for a proposal, or break the marriage or the oath.
 */
export abstract class BondPanel extends QVPanel {
  /** The id of the item that the player needs for each level. */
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
    const hasPledge = pledge !== undefined
    this.reveal(hasPledge, ownedView)
    this.reveal(!hasPledge, emptyView)
    this.reveal(!isBound, applyBtn)
    this.reveal(isBound, 'breakBtn')
    if (pledge) this.showPledge(pledge)
    else this.showPreview()
  }

  private showPledge(pledge: MarryOathTemplateInfo) {
    const { ownedView, icon, name } = this.options
    const { level } = this.bond.getState()
    this.showPicture(`${ownedView}/${icon}`, `outPic/${pledge.iconPath}`)
    this.setTexts({ [`${ownedView}/${name}`]: pledge.name, [`${ownedView}/levelLabel`]: `Lv.${level}` })
    this.showNextGrade()
    this.showMaterial()
    this.showOwnProperties(pledge)
  }

  /** Whether the grade of the ring or token does not allow a higher level. */
  private get isAtLevelLimitOfGrade() {
    const { grade, level } = this.bond.getState()
    return level >= gameData.allTemplates.hunPoTemplateList.getMaxLevel(this.bond.type, grade)
  }

  private showNextGrade() {
    const { ownedView, raiseGradeHint } = this.options
    const { grade } = this.bond.getState()
    const hasNextGrade = gameData.allTemplates.marryOathTemplateList.isCanAdvance(this.bond.type, grade)
    const fullLevelText = hasNextGrade ? raiseGradeHint : getText('MarryPanel.text6')
    this.setTexts({ [`${ownedView}/tipsLabel1`]: this.isAtLevelLimitOfGrade ? fullLevelText : '' })
    this.reveal(hasNextGrade, `${ownedView}/levelUpBtn`)
  }

  /** Shows the material for the next level, and enables the button if the player has it. */
  private showMaterial() {
    const { hunPoTemplateList: levels } = gameData.allTemplates
    const { type } = this.bond
    const { level } = this.bond.getState()
    const isAtLastLevel = level >= levels.getMaxLevel(type)
    const need = levels.getXinWuNeedCount(type, level + 1)
    const owned = gameData.itemInfoList.getCountByTempId(this.material)
    showItem(this, 'cell', this.material, isAtLastLevel ? NO_COUNT : { need })
    this.enable(!this.isAtLevelLimitOfGrade && owned >= need, 'strengthBtn')
  }

  /** Each property is the sum of what the grade and all levels give. */
  private showOwnProperties(pledge: MarryOathTemplateInfo) {
    const { hunPoTemplateList: levels } = gameData.allTemplates
    const { type } = this.bond
    const { level } = this.bond.getState()
    const valuesOfLevels = levels.getXinWuTotalProperty(type, level)
    const values = this.propertyIds.map((id, i) => {
      const valueOfGrade = pledge.attList[i]?.value ?? 0
      return valueOfGrade + (valuesOfLevels.get(id) ?? 0)
    })
    const gainsOfNextLevel = levels.getXinWuAddProperty(type, level + 1)
    this.showProperties(values, gainsOfNextLevel)
    const fight = this.propertyIds.reduce((sum, id, i) => sum + PropertyType.getFight(id, values[i]!), 0)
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
    const values = best?.attList.map(({ value }) => value) ?? []
    this.showProperties(values, null)
    this.countUp('combatLabel', 0)
  }

  /** `values` are in the order of `propertyIds`, `gains` by property id. */
  private showProperties(values: readonly number[], gains: ReadonlyMap<number, number> | null) {
    for (const row of ROWS) {
      const id = this.propertyIds[row - 1]
      const gain = id === undefined ? undefined : gains?.get(id)
      this.setTexts({
        [`proName${row}`]: id && `${PropertyType.getNameByType(id)}：`,
        [`proValue${row}`]: id && values[row - 1],
        [`plusValue${row}`]: gain && `+${gain}`,
      })
    }
  }

  /** The ids of the properties that a ring or token gives, in the order of `attList` in its template. */
  private get propertyIds() {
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
    const priceText = stringUtils.getNeedCount(BREAK_PRICE)
    const question = descriptTable.getDescriptReplace(this.options.breakTextId, [priceText])
    pay(this, () => ({
      price: BREAK_PRICE,
      money: Money.copper,
      question,
      requestId: `end of bond ${this.bond.type}`,
      send: this.bond.break,
    }))
  }
}
