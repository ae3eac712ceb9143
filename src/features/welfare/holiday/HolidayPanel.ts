import { gameData } from '../../../core/roots'
import { type Page, TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { WelfareController } from '../WelfareController'
import { HOLIDAY_EXCHANGE_TYPE, WelfareZhongQiuView } from '../window/WelfareZhongQiuView'
import { ActivityProNoticePanel } from './ActivityProNoticePanel'
import { HolidayDoubleView } from './HolidayDoubleView'
import { HolidayRechangerView } from './HolidayRechangerView'
import { HolidaySignView } from './HolidaySignView'

/** The events of the National Day holiday, a page each. */
export class HolidayPanel extends QVPanel {
  constructor(controller: WelfareController, page: number) {
    super('holidayPanel.ExportJson')
    new TabPages(this, listPages(controller)).open(page)
  }
}

function listPages(controller: WelfareController): Page[] {
  const { holidayInfo, allTemplates } = gameData
  /** The double rewards and the boss are announced until the holiday ends. */
  const isAnnounced = holidayInfo.getDoubleIsShow()
  return [
    {
      tab: 1,
      title: '国庆集福',
      icon: 'icon/ui_holidayIcon1.png',
      hasButton: allTemplates.exchangeTemplateList.getInfoByShowType(HOLIDAY_EXCHANGE_TYPE) !== undefined,
      reminders: ['zhongQiuNum'],
      make: () => new WelfareZhongQiuView(),
    },
    {
      tab: 2,
      title: '双倍活动',
      icon: 'icon/ui_holidayIcon2.png',
      hasButton: isAnnounced,
      flag: 'flag/ui_doubleFlag.png',
      make: () => new HolidayDoubleView(),
    },
    {
      tab: 3,
      title: '累计签到',
      icon: 'icon/ui_welfareIcon4.png',
      hasButton: holidayInfo.getSignIsShow(),
      reminders: ['holidaySignNum'],
      make: () => new HolidaySignView(),
    },
    {
      tab: 4,
      title: '全民征讨',
      icon: 'icon/ui_holidayIcon3.png',
      hasButton: isAnnounced,
      make: () => new ActivityProNoticePanel(controller),
    },
    {
      tab: 5,
      title: '充值豪礼',
      icon: 'icon/ui_welfareIcon6.png',
      make: () => new HolidayRechangerView(),
    },
  ]
}
