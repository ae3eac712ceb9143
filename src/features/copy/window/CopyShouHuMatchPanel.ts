import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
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

  /** The new map closes the panel, and so does a refusal: the match is over by then. */
  private goAlone() {
    facade.copyMessageSender.sendEndMatch()
    if (!facade.copyTester.checkCopy(this.copyId, 0)) {
      this.dispose()
      return
    }
    this.enable(false, 'sureBtn')
    facade.copyMessageSender.sendEnterCopy(this.copyId)
  }
}
