import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ask } from '../../ui/common/ask'
import { quoteName } from '../../ui/common/markup'
import { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import { NO_BOUNTY, TeamAnswer, TeamKind, type TeamMemberRecord, teamMessages } from './teamMessages'

const ACTIVITY_NAMES: Readonly<Record<TeamKind, string>> = {
  [TeamKind.guard]: '守护副本',
  [TeamKind.bounty]: '天宫悬赏',
}
const TEAM_DISSOLVED_TEXT = 'CopyTester.text13'
const TEAM_FULL_TEXT = 'CopyTester.text14'

/** Tips by the result of an invitation. Other results show nothing. */
const INVITE_RESULT_TEXTS: Readonly<Record<number, string>> = {
  0: 'CopyTester.text7',
  2: 'CopyTester.text9',
  3: 'CopyTester.text8',
  12: 'CopyTester.text11',
  13: 'CopyTester.text12',
  14: 'CopyTester.text10',
  15: TEAM_DISSOLVED_TEXT,
  16: TEAM_FULL_TEXT,
}
/** Tips by the result of the player's answer to an invitation. */
const ANSWER_RESULT_TEXTS: Readonly<Record<number, string>> = {
  9: 'CopyTester.text18',
  15: TEAM_DISSOLVED_TEXT,
  19: TEAM_FULL_TEXT,
}
/** The result of an answer that makes the player a member of the team. */
const JOINED_TEAM = 0

const LEADER_SLOT = 1
const TEAM_SLOTS = [1, 2, 3]
/** Seconds until an invitation is refused automatically. */
const INVITATION_TIMEOUT = 10

/** Registers the handlers for the messages about teams: those for the guard copy and those for bounties. */
export function addTeamReplyHandlers() {
  for (const kind of Object.values(TeamKind)) addHandlers(kind)
}

function addHandlers(kind: TeamKind) {
  const { messageManager, dispatcher } = facade
  const { inviteResult, notice, answerResult, hasQuit, kick, members } = teamMessages[kind]
  messageManager.hear(inviteResult, ({ result }) => showTip(INVITE_RESULT_TEXTS[result]))
  messageManager.hear(notice, ({ userId, nick }) => askToJoinTeam(kind, userId, nick))
  messageManager.hear(answerResult, ({ result }) => {
    if (result === JOINED_TEAM) showTeamPanelAsMember(kind)
    else showTip(ANSWER_RESULT_TEXTS[result])
  })
  messageManager.hear(hasQuit, ({ slot }) => {
    if (slot === LEADER_SLOT) dissolveTeam()
    else dispatcher.tell(EventNames.team_quit, slot - 1)
  })
  messageManager.hear(kick, ({ slot }) => dispatcher.tell(EventNames.team_quit, slot - 1))
  messageManager.hear(members, message =>
    dispatcher.tell(EventNames.team_update, listBySlot(message.members)),
  )
}

/** Shows one invitation at a time, and ignores others meanwhile. */
function askToJoinTeam(kind: TeamKind, userId: number, nick: string) {
  if (gameData.isYaoqing) return
  gameData.isYaoqing = true
  const answer = (decision: number) => {
    gameData.isYaoqing = false
    facade.copyMessageSender.sendTeamBack(kind, userId, decision)
  }
  ask(null, {
    text: getText('CopyTester.text15', quoteName(nick), ACTIVITY_NAMES[kind]),
    // With a negative time, the question answers itself with no instead of yes.
    seconds: -INVITATION_TIMEOUT,
    isUnexpected: true,
    yes: () => {
      // Closing the team panel makes the player leave his team, so it must close before he joins the new one.
      facade.dispatcher.tell(EventNames.common_hideTeamPanel)
      answer(TeamAnswer.accept)
    },
    no: () => answer(TeamAnswer.refuse),
  })
}

function showTeamPanelAsMember(kind: TeamKind) {
  const isLeader = false
  facade.dispatcher.tell(EventNames.common_showTeamPanel, [kind, isLeader, NO_BOUNTY])
}

/** Called when the leader has left. */
function dissolveTeam() {
  facade.dispatcher.tell(EventNames.common_hideTeamPanel)
  showTip(TEAM_DISSOLVED_TEXT)
}

/** The members in the order of their slots, with null for each free slot. */
function listBySlot(members: readonly TeamMemberRecord[]) {
  return TEAM_SLOTS.map(slot => {
    const member = members.find(each => each.slot === slot)
    return member ? toFigureInfo(member) : null
  })
}

function toFigureInfo({ userId, career, combat, nick, styles }: TeamMemberRecord) {
  const player = new FigurePlayerInfo()
  Object.assign(player, { userId, combat, nick })
  player.setCareer(career)
  facade.playerDataReader.fillStyle(player, styles)
  return player
}

function showTip(textKey: string | undefined) {
  if (textKey) facade.tipsManager.quickTip.show(getText(textKey))
}
