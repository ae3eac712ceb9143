import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'

type War = typeof gameData.warDatas.jiazuWarInfo
type Slot = War['personGuwuInfo'][number]

/** Inspirations for the player alone or for his whole side: the number in the request, and the word in the text. */
const kinds = { own: { number: 1, who: '个人' }, club: { number: 2, who: '全体' } }

/** One inspiration: its bonus, and the chance that the next step succeeds. */
export class JiazuWarGuwuItem extends QVNode {
  private readonly war = gameData.warDatas.jiazuWarInfo

  constructor(
    private readonly kind: keyof typeof kinds,
    private readonly slot: Slot,
    private readonly controller: ScenePanelController,
  ) {
    super('hdClubWarInpireAlertItemView.ExportJson')
    this.find('skillIcon', QVSprite).setFrame(this.war.guwuIconPath[slot.place - 1]!)
    this.setTexts({ priceLabel: this.price })
    this.onPress({ inspireBtn: this.inspire })
    this.update()
  }

  update() {
    const { kind, property, slot, war } = this
    const { baseRate, guwuAddPercent, guwuMaxLevel } = war
    const isHighest = slot.level >= guwuMaxLevel
    const rate = isHighest ? 100 : baseRate + slot.addRate
    this.setTexts({
      levelLabel: isHighest ? '已满级' : slot.level,
      propertyLabel: `${kinds[kind].who}${property}+${slot.level * guwuAddPercent}%`,
      nextPropertyLabel: `+${guwuAddPercent}%`,
      percentLabel: isHighest ? ['Max', ColorType.green] : `成功率:${rate}%`,
    })
    this.find('bar', QVProgressBar).setPercent(rate)
    this.reveal(!isHighest, 'nextPropertyLabel')
    this.enable(!isHighest, 'inspireBtn')
  }

  private get property() {
    return this.war.guwuPropertyName[this.slot.place - 1]!
  }

  private get price() {
    return this.kind === 'own' ? this.war.personGuwuNeedMoney : this.war.jiazuGuwuNeedMoney
  }

  private inspire() {
    const { controller, kind, property, slot, war } = this
    const { level } = slot
    pay(this, () => {
      // The question was about a level that has been reached in the meantime.
      if (slot.level !== level) return null
      const { price } = this
      return {
        price,
        question: `是否花费[0x009700]${price}钻石[-]提升${property}${(level + 1) * war.guwuAddPercent}%`,
        noAlertKey: facade.noAlertUtils.JIAZUWARGUWU,
        requestId: `encouragement ${kind} ${slot.place}`,
        send: () => controller.warMessageSender.sendJiazuGuWu(kinds[kind].number, slot.place),
        button: 'inspireBtn',
      }
    })
  }
}
