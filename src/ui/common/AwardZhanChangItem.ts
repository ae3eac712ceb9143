import { gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import type { RankAwardTemplateInfo } from '../../data/templates/RankAwardTemplateList'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { ItemGrid } from './ItemGrid'

const CELLS = 5
/** The event that also gives a title. */
const DOUSHEN_ALTAR = 10
const LAST_BADGE = 6
/** The first places have badges of their own. */
const SINGLE_BADGES = 3

/** One row of a ranking's awards: the ranks, and what they win. */
export class AwardZhanChangItem extends QVNode {
  constructor(
    private readonly index: number,
    private readonly itemInfo: RankAwardTemplateInfo,
  ) {
    super('zhanChangAwardItem.ExportJson')
    const { type, awardList, tittleId } = itemInfo
    const awards: (readonly [id: number, count?: number])[] = awardList.map(([id = 0, count]) => [id, count])
    if (type === DOUSHEN_ALTAR && tittleId > 0) {
      const title = gameData.allTemplates.titleTemplateList.getTitle(tittleId)
      if (title) awards.push([title.itemTempId])
    }
    awards.slice(0, CELLS).forEach(([id, count], i) => {
      const grid = this.own(new ItemGrid(true))
      grid.setItemTemplateInfo(gameData.allTemplates.itemTemplateList.getItem(id))
      if (count !== undefined) grid.setCount(count)
      this.find(`cellLayer${i + 1}`).addChild(grid)
    })
    this.showRank()
  }

  private showRank() {
    const { minLevel, maxLevel } = this.itemInfo
    const rankLabel = this.find('rankLabel', QVLabel)
    if (minLevel !== maxLevel) {
      // The first rows keep the badge that the layout gives.
      if (this.index >= SINGLE_BADGES) this.showBadge(this.index + 1)
      rankLabel.text = getText('OpenPanel.text4', minLevel, maxLevel)
      return
    }
    const hasOwnBadge = minLevel <= SINGLE_BADGES
    this.showBadge(hasOwnBadge ? minLevel : LAST_BADGE)
    rankLabel.text = hasOwnBadge ? '' : getText('OpenPanel.text3', minLevel)
  }

  private showBadge(number: number) {
    const badge = Math.min(number, LAST_BADGE)
    this.find('rankIcon', QVSprite).setFrame(`flag/zhangChangRankIcon${badge}.png`)
  }
}
