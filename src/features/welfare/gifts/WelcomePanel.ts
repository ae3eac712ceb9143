import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { welcomeGifts } from '../welcomeGifts'

const COUNTDOWN_SECONDS = 15
/** One frame less than a second has, so the countdown runs a little fast. */
const FRAMES_PER_COUNTED_SECOND = 59
/** The tutorial that shows a newcomer his first step. */
const FIRST_TUTORIAL_ID = 54

/**
 * Greets a new character with a gift, which is claimed by itself when the countdown ends. If the player logs out
 * before, the panel is shown again at his next login.
 */
export class WelcomePanel extends QVPanel {
  private secondsLeft = COUNTDOWN_SECONDS

  constructor() {
    super('welcomeAwardPanel.ExportJson', { mask: 200 })
    this.showPicture('beautyImg', 'outPic/welcomeBeautyBg.png')
    this.setTexts({ desLabel1: getText('WelcomePanel.text1'), desLabel2: getText('WelcomePanel.text2') })
    showItems(this, 'cell', welcomeGifts[gameData.selfPlayerInfo!.career], { showsLevel: true })
    this.onPress({ OKBtn: this.claim })
    this.showTimeLeft()
  }

  private showTimeLeft() {
    this.setTexts({ OKBtn: getText('WelcomePanel.text3', this.secondsLeft) })
    this.afterFrames(FRAMES_PER_COUNTED_SECOND, this.countSecond)
  }

  private countSecond() {
    this.secondsLeft--
    if (this.secondsLeft > 0) this.showTimeLeft()
    else this.claim()
  }

  private claim() {
    facade.selfDataMessageSender.sendWelcomeAwardGet()
    this.dispose()
    facade.guideShow(FIRST_TUTORIAL_ID)
  }
}
