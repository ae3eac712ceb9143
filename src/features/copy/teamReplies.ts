import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { quoteName } from '../../ui/common/markup'
import { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import { TeamAnswer, TeamKind, type TeamMemberRecord, teamMessages } from './teamMessages'

const ACTIVITY_NAMES: Readonly<Record<TeamKind, string>> = {
  [TeamKind.guard]: '守护副本',
  [TeamKind.bounty]: '天宫悬赏',
}
const DISSOLVED_TEXT = 'CopyTester.text13'
const FULL_TEXT = 'CopyTester.text14'

/** Tips by the result of an invitation. Other results show nothing. */
const INVITE_RESULT_TEXTS: Readonly<Record<number, string>> = {
  0: 'CopyTester.text7',
  2: 'CopyTester.text9',
  3: 'CopyTester.text8',
  12: 'CopyTester.text11',
  13: 'CopyTester.text12',
  14: 'CopyTester.text10',
  15: DISSOLVED_TEXT,
  16: FULL_TEXT,
}
const ANSWER_RESULT_TEXTS: Readonly<Record<number, string>> = {
  9: 'CopyTester.text18',
  15: DISSOLVED_TEXT,
  19: FULL_TEXT,
}
const JOINED = 0

const LEADER_SLOT = 1
const TEAM_SIZE = 3
/** Seconds until an invitation is refused automatically. */
const INVITATION_TIMEOUT = 10

/** Registers the handlers for the messages of both kinds of team. */
export function addTeamReplyHandlers() {
  for (const kind of Object.values(TeamKind)) {
    const { messageManager: transport, dispatcher } = facade
    const messages = teamMessages[kind]
    transport.hear(messages.inviteResult, ({ result }) => showTip(INVITE_RESULT_TEXTS[result]))
    transport.hear(messages.notice, ({ userId, nick }) => askToJoin(kind, userId, nick))
    transport.hear(messages.answerResult, ({ result }) => {
      if (result === JOINED) dispatcher.tell(EventNames.common_showTeamPanel, [kind, false, 0])
      else showTip(ANSWER_RESULT_TEXTS[result])
    })
    transport.hear(messages.hasQuit, ({ slot }) => {
      if (slot === LEADER_SLOT) {
        dispatcher.tell(EventNames.common_hideTeamPanel)
        showTip(DISSOLVED_TEXT)
      } else dispatcher.tell(EventNames.team_quit, slot - 1)
    })
    transport.hear(messages.kick, ({ slot }) => dispatcher.tell(EventNames.team_quit, slot - 1))
    transport.hear(messages.members, ({ members }) => {
      const team = Array.from({ length: TEAM_SIZE }, (_, i) => {
        const member = members.find(({ slot }) => slot === i + 1)
        return member ? toFigureInfo(member) : null
      })
      dispatcher.tell(EventNames.team_update, team)
    })
  }
}

/** Shows one invitation at a time, and ignores others meanwhile. */
function askToJoin(kind: TeamKind, userId: number, nick: string) {
  if (gameData.isYaoqing) return
  gameData.isYaoqing = true
  const answer = (value: number) => () => {
    gameData.isYaoqing = false
    // Closing the team panel leaves the old team. After the answer it would leave the new one.
    if (value === TeamAnswer.accept) facade.dispatcher.tell(EventNames.common_hideTeamPanel)
    facade.copyMessageSender.sendTeamBack(kind, userId, value)
  }
  const question = getText('CopyTester.text15', quoteName(nick), ACTIVITY_NAMES[kind])
  gameData
    .getAlert()
    .show(
      AlertKind.okOrCancel,
      question,
      null,
      -INVITATION_TIMEOUT,
      facade,
      answer(TeamAnswer.accept),
      answer(TeamAnswer.refuse),
    )
}

function toFigureInfo({ userId, career, combat, nick, styles }: TeamMemberRecord) {
  const player = new FigurePlayerInfo()
  Object.assign(player, { userId, combat, nick })
  player.setCareer(career)
  facade.playerDataReader.fillStyle(player, styles)
  return player
}

function showTip(key: string | undefined) {
  if (key) facade.tipsManager.quickTip.show(getText(key))
}
