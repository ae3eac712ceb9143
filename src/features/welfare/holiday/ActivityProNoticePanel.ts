import { facade, gameData } from '../../../core/roots'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { WelfareController } from '../WelfareController'

const TIPS = [10107, 10108, 10109, 10110]
/** The way there, written as a step. */
const WAY = 10111
/** The awards, and the kind of list that says that they come by mail. */
const AWARDS = 32
const BY_MAIL = 12

/** Tells of the boss whom all fight together. */
export class ActivityProNoticePanel extends QVPanel {
  constructor(private readonly controller: WelfareController) {
    super('activityReNoticeView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('titleImage', 'outPic/qmzt.png')
    this.showPicture('tipsBg', 'outPic/activeProNoticeBg.png')
    TIPS.forEach((id, i) => {
      this.setTexts({ [`tips${i + 1}Label`]: facade.descriptTable.getDescript(id) })
    })
    this.onPress({ goBtn: this.go, awardBtn: this.showAwards })
  }

  private go() {
    const way = new TriggerInfo().initWithString(facade.descriptTable.getDescript(WAY))
    facade.triggerManager.handlerList([way])
  }

  private showAwards() {
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(AWARDS) ?? []
    const list = this.controller.showAwardZhanChangPanel(BY_MAIL, '全民征伐', rows)
    if (list) this.own(list)
  }
}
