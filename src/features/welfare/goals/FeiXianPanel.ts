import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { Reminder } from '../../../data/ReminderType'
import { followReminders } from '../../../ui/common/followReminders'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { SheetPages, type TabSheet } from '../SheetPages'
import { FeiXianCommonView } from './FeiXianCommonView'

/** The goals of a role's first seven days, a page each. A page can be opened from its day on. */
export class FeiXianPanel extends QVPanel {
  constructor() {
    super('feiYuPanel.ExportJson')
    const { typeList: days } = gameData.allTemplates.feiXianTemplateList
    const pages = new SheetPages(this, days.map(makeTabSheet))
    days.forEach((_, i) => {
      const reminder = `feixianGift${i + 1}Num` as Reminder
      followReminders(this, [reminder], isWaiting => pages.showRedDot(i, isWaiting))
    })
  }
}

function makeTabSheet(day: number): TabSheet {
  return {
    title: getText(`FeiXianPanel.text${day}`),
    make: () => new FeiXianCommonView(day),
    getClosedTip: () => (hasBegun(day) ? null : getText('FeiXianPanel.text8', day)),
    addFlag(button) {
      if (!hasBegun(day)) button.setOpenDayFlag(day)
    },
  }
}

function hasBegun(day: number) {
  return gameData.allTemplates.feiXianTemplateList.getCountDownTypeList().includes(day)
}
