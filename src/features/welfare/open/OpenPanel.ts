import { gameData } from '../../../core/roots'
import { followReminders } from '../../../ui/common/followReminders'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { advanceRaces } from '../advanceRaces'
import { SheetPages, type TabSheet } from '../SheetPages'
import { OpenFreeGoldView } from './OpenFreeGoldView'
import { OpenLuckyBagView } from './OpenLuckyBagView'
import { OpenOtherRankView, rankTypeByRace } from './OpenOtherRankView'
import { OpenRankView } from './OpenRankView'

// The `showType` of each offer. Those of the races are in `advanceRaces` and `rankTypeByRace`.
const LUCKY_BAGS_TYPE = 1
const EXTRA_DIAMONDS_TYPE = 2

/** The races and offers of a server's first days, with a page for each event that runs today. */
export class OpenPanel extends QVPanel {
  constructor() {
    super('openPanel.ExportJson')
    this.setTexts({ tipsLabel: '※最终排名以活动结束当天23:50排行榜数据为准' })
    const { typeList } = gameData.allTemplates.openActivityTemplateList
    const pages = new SheetPages(this, typeList.filter(hasPage).map(makeTabSheet))
    followReminders(this, ['openChongBangNum'], isWaiting => pages.showRedDot(0, isWaiting))
  }
}

function hasPage(showType: number) {
  const isOffer = showType === LUCKY_BAGS_TYPE || showType === EXTRA_DIAMONDS_TYPE
  return isOffer || showType in advanceRaces || showType in rankTypeByRace
}

function makeTabSheet(showType: number): TabSheet {
  const { countDownTypeList } = gameData.allTemplates.openActivityTemplateList
  const [firstReward] = gameData.openInfo.getInfoByShowType(showType)
  return {
    title: firstReward!.title,
    make: () => makePage(showType),
    addFlag(button) {
      const endsToday = countDownTypeList.includes(showType)
      if (endsToday) button.setFlagImg()
    },
  }
}

function makePage(showType: number): QVNode {
  if (showType === LUCKY_BAGS_TYPE) return new OpenLuckyBagView()
  if (showType === EXTRA_DIAMONDS_TYPE) return new OpenFreeGoldView()
  return showType in advanceRaces ? new OpenRankView(showType) : new OpenOtherRankView(showType)
}
