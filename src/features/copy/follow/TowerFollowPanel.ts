import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { CopyFollowPanel } from './CopyFollowPanel'
import { CopyJumpLevelView } from './CopyJumpLevelView'

/** Every fifth level leads farther for who was higher up before. */
const STEP = 5
const TIP = { left: 250, y: 110 }

/** A climb, level after level. */
export abstract class TowerFollowPanel extends CopyFollowPanel {
  private tip: CopyJumpLevelView | null = null

  /** The leap is offered during one part of so many of the level's time. */
  constructor(
    copyId: number,
    private readonly parts: number,
  ) {
    super('copyLevelFollowPanel.ExportJson', copyId, {
      time: 'infoLabel1',
      monsters: 'infoLabel2',
      rank: 4,
    })
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.finish)
    facade.copyMessageSender.sendShouhuUpdate()
  }

  protected abstract writeLevel(level: number): string
  protected abstract finish(): void

  protected get missions() {
    return this.run.copyTemplateInfo?.missions ?? []
  }

  protected updateWave() {
    this.setTexts({ infoLabel3: this.writeLevel(this.run.currentWave) })
    facade.copyMessageSender.sendMonsterUpdate()
  }

  protected override updateTime() {
    super.updateTime()
    const { currentWave: level } = this.run
    const top = this.missions.length
    const isOffered = level > 0 && level < top && level % STEP === 0 && this.findBest() >= level + STEP
    if (!isOffered) {
      this.tip = this.drop(this.tip)
      return
    }
    const { copyTime } = this.missions[level - 1]!
    this.showJumpTip(Math.ceil(copyTime / this.parts - 0.5), this.writeLevel(level + STEP))
  }

  /** The levels that he has ever done. */
  private findBest() {
    return (
      this.run.copyTemplateInfo?.countDone(gameData.statInfo.statCopyList.get(this.copyId)?.maxMission) ?? 0
    )
  }

  private showJumpTip(seconds: number, level: string) {
    if (!this.tip || this.tip.isDisposed) {
      this.tip = this.own(new CopyJumpLevelView())
      this.tip.setPosition(gameData.winWidth / 2 - TIP.left, TIP.y)
      facade.layerManager.mainMenuLayer.addChild(this.tip)
    }
    this.tip.initData(seconds, level)
  }
}
