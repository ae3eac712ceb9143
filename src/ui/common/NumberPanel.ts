import { facade } from '../../core/roots'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { QVScrollView } from '../widgets/QVScrollView'
import { QVSprite } from '../widgets/QVSprite'
import { showItemName, showItemPicture } from './showItem'

/** What the player wants to do with the items. */
export const NumberUse = { buy: 1, use: 2, sell: 3, discard: 4 } as const

interface Texts {
  titleLabel: string
  maxLabel: string
  buyCount: string
  /** The caption of the price. It is empty if the items neither cost nor earn money. */
  payLabel: string
}

/** The texts of the keypad for each `NumberUse`, by the names of their labels. */
const TEXTS: Readonly<Record<number, Texts>> = {
  [NumberUse.buy]: { titleLabel: '购 买', maxLabel: '限购数量：', buyCount: '购买个数：', payLabel: '支付' },
  [NumberUse.use]: { titleLabel: '使 用', maxLabel: '拥有数量：', buyCount: '使用个数：', payLabel: '' },
  [NumberUse.sell]: { titleLabel: '出 售', maxLabel: '拥有数量：', buyCount: '出售个数：', payLabel: '获得' },
  [NumberUse.discard]: {
    titleLabel: '丢 弃',
    maxLabel: '拥有数量：',
    buyCount: '丢弃个数：',
    payLabel: '获得',
  },
}

/** The limit for purchases without a limit of their own. */
const MAX_PURCHASE = 999
const DIGITS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9]

const TEXT_WIDTH = 220
const TEXT_SCALE = 0.9
const MIN_TEXT_HEIGHT = 220

/** A keypad that asks how many of an item the player wants to buy, use, sell or throw away. */
export class NumberPanel extends QVPanel {
  override readonly isQuestion = true
  private readonly countLabel = this.find('countLabel', QVLabel)
  private readonly moneyLabel = this.find('moneyLabel', QVLabel)
  private readonly max: number
  private count = 0
  /** The first digit that is typed replaces the initial number. All others are appended. */
  private isFirstInput = true

  /** A `max` of 0 means a purchase without limit. The callback receives the confirmed number. */
  constructor(
    private readonly type: number,
    template: ItemTemplateInfo,
    private readonly price: number,
    moneyType: number,
    count: number,
    max: number,
    private readonly executor: unknown,
    private readonly callback: ((count: number) => unknown) | null | undefined,
    perGroupCount = 1,
  ) {
    super('numberPanel.ExportJson')
    const isLimited = type !== NumberUse.buy || max > 0
    this.max = isLimited ? max : MAX_PURCHASE
    this.showItem(template, perGroupCount)
    this.setTexts({ ...TEXTS[type], maxCount: isLimited ? max : '无限' })
    this.showMoneyIcon(moneyType)
    this.addListeners()
    this.setCount(count)
    // The keypad closes together with the panel that opened it.
    if (executor instanceof QVNode) executor.own(this)
  }

  private showItem(template: ItemTemplateInfo, perGroupCount: number) {
    const cell = showItemPicture(this, 'cellBg', template)
    if (perGroupCount > 1) cell.setCount(perGroupCount)
    showItemName(this, 'nameLabel', template)
    this.showDescription(template.description)
  }

  private showDescription(description: string) {
    const text = this.own(facade.displayFactory.newRichLabel(TEXT_WIDTH, description))
    text.setScale(TEXT_SCALE)
    const height = Math.max(MIN_TEXT_HEIGHT, text.getHeight() * TEXT_SCALE)
    text.setPosition(0, height - 30)
    const scrollView = this.find('textScrollView', QVScrollView)
    scrollView.setInnerSize({ width: 200, height })
    scrollView.addContent(text)
    scrollView.jumpToTop()
  }

  private showMoneyIcon(moneyType: number) {
    const icon = this.find('moneyIcon', QVSprite)
    const path = facade.resPath.getMoneyPathByType(moneyType)
    icon.visible = this.hasPrice && path !== undefined
    if (path) icon.setFrame(path)
    if (this.type === NumberUse.use) this.find('buyBtn', QVImageView).setFrame('btn/ui_btn1_2.png')
  }

  /** False when an item is used, which neither costs nor earns money. */
  private get hasPrice() {
    return Boolean(TEXTS[this.type]?.payLabel)
  }

  private addListeners() {
    this.onPress({ closeBtn: this.dispose, buyBtn: this.confirm, backBtn: this.deleteDigit })
    for (const digit of DIGITS) this.onPress({ [`numBtn${digit}`]: () => this.addDigit(digit) })
  }

  private confirm() {
    // The panel closes even if the callback throws: if it stayed open, the next press would buy again.
    try {
      if (this.count > 0 && this.executor) this.callback?.call(this.executor, this.count)
    } finally {
      this.dispose()
    }
  }

  private deleteDigit() {
    if (this.count === 0) return
    this.isFirstInput = false
    this.setCount(Math.floor(this.count / 10))
  }

  private addDigit(digit: number) {
    const leadingNumber = this.isFirstInput ? 0 : this.count
    this.isFirstInput = false
    this.setCount(leadingNumber * 10 + digit)
  }

  private setCount(count: number) {
    this.count = Math.min(Math.max(0, count), this.max)
    this.countLabel.text = String(this.count)
    this.moneyLabel.text = this.hasPrice ? String(this.count * this.price) : ''
  }
}
