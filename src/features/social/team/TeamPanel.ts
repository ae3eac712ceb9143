import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { quoteName } from '../../../ui/common/markup'
import { showFigure } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { TeamKind } from '../../copy/teamMessages'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { FigurePlayerInfo } from '../../player/FigurePlayerInfo'

/** The members by slot. Empty slots are null. */
type Members = readonly (FigurePlayerInfo | null)[]

const SLOTS = [0, 1, 2] as const
const LEADER_SLOT = 0
const FIRST_BOUNTY_POSITION = 1
/** Tells the server that a team enters, not a player alone. */
const AS_TEAM = 1
/** Position and scale of a member's figure in its background picture. */
const FIGURE = { x: 280, y: 130, scale: 2 }

/** The panel in which up to three players meet before they enter a copy together. Closing it leaves the team. */
export class TeamPanel extends QVPanel {
  private members: Members = SLOTS.map(() => null)
  /** The position of the bounty for which the team fights, from 1 on. Guard teams do not need it. */
  private readonly bounty: number

  constructor(
    private readonly controller: ScenePanelController,
    private readonly kind: TeamKind,
    private readonly isLeader: boolean,
    bounty: number,
  ) {
    super('copyTeamView.ExportJson', { closesWithMap: true })
    this.bounty = bounty || FIRST_BOUNTY_POSITION
    for (const slot of SLOTS) this.showPicture(`bg${slot + 1}`, 'outPic/role_fasionBg.png')
    this.onPress({
      sureBtn: this.enterCopy,
      cancelBtn: this.askToClose,
      bg2: () => this.pressSlot(1),
      bg3: () => this.pressSlot(2),
    })
    this.follow(facade.dispatcher, EventNames.team_update, this.setMembers)
    this.follow(facade.dispatcher, EventNames.team_quit, this.removeMember)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_combatUpdate, this.showOwnCombatPower)
    for (const slot of SLOTS) this.showSlot(slot, null)
    if (isLeader) this.setMembers([makeOwnFigure(), null, null])
  }

  /** If the player is the leader, creates the team on the server. Otherwise requests the members of the team. */
  updateInfo() {
    const { copyMessageSender } = facade
    if (this.isLeader) copyMessageSender.sendTeamCreat(this.kind, this.bounty)
    else copyMessageSender.sendTeamInfo(this.kind)
    this.enable(this.isLeader, 'sureBtn')
  }

  override dispose() {
    this.controller.hideYaoqingPanel()
    facade.copyMessageSender.sendTeamQuit(this.kind)
    super.dispose()
  }

  private setMembers(members: Members) {
    for (const slot of SLOTS) {
      const member = members[slot] ?? null
      const isOtherMember = member?.userId !== this.members[slot]?.userId
      if (isOtherMember) this.showSlot(slot, member)
    }
    this.members = members
  }

  private removeMember(slot: number) {
    const isSelf = this.members[slot]?.userId === gameData.selfPlayerInfo?.userId
    if (isSelf) this.dispose()
    else this.setMembers(this.members.map((member, i) => (i === slot ? null : member)))
  }

  private showSlot(slot: number, member: FigurePlayerInfo | null) {
    const number = slot + 1
    showFigure(this, `bg${number}`, member, FIGURE)
    this.setTexts({
      [`fightLabel${number}`]: member && `战:${member.combat}`,
      [`nameLabel${number}`]: member?.nick,
    })
    if (slot !== LEADER_SLOT) this.reveal(!member, `inviteLabel${number}`)
  }

  private showOwnCombatPower() {
    const { userId, combat } = gameData.selfPlayerInfo!
    const slot = this.members.findIndex(member => member?.userId === userId)
    if (slot >= 0) this.setTexts({ [`fightLabel${slot + 1}`]: `战:${combat}` })
  }

  /** The leader invites a player to an empty slot, or removes the member from a taken one. */
  private pressSlot(slot: number) {
    if (!this.isLeader) return
    const member = this.members[slot]
    if (member) this.askToKick(member, slot)
    else this.controller.showYaoqingPanel(this.kind)
  }

  private askToKick({ userId, nick }: FigurePlayerInfo, slot: number) {
    ask(this, {
      text: getText('CopyTester.text17', quoteName(nick)),
      yes: () => {
        // Another player may have taken the slot in the meantime.
        const isStillThere = this.members[slot]?.userId === userId
        if (isStillThere) facade.copyMessageSender.sendTeamKickout(this.kind, slot)
      },
    })
  }

  private enterCopy() {
    const { kind, bounty } = this
    enterOnce(this, () => facade.copyMessageSender.sendTeamEnterCopy(kind, bounty, AS_TEAM), 'sureBtn')
  }

  private askToClose() {
    const [_leader, ...otherMembers] = this.members
    if (otherMembers.some(Boolean))
      ask(this, { text: getText('CopyTester.text16'), yes: () => this.dispose() })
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
