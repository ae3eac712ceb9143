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

/** What the two pages call their own things. */
export interface BondWords {
  layout: string
  picture: string
  /** The views with the pledge, and for who has never had one. */
  ever: string
  never: string
  icon: string
  name: string
  applyBtn: string
  apply: string
  /** What a pledge is good for, and what to do once it is full-grown for its grade. */
  promise: string
  raiseFirst: string
  /** The description with which a bond is broken. */
  breakText: number
}

/** A page of marriage or oath: the pledge with what it gives, and all that can be done with it. */
export abstract class BondPanel extends QVPanel {
  private readonly material: number

  constructor(
    private readonly bond: Bond,
    private readonly words: BondWords,
  ) {
    super(words.layout)
    const { hunPoTemplateList } = gameData.allTemplates
    this.material = hunPoTemplateList.getInfoByLevel(bond.type, 1)?.needItem[0] ?? 0
    const { ever, never, applyBtn, apply, promise } = words
    this.showPicture('bg', words.picture)
    this.setTexts({ strengthBtn: getText('uiPanel.typeTitle10'), [applyBtn]: apply })
    this.setTexts({ [`${ever}/levelUpBtn`]: getText('MarryPanel.text2'), [`${never}/tipsLabel3`]: promise })
    this.onPress({
      strengthBtn: this.strengthen,
      breakBtn: this.askToBreak,
      [applyBtn]: this.openApply,
      [`${ever}/levelUpBtn`]: this.openAdvance,
    })
    this.follow(gameData.marryOathInfo, bond.event, this.updateView)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.updateView)
    this.updateView()
  }

  protected abstract openApply(): void
  protected abstract openAdvance(): void

  protected updateView() {
    const { ever, never, applyBtn } = this.words
    const { grade, isBound } = this.bond.read()
    const pledge = findPledge(this.bond, grade)
    this.reveal(pledge !== undefined, ever)
    this.reveal(pledge === undefined, never)
    this.reveal(!isBound, applyBtn)
    this.reveal(isBound, 'breakBtn')
    if (pledge) this.showPledge(pledge)
    else this.showPreview()
  }

  private showPledge(pledge: MarryOathTemplateInfo) {
    const { hunPoTemplateList, marryOathTemplateList } = gameData.allTemplates
    const { type } = this.bond
    const { ever, icon, name, raiseFirst } = this.words
    const { grade, level } = this.bond.read()
    const isFull = level >= hunPoTemplateList.getMaxLevel(type, grade)
    const canRaise = marryOathTemplateList.isCanAdvance(type, grade)
    this.showPicture(`${ever}/${icon}`, `outPic/${pledge.iconPath}`)
    this.setTexts({
      [`${ever}/${name}`]: pledge.name,
      [`${ever}/levelLabel`]: `Lv.${level}`,
      [`${ever}/tipsLabel1`]: isFull ? (canRaise ? raiseFirst : getText('MarryPanel.text6')) : '',
    })
    this.reveal(canRaise, `${ever}/levelUpBtn`)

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
    this.roll('combatLabel', fight)
  }

  /** What the best one would give. */
  private showPreview() {
    const { hunPoTemplateList, marryOathTemplateList } = gameData.allTemplates
    const { type } = this.bond
    const best = marryOathTemplateList.getBestTempInfo(type)
    this.enable(false, 'strengthBtn')
    showItem(this, 'cell', this.material, { need: hunPoTemplateList.getNeedCountByLevel(type, 1) })
    this.setTexts({ [`${this.words.never}/tipsLabel2`]: getText('MarryPanel.text7', best?.name) })
    this.showProperties(best?.attList.map(({ value }) => value) ?? [], null)
    this.roll('combatLabel', 0)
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

  /** In the order of the table, which is that of the pledges' own properties. */
  private get properties() {
    return gameData.allTemplates.hunPoTemplateList.getProTypeList(this.bond.type)
  }

  private strengthen() {
    sendOnce(this, {
      what: `bond ${this.bond.type}`,
      send: this.bond.strengthen,
      button: 'strengthBtn',
    })
  }

  private askToBreak() {
    const { descriptTable, stringUtils } = facade
    pay(this, () => ({
      price: BREAK_PRICE,
      money: Money.copper,
      question: descriptTable.getDescriptReplace(this.words.breakText, [
        stringUtils.getNeedCount(BREAK_PRICE),
      ]),
      what: `end of bond ${this.bond.type}`,
      send: this.bond.break,
    }))
  }
}
