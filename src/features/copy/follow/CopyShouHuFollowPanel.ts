import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { TeamCopyInfo } from '../TeamCopyInfo'
import { CopyFollowPanel } from './CopyFollowPanel'

const FAIRY_BOARD = 'Panel_974260'
const FAIRY_LEVEL = 99
const FAIRY_BOARD_OFFSET = { right: 10, y: 310 }
const NO_TIME = '----'

/** Shown in the guard copy: the wave, the fairy's health, and the team that protects her. */
export class CopyShouHuFollowPanel extends CopyFollowPanel {
  constructor(_controller: unknown, copyId: number) {
    super('copyShowHuFollowPanel.ExportJson', copyId, { time: 'infoLabel2', rank: 3 })
    this.setTexts({
      [`${FAIRY_BOARD}/nameLabel`]: getText('SettlementPanel.text11'),
      [`${FAIRY_BOARD}/levelLabel`]: FAIRY_LEVEL,
    })
    const fairy = this.find(FAIRY_BOARD)
    fairy.setPosition(gameData.winWidth - FAIRY_BOARD_OFFSET.right - fairy.width, FAIRY_BOARD_OFFSET.y)
    this.follow(this.run, EventNames.copy_waveUpdate, this.updateWave)
    this.follow(this.run, EventNames.copy_teamUpdate, this.updateTeam)
    this.follow(this.run, EventNames.copy_npcHpUpdate, this.updateHp)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.askAfterFinish)
    this.updateTeam()
    this.updateHp()
    facade.copyMessageSender.sendShouhuUpdate()
  }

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
    // No further wave to count down to.
    this.stopCountDown()
    this.setTexts({ infoLabel2: NO_TIME })
  }

  private updateTeam() {
    const team = this.run instanceof TeamCopyInfo ? this.run.teamList : []
    for (const [i, slot] of [1, 2, 3].entries()) {
      const member = team[i]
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

  private askAfterFinish() {
    this.askToExit(getText('SettlementPanel.text12'))
  }
}
