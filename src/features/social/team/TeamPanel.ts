import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { quoteName } from '../../../ui/common/markup'
import { showFigure } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { TeamKind } from '../../copy/teamMessages'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { FigurePlayerInfo } from '../../player/FigurePlayerInfo'

/** Places in the team, the leader first. */
const SLOTS = [0, 1, 2] as const
const LEADER = 0
const FIRST_BOSS = 1
const WITH_TEAM = 1
/** Position and scale of a member's figure in its background picture. */
const FIGURE = { x: 280, y: 130, scale: 2 }

type Members = readonly (FigurePlayerInfo | null)[]

/** The team panel, in which up to three players gather to enter a copy together. Closing it leaves the team. */
export class TeamPanel extends QVPanel {
  private members: Members = SLOTS.map(() => null)

  constructor(
    private readonly controller: ScenePanelController,
    private readonly kind: TeamKind,
    private readonly isLeader: boolean,
    private readonly boss: number,
  ) {
    super('copyTeamView.ExportJson', { closesWithMap: true })
    for (const slot of SLOTS) this.showPicture(`bg${slot + 1}`, 'outPic/role_fasionBg.png')
    this.onPress({
      sureBtn: this.enter,
      cancelBtn: this.askToClose,
      bg2: () => this.pressSlot(1),
      bg3: () => this.pressSlot(2),
    })
    this.follow(facade.dispatcher, EventNames.team_update, this.setMembers)
    this.follow(facade.dispatcher, EventNames.team_quit, this.removeMember)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_combatUpdate, this.showOwnFight)
    for (const slot of SLOTS) this.showSlot(slot, null)
    if (isLeader) this.setMembers([makeOwnFigure(), null, null])
  }

  /** The leader creates a team on the server, a member requests the team that he has joined. */
  updateInfo() {
    const { copyMessageSender } = facade
    if (this.isLeader) copyMessageSender.sendTeamCreat(this.kind, this.boss || FIRST_BOSS)
    else copyMessageSender.sendTeamInfo(this.kind)
    this.enable(this.isLeader, 'sureBtn')
  }

  override dispose() {
    this.controller.hideYaoqingPanel()
    facade.copyMessageSender.sendTeamQuit(this.kind)
    super.dispose()
  }

  /** Only redraws slots whose member has changed. */
  private setMembers(members: Members) {
    for (const slot of SLOTS) {
      const member = members[slot] ?? null
      if (member?.userId !== this.members[slot]?.userId) this.showSlot(slot, member)
    }
    this.members = members
  }

  private removeMember(slot: number) {
    if (this.members[slot]?.userId === gameData.selfPlayerInfo?.userId) return this.dispose()
    this.setMembers(this.members.map((member, i) => (i === slot ? null : member)))
  }

  private showSlot(slot: number, member: FigurePlayerInfo | null) {
    const place = slot + 1
    showFigure(this, `bg${place}`, member, FIGURE)
    this.setTexts({
      [`fightLabel${place}`]: member && `战:${member.combat}`,
      [`nameLabel${place}`]: member?.nick,
    })
    if (slot !== LEADER) this.reveal(!member, `inviteLabel${place}`)
  }

  private showOwnFight() {
    const { userId, combat } = gameData.selfPlayerInfo!
    const slot = this.members.findIndex(member => member?.userId === userId)
    if (slot >= 0) this.setTexts({ [`fightLabel${slot + 1}`]: `战:${combat}` })
  }

  private pressSlot(slot: number) {
    if (!this.isLeader) return
    const member = this.members[slot]
    if (!member) return this.controller.showYaoqingPanel(this.kind)
    const { userId, nick } = member
    const kick = () => {
      // Another player may have taken the slot in the meantime.
      if (this.members[slot]?.userId === userId) facade.copyMessageSender.sendTeamKickout(this.kind, slot)
    }
    ask(this, { text: getText('CopyTester.text17', quoteName(nick)), yes: kick })
  }

  private enter() {
    const enter = () => {
      if (this.kind === TeamKind.guard) facade.copyMessageSender.sendTeamEnterCopy(this.kind)
      else facade.copyMessageSender.sendTeamEnterCopy(this.kind, this.boss || FIRST_BOSS, WITH_TEAM)
    }
    enterOnce(this, enter, 'sureBtn')
  }

  private askToClose() {
    const [, second, third] = this.members
    if (second || third) ask(this, { text: getText('CopyTester.text16'), yes: () => this.dispose() })
    else this.dispose()
  }
}

/** The player's own figure, always without his mount. */
function makeOwnFigure() {
  const { userId, career, combat, nick, characterInfo } = gameData.selfPlayerInfo!
  const figure = new FigurePlayerInfo()
  Object.assign(figure, { userId, combat, nick })
  figure.setCareer(career)
  const styles = { ...characterInfo.getStyleList(), [CommonStaticType.style_isHorse]: false }
  facade.playerDataReader.fillStyle(figure, styles)
  return figure
}
