import { gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { type RankAwardTemplateInfo, RankAwardType } from '../../data/templates/RankAwardTemplateList'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { Award } from './ItemGrid'
import { showItems } from './showItem'

/** Ranks 1 to 3 have badges with their number. */
const RANKS_WITH_OWN_BADGE = 3
/** The badge of all single ranks after the third, such as 4. Ranges such as 4 to 10 have it from the sixth row on. */
const COMMON_BADGE = 6

/** A row in the reward list of a ranking: a rank or a range of ranks, and its rewards. */
export class AwardZhanChangItem extends QVNode {
  constructor(
    private readonly index: number,
    private readonly itemInfo: RankAwardTemplateInfo,
  ) {
    super('zhanChangAwardItem.ExportJson')
    const { type, awardList, tittleId } = itemInfo
    const awards: Award[] = [...awardList]
    // Titles are listed among the rewards only for the duel ranking.
    if (type === RankAwardType.duel && tittleId > 0) {
      const title = gameData.allTemplates.titleTemplateList.getTitle(tittleId)
      if (title) awards.push([title.itemTempId])
    }
    showItems(this, 'cellLayer', awards)
    this.showRank()
  }

  private showRank() {
    const { minLevel, maxLevel } = this.itemInfo
    const isSingleRank = minLevel === maxLevel
    if (isSingleRank && minLevel <= RANKS_WITH_OWN_BADGE) {
      this.showBadge(minLevel)
      this.setTexts({ rankLabel: '' })
    } else if (isSingleRank) {
      this.showBadge(COMMON_BADGE)
      this.setTexts({ rankLabel: getText('OpenPanel.text3', minLevel) })
    } else {
      // The layout already contains the badges of the first rows.
      if (this.index >= RANKS_WITH_OWN_BADGE) this.showBadge(this.index + 1)
      this.setTexts({ rankLabel: getText('OpenPanel.text4', minLevel, maxLevel) })
    }
  }

  private showBadge(number: number) {
    const badge = Math.min(number, COMMON_BADGE)
    this.find('rankIcon', QVSprite).setFrame(`flag/zhangChangRankIcon${badge}.png`)
  }
}
