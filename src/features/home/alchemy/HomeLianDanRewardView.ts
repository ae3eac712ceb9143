import { gameData } from '../../../core/roots'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { HomeRewardSource, REWARD_CELL_COUNT } from '../homeMessages'

const PANEL_CENTER_X = 268
const EXPERIENCE_X = 140

const TITLES: Readonly<Record<number, string>> = {
  [HomeRewardSource.harvest]: '仙园种植收获：',
  [HomeRewardSource.alchemy]: '仙园炼丹收获：',
  [HomeRewardSource.hunt]: '仙园狩猎收获：',
}

/** The rewards of a harvest, of alchemy or of a hunt, in the layout that copies use for their results. */
export class HomeLianDanRewardView extends QVPanel {
  constructor(_controller: HomeController) {
    super('settlementPanel.ExportJson', { closesWithMap: true })
    this.onPress({ closeBtn: this.dispose, outBtn: this.dispose })
    this.reveal(false, 'againBtn', 'titleLabel2', 'starIcon1', 'starIcon2', 'starIcon3')
    for (const name of ['outBtn', 'titleLabel1']) this.find(name).x = PANEL_CENTER_X
    this.find('expValue').x = EXPERIENCE_X
    this.setTexts({ titleLabel: '仙园收获', titleLabel1: '朕知道了', moneyValue: '', moneyLabel: '' })

    const { awardType, addExp, liandanRewardList } = gameData.homeInfo
    showItems(this, 'cell', liandanRewardList, { max: REWARD_CELL_COUNT })
    const title = TITLES[awardType]
    if (!title) return
    const isAlchemy = awardType === HomeRewardSource.alchemy
    this.setTexts({
      descLabel: title,
      expLabel: isAlchemy ? '' : '仙园经验:',
      expValue: isAlchemy ? '' : addExp,
    })
  }
}
