import type { SceneModule } from '../../scene/SceneModule'
import { seeFirst } from '../../ui/common/seeFirst'
import { sendOnce } from '../../ui/common/sendOnce'
import { QVPanel } from '../../ui/widgets/QVPanel'

const SECOND = 60
/** In seconds: until the player may go to a safe place, and until he is brought there. */
const SAFE_WAIT = 10
const RELIVE_WAIT = 30

const Relive = { safe: 1, inPlace: 2 } as const
const SAFE_TEXT = '安全复活'

/** The player has died: he chooses where to live again. The server's answer closes it. */
export class RelivePanel extends QVPanel {
  override readonly isQuestion = true
  private reliveWait = RELIVE_WAIT
  private safeWait = SAFE_WAIT

  constructor(private readonly controller: { readonly sceneModule: SceneModule }) {
    super('relivePanel.ExportJson', { closesWithMap: true })
    this.setTexts({ btnLabel2: '10 钻原地复活' })
    this.onPress({ btn1: () => this.relive(Relive.safe), btn2: this.buyLife })
    this.enable(false, 'btn1')
    seeFirst(this, 'btn2')
    this.showCounts()
    this.afterFrames(SECOND, this.countSecond)
  }

  private countSecond() {
    this.reliveWait--
    this.safeWait--
    this.showCounts()
    if (this.safeWait === 0) this.enable(true, 'btn1')
    if (this.reliveWait > 0) {
      this.afterFrames(SECOND, this.countSecond)
      return
    }
    console.log('=================时间到自动复活')
    this.relive(Relive.safe)
  }

  private showCounts() {
    const { reliveWait, safeWait } = this
    this.setTexts({ timeLabel: reliveWait, btnLabel1: safeWait > 0 ? `${SAFE_TEXT} ${safeWait}` : SAFE_TEXT })
  }

  /** He may have fallen again before the answer is here, and buys no second life with another press. */
  private buyLife() {
    sendOnce(this, { what: 'life', send: () => this.relive(Relive.inPlace), button: 'btn2' })
  }

  private relive(type: number) {
    this.controller.sceneModule.sceneMessageSender.sendPlayerRelive(type)
  }
}
