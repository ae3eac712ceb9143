import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { lightButton } from '../../../ui/common/light'
import { pay } from '../../../ui/common/pay'
import { NO_COUNT, showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import type { AdvanceItem } from '../AdvanceItem'

const UPGRADE_BUTTON_FRAME = 'btn/ui_btn1_2.png'
const BUY_BUTTON_FRAME = 'btn/ui_btn1_3.png'
const DISABLED_BUTTON_FRAME = 'btn/ui_btn1_4.png'
/** Says what the diamonds buy, or that the companion has reached its highest stage. */
const TIP_LABEL = 'btnView/buyTipsLabel'
const UPGRADE_BUTTON = 'btnView/upBtn'
const BUY_BUTTON = 'btnView/buyBtn'
/** The buttons and what is written on them. */
const BUTTON_PARTS = [
  UPGRADE_BUTTON,
  BUY_BUTTON,
  'btnView/moneyLabel',
  'btnView/moneyIcon',
  'btnView/upBtnLabel',
] as const
const ONE_MATERIAL_PANEL = 'btnView/materialPanel'
const TWO_MATERIALS_PANEL = 'btnView/materialPanel2'
const HIGHEST_STAGE_TEXT = { x: 65, y: 43, color: { r: 255, g: 244, b: 92 } }

/** The price of a companion's next star, payable with materials, or with diamonds for the missing ones. */
export class AdvancePrice {
  /** The price of the missing materials in diamonds. */
  private diamonds = 0

  constructor(
    private readonly owner: QVNode,
    private readonly item: AdvanceItem,
  ) {
    owner.onPress({ [UPGRADE_BUTTON]: () => this.advance(), [BUY_BUTTON]: () => this.buyMissingMaterials() })
    this.update()
  }

  update() {
    const { owner, isNewStage } = this
    owner.reveal(!isNewStage, ONE_MATERIAL_PANEL)
    owner.reveal(isNewStage, TWO_MATERIALS_PANEL)
    owner.setTexts({ 'btnView/upBtnLabel': this.getUpgradeName() })
    const hasAllStars = this.hasAllStars()
    if (isNewStage) this.showTwoMaterials(hasAllStars)
    else this.showOneMaterial(hasAllStars)
    owner.reveal(!hasAllStars, ...BUTTON_PARTS)
    if (hasAllStars) this.showHighestStageReached()
    else this.showButtons()
  }

  /** Also called by the tutorial. Does nothing while the button is disabled: then the player lacks materials. */
  advance() {
    if (!this.owner.find(UPGRADE_BUTTON, QVImageView).isTouchEnabled() || this.hasAllStars()) return
    facade.fashionMessageSender.sendAdvanceUp(this.item.type, false)
  }

  private get materials() {
    const { itemInfoList } = gameData
    const materials = this.item.template?.needItems ?? []
    return materials.map(([id = 0, need = 0]) => ({ id, need, owned: itemInfoList.getCountByTempId(id) }))
  }

  /** The first star of a stage takes two materials, the others take one. */
  private get isNewStage() {
    return this.materials.length > 1
  }

  /** What the next upgrade is called on the button. The first star of a stage has a name of its own. */
  private getUpgradeName() {
    return getText(`AdvanceShapePanel.${this.isNewStage ? 'text3' : 'text2'}`)
  }

  private hasAllStars() {
    const { advanceTemplateList } = gameData.allTemplates
    const { type, starCount } = this.item
    return starCount >= advanceTemplateList.getTotalStarByStage(advanceTemplateList.getMaxStage(type))
  }

  private showOneMaterial(hasAllStars: boolean) {
    const { owner } = this
    const [material] = this.materials
    if (!material) return
    const { id, need, owned } = material
    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    showItem(owner, `${ONE_MATERIAL_PANEL}/materialCell`, id, NO_COUNT)
    owner.setTexts({
      [`${ONE_MATERIAL_PANEL}/nameLabel`]: [
        template?.name,
        ColorType.getColorByQuality(template?.quality ?? 0),
      ],
      [`${ONE_MATERIAL_PANEL}/countLabel`]: hasAllStars ? owned : `${owned}/${need}`,
    })
    const ownedPercent = Math.min(100, Math.floor((owned * 100) / Math.max(1, need)))
    owner.find(`${ONE_MATERIAL_PANEL}/countBar`, QVProgressBar).setPercent(hasAllStars ? 0 : ownedPercent)
  }

  private showTwoMaterials(hasAllStars: boolean) {
    this.materials.slice(0, 2).forEach(({ id, need }, i) => {
      const options = hasAllStars ? NO_COUNT : { need }
      showItem(this.owner, `${TWO_MATERIALS_PANEL}/materialCell${i + 1}`, id, options)
    })
  }

  private showHighestStageReached() {
    const { owner } = this
    const { x, y, color } = HIGHEST_STAGE_TEXT
    owner.setTexts({ [TIP_LABEL]: [getText('AdvanceShapePanel.text12'), color] })
    owner.find(TIP_LABEL).setPosition(x, y)
    owner.reveal(true, TIP_LABEL)
    lightButton(owner, UPGRADE_BUTTON, false)
  }

  /** Enables the upgrade button if all materials are there, and the buy button if not. */
  private showButtons() {
    const { owner } = this
    const missing = this.materials.filter(({ owned, need }) => owned < need)
    const hasAllMaterials = missing.length === 0
    this.diamonds = missing.reduce((sum, { id, owned, need }) => sum + priceOf(id) * (need - owned), 0)
    owner.setTexts({
      'btnView/moneyLabel': this.diamonds,
      [TIP_LABEL]: getText(`AdvanceShapePanel.${this.isNewStage ? 'text5' : 'text6'}`),
    })
    owner.reveal(!hasAllMaterials, TIP_LABEL)
    setEnabled(owner, UPGRADE_BUTTON, hasAllMaterials, UPGRADE_BUTTON_FRAME)
    setEnabled(owner, BUY_BUTTON, !hasAllMaterials, BUY_BUTTON_FRAME)
    lightButton(owner, UPGRADE_BUTTON, hasAllMaterials)
  }

  private buyMissingMaterials() {
    const { type, starCount } = this.item
    const upgradeName = this.getUpgradeName()
    pay(this.owner, () => {
      // If the companion gains a star while the question is open, the player has agreed to the wrong price.
      if (this.item.starCount !== starCount) return null
      const price = this.diamonds
      return {
        price,
        isPriceShown: true,
        question: getText('AdvanceShapePanel.text1', price, upgradeName),
        // The server may charge for a material whose price the client does not know.
        asksAlways: true,
        noAlertKey: facade.noAlertUtils.ADVANCE_UP,
        requestId: `advance ${type}`,
        send: () => facade.fashionMessageSender.sendAdvanceUp(type, true),
        button: BUY_BUTTON,
      }
    })
  }
}

/** The price in the diamond shop, also for goods that the shop does not display. */
function priceOf(templateId: number) {
  const goods = gameData.allTemplates.shopTemplateList.getZuanshiShopItemByTempId(templateId)
  if (!goods) console.log('进阶材料不能购买，价格为NULL', templateId)
  return goods?.price ?? 0
}

function setEnabled(owner: QVNode, name: string, isEnabled: boolean, enabledFrame: string) {
  const button = owner.find(name, QVImageView)
  button.setTouchEnabled(isEnabled)
  button.setFrame(isEnabled ? enabledFrame : DISABLED_BUTTON_FRAME)
}
