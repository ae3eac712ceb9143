import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { enterOnce } from '../../../ui/common/enterOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const SECOND = 60
const ROUND = 60

/** Waits for strangers who guard the fairy, too, minute after minute, until the player has enough of it. */
export class CopyShouHuMatchPanel extends QVPanel {
  private readonly copyId = gameData.allTemplates.copyTemplateList.SHOUHU_COPYID
  private secondsLeft = ROUND

  constructor() {
    super('copySingleWaitView.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ timeLabel: ROUND })
    this.onPress({ cancelBtn: this.cancel, sureBtn: this.goAlone })
    this.follow(facade.dispatcher, EventNames.copy_enterRefused, this.dispose)
    // He has agreed to go with a friend.
    this.follow(facade.dispatcher, EventNames.common_showTeamPanel, this.cancel)
    this.afterFrames(SECOND, this.countSecond)
    facade.copyMessageSender.sendStartMatch(this.copyId)
  }

  private countSecond() {
    this.secondsLeft = this.secondsLeft > 1 ? this.secondsLeft - 1 : ROUND
    this.setTexts({ timeLabel: this.secondsLeft })
    this.afterFrames(SECOND, this.countSecond)
  }

  private cancel() {
    facade.copyMessageSender.sendEndMatch()
    this.dispose()
  }

  /** The match is over with that, whatever becomes of it. */
  private goAlone() {
    const { copyMessageSender, copyTester } = facade
    if (!copyTester.checkCopy(this.copyId, 0)) return this.cancel()
    const enter = () => {
      copyMessageSender.sendEndMatch()
      copyMessageSender.sendEnterCopy(this.copyId)
    }
    enterOnce(this, enter, 'sureBtn', this.dispose)
  }
}
