import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../../scene/SceneModule'
import { onClick } from '../../ui/common/onClick'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVLabel } from '../../ui/widgets/QVLabel'
import { QVPanel } from '../../ui/widgets/QVPanel'

const FRAMES_PER_COUNT = 60
/** In seconds: until the player may go to a safe place, and until he is brought there. */
const SAFE_WAIT = 10
const RELIVE_WAIT = 30

const Relive = { safe: 1, inPlace: 2 } as const
const SAFE_TEXT = '安全复活'

/** The player has died: he chooses where to live again. The server's answer closes it. */
export class RelivePanel extends QVPanel {
  private readonly timeLabel = this.find('timeLabel', QVLabel)
  private readonly safeBtn = this.find('btn1', QVImageView)
  private readonly safeLabel = this.find('btnLabel1', QVLabel)
  private tickCount = 0
  private reliveWait = RELIVE_WAIT
  private safeWait = SAFE_WAIT

  constructor(private readonly controller: { readonly sceneModule: SceneModule }) {
    super('relivePanel.ExportJson')
    this.find('btnLabel2', QVLabel).text = '10 钻原地复活'
    onClick(this.safeBtn, () => this.relive(Relive.safe), this)
    onClick(this.find('btn2', QVImageView), () => this.relive(Relive.inPlace), this)
    this.showCounts()
    facade.stringUtils.setQVBtnEnabled(this.safeBtn, false, 0)
    facade.dispatcher.addEventListener(EventNames.common_closeOtherPanel, this.dispose, this)
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    if (++this.tickCount < FRAMES_PER_COUNT) return
    this.tickCount = 0
    this.reliveWait--
    this.safeWait--
    this.showCounts()
    if (this.safeWait === 0) facade.stringUtils.setQVBtnEnabled(this.safeBtn, true, 1)
    if (this.reliveWait > 0) return
    facade.ticker.removeTick(this.tick, this)
    console.log('=================时间到自动复活')
    this.relive(Relive.safe)
  }

  override dispose() {
    facade.dispatcher.removeEventListener(EventNames.common_closeOtherPanel, this.dispose, this)
    facade.ticker.removeTick(this.tick, this)
    super.dispose()
  }

  private showCounts() {
    this.timeLabel.text = String(this.reliveWait)
    this.safeLabel.text = this.safeWait > 0 ? `${SAFE_TEXT} ${this.safeWait}` : SAFE_TEXT
  }

  /** An answer may get lost, so the buttons go on asking. */
  private relive(type: number) {
    this.controller.sceneModule.sceneMessageSender.sendPlayerRelive(type)
  }
}
