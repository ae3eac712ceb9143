import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { welcomeGifts } from '../welcomeGifts'

const SECONDS = 15
/** A counted second is a frame short. */
const SECOND = 59
/** Shows a newcomer his first step. */
const GUIDE = 54

/** Greets a new character with a gift. Who leaves without it finds it again. */
export class WelcomePanel extends QVPanel {
  private ticks = 0

  constructor() {
    super('welcomeAwardPanel.ExportJson', { mask: 200 })
    this.showPicture('beautyImg', 'outPic/welcomeBeautyBg.png')
    this.setTexts({ desLabel1: getText('WelcomePanel.text1'), desLabel2: getText('WelcomePanel.text2') })
    showItems(this, 'cell', welcomeGifts[gameData.selfPlayerInfo!.career], { level: true })
    this.onPress({ OKBtn: this.take })
    this.eachFrame(this.tick)
    this.showTime()
  }

  private tick() {
    if (++this.ticks % SECOND !== 0) return
    if (this.ticks < SECONDS * SECOND) this.showTime()
    else this.take()
  }

  private showTime() {
    this.setTexts({ OKBtn: getText('WelcomePanel.text3', SECONDS - Math.floor(this.ticks / SECOND)) })
  }

  private take() {
    facade.selfDataMessageSender.sendWelcomeAwardGet()
    this.dispose()
    facade.guideShow(GUIDE)
  }
}
