import { facade, gameData } from '../../../core/roots'
import { TriggerInfo } from '../../../data/TriggerInfo'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { WelfareController } from '../WelfareController'

const TIP_DESCRIPTION_IDS = [10107, 10108, 10109, 10110]
/** This entry of the description table is not shown to the player: it contains the trigger that leads to the boss. */
const TRIGGER_DESCRIPTION_ID = 10111

/** Announces the holiday's boss, which all players fight together. */
export class ActivityProNoticePanel extends QVPanel {
  constructor(private readonly controller: WelfareController) {
    super('activityReNoticeView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('titleImage', 'outPic/qmzt.png')
    this.showPicture('tipsBg', 'outPic/activeProNoticeBg.png')
    TIP_DESCRIPTION_IDS.forEach((id, i) => {
      this.setTexts({ [`tips${i + 1}Label`]: facade.descriptTable.getDescript(id) })
    })
    this.onPress({ goBtn: this.goToBoss, awardBtn: this.showAwards })
  }

  private goToBoss() {
    const trigger = new TriggerInfo().initWithString(facade.descriptTable.getDescript(TRIGGER_DESCRIPTION_ID))
    facade.triggerManager.handlerList([trigger])
  }

  private showAwards() {
    const rewards = gameData.allTemplates.rankAwardTemplateList.getTypeList(RankAwardType.peoplesBoss) ?? []
    // The list for the club war is used here, because it says that the rewards are sent by mail.
    const list = this.controller.showAwardZhanChangPanel(RankAwardType.clubWar, '全民征伐', rewards)
    if (list) this.own(list)
  }
}
