import { TimeForm } from '../../core/CountDownUtils'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { SceneModule } from '../../scene/SceneModule'
import { seeFirst } from '../../ui/common/seeFirst'
import { sendOnce } from '../../ui/common/sendOnce'
import { QVPanel } from '../../ui/widgets/QVPanel'

/** In seconds: until the player may go to a safe place, and until he is brought there. */
const SAFE_WAIT = 10
const RELIVE_WAIT = 30

const Relive = { safe: 1, inPlace: 2 } as const
const SAFE_TEXT = '安全复活'

/** The player has died: he chooses where to live again. The server's answer closes it. */
export class RelivePanel extends QVPanel {
  override readonly isQuestion = true

  constructor(private readonly controller: { readonly sceneModule: SceneModule }) {
    super('relivePanel.ExportJson')
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.closeWithMap)
    this.setTexts({ btnLabel2: '10 钻原地复活' })
    this.onPress({ btn1: () => this.relive(Relive.safe), btn2: this.buyLife })
    this.enable(false, 'btn1')
    seeFirst(this, 'btn2')
    this.countDown(null, SAFE_WAIT, { onSecond: this.showSafeWait, onEnd: this.openWayHome })
    this.countDown('timeLabel', RELIVE_WAIT, { form: TimeForm.seconds, onEnd: this.goHome })
  }

  /** The guide closes all windows, too: without this one he would lie there for good. */
  private closeWithMap() {
    if (!this.controller.sceneModule.mapEntry.isReady) this.dispose()
  }

  private showSafeWait(secondsLeft: number) {
    this.setTexts({ btnLabel1: secondsLeft > 0 ? `${SAFE_TEXT} ${secondsLeft}` : SAFE_TEXT })
  }

  private openWayHome() {
    this.enable(true, 'btn1')
    // Who has tapped on it while it counted down means it.
    engine.touches.endSeries()
  }

  private goHome() {
    console.log('=================时间到自动复活')
    this.relive(Relive.safe)
  }

  /** He may have fallen again before the answer is here, and buys no second life with another press. */
  private buyLife() {
    sendOnce(this, { what: 'life', send: () => this.relive(Relive.inPlace), button: 'btn2' })
  }

  private relive(type: number) {
    this.controller.sceneModule.sceneMessageSender.sendPlayerRelive(type)
  }
}
