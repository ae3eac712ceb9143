import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { CopyFollowPanel } from './CopyFollowPanel'
import { CopyJumpLevelView } from './CopyJumpLevelView'

/** Every fifth level offers a jump by five levels, if the player has been that high before. */
const JUMP_LEVELS = 5
const JUMP_TIP_OFFSET = { left: 250, y: 110 }

/** The base of the panels for the two towers, which the player climbs level by level. */
export abstract class TowerFollowPanel extends CopyFollowPanel {
  private jumpTip: CopyJumpLevelView | null = null

  /** To win the jump, the player must clear the level within its time limit divided by `jumpTimeDivisor`. */
  constructor(
    copyId: number,
    private readonly jumpTimeDivisor: number,
  ) {
    super('copyLevelFollowPanel.ExportJson', copyId, {
      time: 'infoLabel1',
      monsters: 'infoLabel2',
      rank: 4,
    })
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.askAfterFinish)
    facade.copyMessageSender.sendShouhuUpdate()
  }

  protected abstract formatLevel(level: number): string
  protected abstract askAfterFinish(): void

  protected get missions() {
    return this.run.copyTemplateInfo?.missions ?? []
  }

  protected updateWave() {
    this.setTexts({ infoLabel3: this.formatLevel(this.run.currentWave) })
    facade.copyMessageSender.sendMonsterUpdate()
  }

  protected override updateTime() {
    super.updateTime()
    const { currentWave: level } = this.run
    const top = this.missions.length
    const isOffered =
      level > 0 &&
      level < top &&
      level % JUMP_LEVELS === 0 &&
      this.countLevelsEverDone() >= level + JUMP_LEVELS
    if (!isOffered) {
      this.jumpTip = this.drop(this.jumpTip)
      return
    }
    const { copyTime } = this.missions[level - 1]!
    this.showJumpTip(Math.ceil(copyTime / this.jumpTimeDivisor - 0.5), this.formatLevel(level + JUMP_LEVELS))
  }

  private countLevelsEverDone() {
    return (
      this.run.copyTemplateInfo?.countDone(gameData.statInfo.statCopyList.get(this.copyId)?.maxMission) ?? 0
    )
  }

  private showJumpTip(seconds: number, level: string) {
    if (!this.jumpTip || this.jumpTip.isDisposed) {
      this.jumpTip = this.own(new CopyJumpLevelView())
      this.jumpTip.setPosition(gameData.winWidth / 2 - JUMP_TIP_OFFSET.left, JUMP_TIP_OFFSET.y)
      facade.layerManager.mainMenuLayer.addChild(this.jumpTip)
    }
    this.jumpTip.initData(seconds, level)
  }
}
