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

/** The pages, by the kinds of their rows. */
const pages: Readonly<Record<number, (showType: number) => QVNode>> = {
  1: () => new OpenLuckyBagView(),
  2: () => new OpenFreeGoldView(),
  ...forEach(advanceRaces, showType => new OpenRankView(showType)),
  ...forEach(rankRaces, showType => new OpenOtherRankView(showType)),
}

function forEach<Page>(rows: object, make: Page) {
  return Object.fromEntries(Object.keys(rows).map(showType => [showType, make]))
}

/** The races and offers of a server's first days: a page for everything that runs today. */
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
    followReminders(this, ['openChongBangNum'], isWaiting => sheets.showDot(0, isWaiting))
  }
}
