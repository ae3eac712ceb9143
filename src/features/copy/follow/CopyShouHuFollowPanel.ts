import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { TeamCopyInfo } from '../TeamCopyInfo'
import { COPY_CLEARED_QUESTION, CopyFollowPanel } from './CopyFollowPanel'

/** The layout name of the board with the fairy's name, level and health. */
const FAIRY_BOARD = 'Panel_974260'
const FAIRY_LEVEL = 99
/** `right` is the distance from the right edge of the window. */
const FAIRY_BOARD_POSITION = { right: 10, y: 310 }
/** The numbers of the widgets for the members of the team. */
const TEAM_SLOTS = [1, 2, 3]
/** Shown during the last wave, in place of the time until the next one. */
const NO_TIME = '----'

/** Shown in the guard copy: the wave, the fairy's health, and the team that protects her. */
export class CopyShouHuFollowPanel extends CopyFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super('copyShowHuFollowPanel.ExportJson', copyId, { time: 'infoLabel2', rank: 3 })
    this.setTexts({
      [`${FAIRY_BOARD}/nameLabel`]: getText('SettlementPanel.text11'),
      [`${FAIRY_BOARD}/levelLabel`]: FAIRY_LEVEL,
    })
    const board = this.find(FAIRY_BOARD)
    const x = gameData.winWidth - FAIRY_BOARD_POSITION.right - board.width
    board.setPosition(x, FAIRY_BOARD_POSITION.y)
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(this.run, EventNames.copy_teamUpdate, this.updateTeam)
    this.follow(this.run, EventNames.copy_npcHpUpdate, this.updateHp)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.askToExitFinishedCopy)
    this.updateTeam()
    this.updateHp()
    facade.copyMessageSender.sendShouhuUpdate()
  }

  /** The countdown shows the time until the next wave. */
  protected override updateTime() {
    if (!this.isLastWave) super.updateTime()
  }

  private get isLastWave() {
    return this.run.currentWave === this.run.totalWave
  }

  private updateWave() {
    const { currentWave, totalWave } = this.run
    this.setTexts({ infoLabel1: getText('CopyPanel.text14', `${currentWave}/${totalWave}`) })
    if (!this.isLastWave) return
    this.stopCountDown()
    this.setTexts({ infoLabel2: NO_TIME })
  }

  private updateTeam() {
    const team = this.run instanceof TeamCopyInfo ? this.run.teamList : []
    for (const slot of TEAM_SLOTS) {
      const member = team[slot - 1]
      this.reveal(member !== undefined, `headIcon${slot}`)
      this.setTexts({ [`levelLabel${slot}`]: member?.level, [`nameLabel${slot}`]: member?.nick })
      if (member) {
        this.find(`headIcon${slot}`, QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${member.career}.png`)
      }
    }
  }

  private updateHp() {
    const hp = this.run instanceof TeamCopyInfo ? this.run.npcHp : 0
    this.find(`${FAIRY_BOARD}/hpBar`, QVProgressBar).setPercent(hp)
  }

  private askToExitFinishedCopy() {
    this.askToExit(COPY_CLEARED_QUESTION)
  }
}
