import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'

type War = typeof gameData.warDatas.jiazuWarInfo
type Encouragement = War['personGuwuInfo'][number]

/** An encouragement strengthens the player or his whole side. `code` stands for this choice in the request. */
const recipients = { self: { code: 1, name: '个人' }, side: { code: 2, name: '全体' } }

/** An encouragement (鼓舞) raises a property. The row shows its level, and the chance that the next one succeeds. */
export class JiazuWarGuwuItem extends QVNode {
  private readonly war = gameData.warDatas.jiazuWarInfo

  constructor(
    private readonly recipient: keyof typeof recipients,
    private readonly slot: Encouragement,
    private readonly controller: ScenePanelController,
  ) {
    super('hdClubWarInpireAlertItemView.ExportJson')
    this.find('skillIcon', QVSprite).setFrame(this.war.guwuIconPath[slot.place - 1]!)
    this.setTexts({ priceLabel: this.price })
    this.onPress({ inspireBtn: this.encourage })
    this.update()
  }

  update() {
    const { property, slot } = this
    const { baseRate, guwuAddPercent: percentPerLevel, guwuMaxLevel } = this.war
    const isHighestLevel = slot.level >= guwuMaxLevel
    const successRate = isHighestLevel ? 100 : baseRate + slot.addRate
    const { name } = recipients[this.recipient]
    this.setTexts({
      levelLabel: isHighestLevel ? '已满级' : slot.level,
      propertyLabel: `${name}${property}+${slot.level * percentPerLevel}%`,
      nextPropertyLabel: `+${percentPerLevel}%`,
      percentLabel: isHighestLevel ? ['Max', ColorType.green] : `成功率:${successRate}%`,
    })
    this.find('bar', QVProgressBar).setPercent(successRate)
    this.reveal(!isHighestLevel, 'nextPropertyLabel')
    this.enable(!isHighestLevel, 'inspireBtn')
  }

  private get property() {
    return this.war.guwuPropertyName[this.slot.place - 1]!
  }

  private get price() {
    return this.recipient === 'self' ? this.war.personGuwuNeedMoney : this.war.jiazuGuwuNeedMoney
  }

  private encourage() {
    const { controller, price, property, recipient, slot } = this
    const { level, place } = slot
    const nextPercent = (level + 1) * this.war.guwuAddPercent
    pay(this, () => {
      const hasLevelRisen = slot.level !== level
      if (hasLevelRisen) return null
      return {
        price,
        isPriceShown: true,
        question: `是否花费[0x009700]${price}钻石[-]提升${property}${nextPercent}%`,
        noAlertKey: facade.noAlertUtils.JIAZUWARGUWU,
        requestId: `encouragement ${recipient} ${place}`,
        send: () => controller.warMessageSender.sendJiazuGuWu(recipients[recipient].code, place),
        button: 'inspireBtn',
      }
    })
  }
}
