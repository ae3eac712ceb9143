import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { Reminder } from '../../../data/ReminderType'
import { followReminders } from '../../../ui/common/followReminders'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { SheetPages } from '../SheetPages'
import { FeiXianCommonView } from './FeiXianCommonView'

/** The goals of a role's first seven days, a page each. A page can be opened from its day on. */
export class FeiXianPanel extends QVPanel {
  constructor() {
    super('feiYuPanel.ExportJson')
    const { typeList: days } = gameData.allTemplates.feiXianTemplateList
    const pages = new SheetPages(
      this,
      days.map(day => ({
        title: getText(`FeiXianPanel.text${day}`),
        make: () => new FeiXianCommonView(day),
        mark: button => isOpen(day) || button.setOpenDayFlag(day),
        refuseToOpen: () => refuseToOpen(day),
      })),
    )
    days.forEach((_, i) => {
      const reminder = `feixianGift${i + 1}Num` as Reminder
      followReminders(this, [reminder], isWaiting => pages.showRedDot(i, isWaiting))
    })
  }
}

function isOpen(day: number) {
  return gameData.allTemplates.feiXianTemplateList.getCountDownTypeList().includes(day)
}

function refuseToOpen(day: number) {
  if (isOpen(day)) return false
  facade.tipsManager.quickTip.show(getText('FeiXianPanel.text8', day))
  return true
}
