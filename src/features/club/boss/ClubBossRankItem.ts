import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const MEDALS = 3
const CELLS = { spacing: 88, max: 5 }

/** The rewards for one place in the ranking, or for a range of places. */
export class ClubBossRankItem extends QVNode {
  constructor(place: number, { minLevel, maxLevel, awardList }: RankAwardTemplateInfo) {
    super('clubBossRankItem.ExportJson')
    const hasMedal = place < MEDALS
    this.reveal(hasMedal, 'numIcon')
    if (hasMedal) this.find('numIcon', QVSprite).setFrame(`flag/ui_rankNo${place + 1}.png`)
    else this.setTexts({ numLabel: minLevel === maxLevel ? minLevel : `${minLevel}-${maxLevel}` })
    showItems(this, 'cellLayer', awardList, CELLS)
  }
}
