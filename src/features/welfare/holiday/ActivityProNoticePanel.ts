import { facade, gameData } from '../../../core/roots'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { WelfareController } from '../WelfareController'

const TIP_IDS = [10107, 10108, 10109, 10110]
/** The description that holds the trigger which leads to the boss. */
const TRIGGER_ID = 10111
const RANK_AWARD_TYPE = 32
/** The kind of award list that says that the awards are sent by mail. */
const SENT_BY_MAIL = 12

/** Announces the holiday's boss, which all players fight together. */
export class ActivityProNoticePanel extends QVPanel {
  constructor(private readonly controller: WelfareController) {
    super('activityReNoticeView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('titleImage', 'outPic/qmzt.png')
    this.showPicture('tipsBg', 'outPic/activeProNoticeBg.png')
    TIP_IDS.forEach((id, i) => {
      this.setTexts({ [`tips${i + 1}Label`]: facade.descriptTable.getDescript(id) })
    })
    this.onPress({ goBtn: this.goToBoss, awardBtn: this.showAwards })
  }

  private goToBoss() {
    const trigger = new TriggerInfo().initWithString(facade.descriptTable.getDescript(TRIGGER_ID))
    facade.triggerManager.handlerList([trigger])
  }

  private showAwards() {
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(RANK_AWARD_TYPE) ?? []
    const list = this.controller.showAwardZhanChangPanel(SENT_BY_MAIL, '全民征伐', rows)
    if (list) this.own(list)
  }
}
