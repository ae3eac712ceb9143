import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { enterOnce } from '../../../ui/common/enterOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { ONLY_MISSION } from './missions'

const FRAMES_PER_SECOND = 60
const SEARCH_ROUND_SECONDS = 60

/** Searches for teammates for the guard copy. The countdown starts anew each minute until the player cancels. */
export class CopyShouHuMatchPanel extends QVPanel {
  private readonly copyId = gameData.allTemplates.copyTemplateList.SHOUHU_COPYID
  private secondsLeft = SEARCH_ROUND_SECONDS

  constructor() {
    super('copySingleWaitView.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ timeLabel: SEARCH_ROUND_SECONDS })
    this.onPress({ cancelBtn: this.cancel, sureBtn: this.enterAlone })
    this.follow(facade.dispatcher, EventNames.copy_enterRefused, this.dispose)
    // The player has joined a friend's team.
    this.follow(facade.dispatcher, EventNames.common_showTeamPanel, this.cancel)
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
    facade.copyMessageSender.sendStartMatch(this.copyId)
  }

  private countSecond() {
    this.secondsLeft = this.secondsLeft > 1 ? this.secondsLeft - 1 : SEARCH_ROUND_SECONDS
    this.setTexts({ timeLabel: this.secondsLeft })
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
  }

  private cancel() {
    facade.copyMessageSender.sendEndMatch()
    this.dispose()
  }

  /** Ends the search in any case, also if the player may not enter. */
  private enterAlone() {
    const { copyMessageSender, copyTester } = facade
    if (!copyTester.checkCopy(this.copyId, ONLY_MISSION)) {
      this.cancel()
      return
    }
    const enter = () => {
      copyMessageSender.sendEndMatch()
      copyMessageSender.sendEnterCopy(this.copyId)
    }
    enterOnce(this, enter, 'sureBtn', this.dispose)
  }
}
