import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { AdvanceItem } from '../AdvanceItem'

const OFF = 'btn/ui_btn1_4.png'
const UP_BUTTON = 'btnView/upBtn'
const BUY_BUTTON = 'btnView/buyBtn'
const ONE = 'btnView/materialPanel'
const TWO = 'btnView/materialPanel2'
const NO_COUNT = -1
/** Where the buttons are gone. */
const AT_THE_TOP = { x: 65, y: 43, color: { r: 255, g: 244, b: 92 } }

/** What the next star of a type costs: its materials, or diamonds for what is missing of them. */
export class AdvancePrice {
  private diamonds = 0

  constructor(
    private readonly owner: QVNode,
    private readonly item: AdvanceItem,
  ) {
    owner.onPress({ [UP_BUTTON]: () => this.advance(), [BUY_BUTTON]: () => this.fillUp() })
    this.update()
  }

  update() {
    const { owner } = this
    const { materials } = this
    const isStage = materials.length > 1
    owner.reveal(!isStage, ONE)
    owner.reveal(isStage, TWO)
    owner.setTexts({ 'btnView/upBtnLabel': getText(`AdvanceShapePanel.${isStage ? 'text3' : 'text2'}`) })
    const isTop = this.isTop()
    if (isStage) this.showTwo(isTop)
    else this.showOne(isTop)
    owner.reveal(
      !isTop,
      UP_BUTTON,
      BUY_BUTTON,
      'btnView/moneyLabel',
      'btnView/moneyIcon',
      'btnView/upBtnLabel',
    )
    if (isTop) this.showTop()
    else this.showButtons(isStage)
  }

  /** Also for the guide: the button is the only one who knows whether everything is there. */
  advance() {
    if (!this.owner.find(UP_BUTTON, QVImageView).isTouchEnabled() || this.isTop()) return
    facade.fashionMessageSender.sendAdvanceUp(this.item.type, false)
  }

  private get materials() {
    const materials = this.item.template?.needItems ?? []
    return materials.map(([id = 0, need = 0]) => {
      return { id, need, owned: gameData.itemInfoList.getCountByTempId(id) }
    })
  }

  private isTop() {
    const { advanceTemplateList } = gameData.allTemplates
    const { type, starCount } = this.item
    return starCount >= advanceTemplateList.getTotalStarByStage(advanceTemplateList.getMaxStage(type))
  }

  private showOne(isTop: boolean) {
    const { owner } = this
    const [material] = this.materials
    if (!material) return
    const { id, need, owned } = material
    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    showItem(owner, `${ONE}/materialCell`, id, { count: NO_COUNT })
    owner.setTexts({
      [`${ONE}/nameLabel`]: [template?.name, ColorType.getColorByQuality(template?.quality ?? 0)],
      [`${ONE}/countLabel`]: isTop ? owned : `${owned}/${need}`,
    })
    const percent = isTop ? 0 : Math.min(100, Math.floor((owned * 100) / Math.max(1, need)))
    owner.find(`${ONE}/countBar`, QVProgressBar).setPercent(percent)
  }

  private showTwo(isTop: boolean) {
    this.materials.slice(0, 2).forEach(({ id, need }, i) => {
      showItem(this.owner, `${TWO}/materialCell${i + 1}`, id, isTop ? { count: NO_COUNT } : { need })
    })
  }

  private showTop() {
    const { owner } = this
    const label = owner.find('btnView/buyTipsLabel')
    label.visible = true
    label.setPosition(AT_THE_TOP.x, AT_THE_TOP.y)
    owner.setTexts({ 'btnView/buyTipsLabel': [getText('AdvanceShapePanel.text12'), AT_THE_TOP.color] })
    lightButton(owner, UP_BUTTON, false)
  }

  /** One of the two can be pressed. */
  private showButtons(isStage: boolean) {
    const { owner } = this
    const missing = this.materials.filter(({ owned, need }) => owned < need)
    const isReady = missing.length === 0
    this.diamonds = missing.reduce((sum, { id, owned, need }) => sum + priceOf(id) * (need - owned), 0)
    owner.setTexts({
      'btnView/moneyLabel': this.diamonds,
      'btnView/buyTipsLabel': getText(`AdvanceShapePanel.${isStage ? 'text5' : 'text6'}`),
    })
    owner.reveal(!isReady, 'btnView/buyTipsLabel')
    switchButton(owner, UP_BUTTON, isReady, 'btn/ui_btn1_2.png')
    switchButton(owner, BUY_BUTTON, !isReady, 'btn/ui_btn1_3.png')
    lightButton(owner, UP_BUTTON, isReady)
  }

  /** The next star has another price: who was asked for this one pays for no other. */
  private fillUp() {
    const { type, starCount } = this.item
    const step = getText(`AdvanceShapePanel.${this.materials.length > 1 ? 'text3' : 'text2'}`)
    pay(this.owner, () => {
      if (this.item.starCount !== starCount) return null
      const price = this.diamonds
      return {
        price,
        question: getText('AdvanceShapePanel.text1', price, step),
        // Where the client has no price for a material the server may have one.
        asksAlways: true,
        key: facade.noAlertUtils.ADVANCE_UP,
        what: `advance ${type}`,
        send: () => facade.fashionMessageSender.sendAdvanceUp(type, true),
        button: BUY_BUTTON,
      }
    })
  }
}

/** In the diamond shop, which need not show it. */
function priceOf(templateId: number) {
  const goods = gameData.allTemplates.shopTemplateList.getZuanshiShopItemByTempId(templateId)
  if (!goods) console.log('进阶材料不能购买，价格为NULL', templateId)
  return goods?.price ?? 0
}

function switchButton(owner: QVNode, name: string, isOn: boolean, frame: string) {
  const button = owner.find(name, QVImageView)
  button.setTouchEnabled(isOn)
  button.setFrame(isOn ? frame : OFF)
}
