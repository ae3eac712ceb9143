import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { CopyFollowPanel } from './CopyFollowPanel'
import { CopyJumpLevelView } from './CopyJumpLevelView'

/** Every fifth level offers a jump by five levels, if the player has been that high before. */
const JUMP_LEVELS = 5
/** `left` is how far the tip is to the left of the window's middle. */
const JUMP_TIP_POSITION = { left: 250, y: 110 }

/** The base of the panels for the two towers, which the player climbs level by level. */
export abstract class TowerFollowPanel extends CopyFollowPanel {
  private levelJumpTip: CopyJumpLevelView | null = null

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
    this.follow(facade.dispatcher, EventNames.copy_finish, this.askToExitFinishedCopy)
    facade.copyMessageSender.sendShouhuUpdate()
  }

  /** Describes a level by its number, from 1. */
  protected abstract formatLevel(level: number): string
  /** Asks whether the player wants to leave, after the climb has ended. */
  protected abstract askToExitFinishedCopy(): void

  protected get missions() {
    return this.run.copyTemplateInfo?.missions ?? []
  }

  /** The number of the current level, from 1. */
  private get level() {
    return this.run.currentWave
  }

  protected updateWave() {
    this.setTexts({ infoLabel3: this.formatLevel(this.level) })
    facade.copyMessageSender.sendMonsterUpdate()
  }

  protected override updateTime() {
    super.updateTime()
    if (this.isLevelJumpOffered()) this.showJumpTip()
    else this.levelJumpTip = this.drop(this.levelJumpTip)
  }

  private isLevelJumpOffered() {
    const { level, missions } = this
    const isJumpLevel = level > 0 && level % JUMP_LEVELS === 0 && level < missions.length
    return isJumpLevel && this.countLevelsEverDone() >= level + JUMP_LEVELS
  }

  private countLevelsEverDone() {
    const progress = gameData.statInfo.statCopyList.get(this.copyId)
    return this.run.copyTemplateInfo?.countDone(progress?.maxMission) ?? 0
  }

  /** Offers to skip the next levels if this one is won in time. */
  private showJumpTip() {
    const { copyTime } = this.missions[this.level - 1]!
    // Rounded to whole seconds. The server rounds in the same way.
    const seconds = Math.ceil(copyTime / this.jumpTimeDivisor - 0.5)
    if (!this.levelJumpTip || this.levelJumpTip.isDisposed) this.levelJumpTip = this.addLevelJumpTip()
    this.levelJumpTip.initData(seconds, this.formatLevel(this.level + JUMP_LEVELS))
  }

  private addLevelJumpTip() {
    const tip = this.own(new CopyJumpLevelView())
    tip.setPosition(gameData.winWidth / 2 - JUMP_TIP_POSITION.left, JUMP_TIP_POSITION.y)
    facade.layerManager.mainMenuLayer.addChild(tip)
    return tip
  }
}
