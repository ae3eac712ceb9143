import { getText } from '../../../data/getText'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { RankDouShenItemInfo } from '../../rank/RankDouShenItemInfo'

/** The card of an opponent who can be challenged. */
export class DoushendianItem extends QVNode {
  constructor({ playerInfo, rank }: RankDouShenItemInfo) {
    super('doushendianItemView.ExportJson')
    const { career, nick, combat } = playerInfo
    this.find('careerIcon', QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${career}.png`)
    this.setTexts({
      nameLabel: rank,
      descLabel: nick,
      combatLabel: `${getText('DoushendianItem.text1')}${combat}`,
    })
  }
}
