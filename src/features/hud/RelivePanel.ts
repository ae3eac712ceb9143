import { TimeFormat } from '../../core/CountDownUtils'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../../scene/SceneModule'
import { disableBriefly } from '../../ui/common/disableBriefly'
import { sendOnce } from '../../ui/common/sendOnce'
import { QVPanel } from '../../ui/widgets/QVPanel'

/** Seconds until the player can revive at a safe place. */
const SAFE_REVIVE_DELAY = 10
/** Seconds until the player is revived at a safe place automatically. */
const AUTO_REVIVE_DELAY = 30

/** The two ways to revive, with their numbers in the request. */
const ReviveType = { safe: 1, inPlace: 2 } as const
const SAFE_REVIVE_TEXT = '安全复活'

/** Asks a dead player where to revive. The panel is closed when the server has revived him. */
export class RelivePanel extends QVPanel {
  override readonly isQuestion = true

  constructor(private readonly controller: { readonly sceneModule: SceneModule }) {
    super('relivePanel.ExportJson')
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.closeOnMapChange)
    this.setTexts({ btnLabel2: '10 钻原地复活' })
    this.onPress({ btn1: () => this.sendRevive(ReviveType.safe), btn2: this.buyRevive })
    this.enable(false, 'btn1')
    disableBriefly(this, 'btn2')
    this.countDown(null, SAFE_REVIVE_DELAY, {
      onSecond: this.showSafeReviveDelay,
      onEnd: () => this.enable(true, 'btn1'),
    })
    this.countDown('timeLabel', AUTO_REVIVE_DELAY, {
      format: TimeFormat.seconds,
      onEnd: this.reviveAutomatically,
    })
  }

  /** When the tutorial closes all panels, this panel stays open, because the player could not revive without it. */
  private closeOnMapChange() {
    const isChangingMap = !this.controller.sceneModule.mapEntry.isReady
    if (isChangingMap) this.dispose()
  }

  private showSafeReviveDelay(secondsLeft: number) {
    this.setTexts({ btnLabel1: secondsLeft > 0 ? `${SAFE_REVIVE_TEXT} ${secondsLeft}` : SAFE_REVIVE_TEXT })
  }

  private reviveAutomatically() {
    console.log('=================时间到自动复活')
    this.sendRevive(ReviveType.safe)
  }

  /** Sends the request only once until the server answers, so that repeated presses do not pay twice. */
  private buyRevive() {
    sendOnce(this, { requestId: 'life', send: () => this.sendRevive(ReviveType.inPlace), button: 'btn2' })
  }

  private sendRevive(type: number) {
    this.controller.sceneModule.sceneMessageSender.sendPlayerRelive(type)
  }
}
