import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** The first three rows show a medal instead of the place. */
const MEDAL_COUNT = 3
const REWARD_CELLS = { spacing: 88, max: 5 }

/** The rewards for one place in the ranking, or for a range of places. */
export class ClubBossRankItem extends QVNode {
  constructor(
    index: number,
    { minLevel: firstPlace, maxLevel: lastPlace, awardList }: RankAwardTemplateInfo,
  ) {
    super('clubBossRankItem.ExportJson')
    const hasMedal = index < MEDAL_COUNT
    const places = firstPlace === lastPlace ? firstPlace : `${firstPlace}-${lastPlace}`
    this.reveal(hasMedal, 'numIcon')
    if (hasMedal) this.find('numIcon', QVSprite).setFrame(`flag/ui_rankNo${index + 1}.png`)
    else this.setTexts({ numLabel: places })
    showItems(this, 'cellLayer', awardList, REWARD_CELLS)
  }
}
