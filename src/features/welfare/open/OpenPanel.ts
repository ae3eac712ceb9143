import { gameData } from '../../../core/roots'
import { followReminders } from '../../../ui/common/followReminders'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { advanceRaces } from '../advanceRaces'
import { SheetPages } from '../SheetPages'
import { OpenFreeGoldView } from './OpenFreeGoldView'
import { OpenLuckyBagView } from './OpenLuckyBagView'
import { OpenOtherRankView, rankRaces } from './OpenOtherRankView'
import { OpenRankView } from './OpenRankView'

/** Creates the page of an activity, by activity type. */
const pages: Readonly<Record<number, (showType: number) => QVNode>> = {
  1: () => new OpenLuckyBagView(),
  2: () => new OpenFreeGoldView(),
  ...useForAll(advanceRaces, showType => new OpenRankView(showType)),
  ...useForAll(rankRaces, showType => new OpenOtherRankView(showType)),
}

function useForAll<Page>(races: object, makePage: Page) {
  return Object.fromEntries(Object.keys(races).map(showType => [showType, makePage]))
}

/** The races and offers of a server's first days, with a page for each activity that runs today. */
export class OpenPanel extends QVPanel {
  constructor() {
    super('openPanel.ExportJson')
    this.setTexts({ tipsLabel: '※最终排名以活动结束当天23:50排行榜数据为准' })
    const { typeList, countDownTypeList } = gameData.allTemplates.openActivityTemplateList
    const sheets = new SheetPages(
      this,
      typeList.flatMap(showType => {
        const make = pages[showType]
        if (!make) return []
        return {
          title: gameData.openInfo.getInfoByShowType(showType)[0]!.title,
          make: () => make(showType),
          mark: button => countDownTypeList.includes(showType) && button.setFlagImg(),
        }
      }),
    )
    followReminders(this, ['openChongBangNum'], isWaiting => sheets.showRedDot(0, isWaiting))
  }
}
