import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { QVScrollView } from '../widgets/QVScrollView'
import { QVSprite } from '../widgets/QVSprite'
import { ItemGrid } from './ItemGrid'

/** The purpose of the number. */
export const NumberUse = { buy: 1, use: 2, sell: 3, discard: 4 } as const

const TEXTS: Readonly<Record<number, readonly [title: string, max: string, count: string, pay: string]>> = {
  [NumberUse.buy]: ['购 买', '限购数量：', '购买个数：', '支付'],
  [NumberUse.use]: ['使 用', '拥有数量：', '使用个数：', ''],
  [NumberUse.sell]: ['出 售', '拥有数量：', '出售个数：', '获得'],
  [NumberUse.discard]: ['丢 弃', '拥有数量：', '丢弃个数：', '获得'],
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
    this.showTexts(isLimited ? String(max) : '无限')
    this.showMoneyIcon(moneyType)
    this.addListeners()
    this.setCount(count)
    // The keypad closes together with the panel that opened it.
    if (executor instanceof QVNode) executor.own(this)
  }

  private showItem(template: ItemTemplateInfo, perGroupCount: number) {
    const grid = this.own(new ItemGrid())
    grid.setMouseEnabled(false)
    grid.setIsShowCount(false)
    grid.setItemTemplateInfo(template)
    if (perGroupCount > 1) grid.setCount(perGroupCount)
    this.find('cellBg').addChild(grid)
    const nameLabel = this.find('nameLabel', QVLabel)
    nameLabel.text = template.name
    nameLabel.color = ColorType.getColorByQuality(template.quality)

    const text = this.own(facade.displayFactory.newRichLabel(TEXT_WIDTH, template.description))
    text.setScale(TEXT_SCALE)
    const height = Math.max(MIN_TEXT_HEIGHT, text.getHeight() * TEXT_SCALE)
    text.setPosition(0, height - 30)
    const scrollView = this.find('textScrollView', QVScrollView)
    scrollView.setInnerSize({ width: 200, height })
    scrollView.addContent(text)
    scrollView.jumpToTop()
  }

  private showTexts(maxCount: string) {
    const [title, max, count, pay] = TEXTS[this.type] ?? []
    const texts = { titleLabel: title, maxLabel: max, buyCount: count, payLabel: pay, maxCount }
    for (const [name, text] of Object.entries(texts)) {
      if (text !== undefined) this.find(name, QVLabel).text = text
    }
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
    return Boolean(TEXTS[this.type]?.[3])
  }

  private addListeners() {
    this.find('closeBtn', QVSprite).addListener(this, this.dispose)
    this.find('buyBtn', QVImageView).addListener(this, this.confirm)
    this.find('backBtn', QVImageView).addListener(this, this.deleteDigit)
    for (const digit of DIGITS) {
      this.find(`numBtn${digit}`, QVImageView).addListener(this, () => this.addDigit(digit))
    }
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
