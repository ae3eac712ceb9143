import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { quoteName } from '../../ui/common/markup'
import { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import { TeamAnswer, TeamKind, type TeamMemberRecord, teamMessages } from './teamMessages'

const NAMES: Readonly<Record<TeamKind, string>> = {
  [TeamKind.guard]: '守护副本',
  [TeamKind.bounty]: '天宫悬赏',
}
const DISSOLVED = 'CopyTester.text13'
const FULL = 'CopyTester.text14'

/** What became of an invitation; other results say nothing. */
const INVITE_RESULTS: Readonly<Record<number, string>> = {
  0: 'CopyTester.text7',
  2: 'CopyTester.text9',
  3: 'CopyTester.text8',
  12: 'CopyTester.text11',
  13: 'CopyTester.text12',
  14: 'CopyTester.text10',
  15: DISSOLVED,
  16: FULL,
}
const ANSWER_RESULTS: Readonly<Record<number, string>> = { 9: 'CopyTester.text18', 15: DISSOLVED, 19: FULL }
const JOINED = 0

const LEADER_SLOT = 1
const SLOTS = 3
/** In seconds; who says nothing refuses. */
const PATIENCE = 10

/** Hears what the server tells of both kinds of team. */
export function addTeamReplies() {
  for (const kind of Object.values(TeamKind)) {
    const { messageManager: transport, dispatcher } = facade
    const messages = teamMessages[kind]
    transport.hear(messages.inviteResult, ({ result }) => showTip(INVITE_RESULTS[result]))
    transport.hear(messages.notice, ({ userId, nick }) => askToJoin(kind, userId, nick))
    transport.hear(messages.answerResult, ({ result }) => {
      if (result === JOINED) dispatcher.tell(EventNames.common_showTeamPanel, [kind, false, 0])
      else showTip(ANSWER_RESULTS[result])
    })
    transport.hear(messages.hasQuit, ({ slot }) => {
      if (slot === LEADER_SLOT) {
        dispatcher.tell(EventNames.common_hideTeamPanel)
        showTip(DISSOLVED)
      } else dispatcher.tell(EventNames.team_quit, slot - 1)
    })
    transport.hear(messages.kick, ({ slot }) => dispatcher.tell(EventNames.team_quit, slot - 1))
    transport.hear(messages.members, ({ members }) => {
      const team = Array.from({ length: SLOTS }, (_, i) => {
        const member = members.find(({ slot }) => slot === i + 1)
        return member ? makeFigure(member) : null
      })
      dispatcher.tell(EventNames.team_update, team)
    })
  }
}

/** One invitation at a time: while it waits, others are not heard. */
function askToJoin(kind: TeamKind, userId: number, nick: string) {
  if (gameData.isYaoqing) return
  gameData.isYaoqing = true
  const answer = (value: number) => () => {
    gameData.isYaoqing = false
    // It leaves his own team as it closes; later it would take him out of the new one.
    if (value === TeamAnswer.accept) facade.dispatcher.tell(EventNames.common_hideTeamPanel)
    facade.copyMessageSender.sendTeamBack(kind, userId, value)
  }
  const question = getText('CopyTester.text15', quoteName(nick), NAMES[kind])
  gameData
    .getAlert()
    .show(
      AlertKind.okOrCancel,
      question,
      null,
      -PATIENCE,
      facade,
      answer(TeamAnswer.accept),
      answer(TeamAnswer.refuse),
    )
}

function makeFigure({ userId, career, combat, nick, styles }: TeamMemberRecord) {
  const player = new FigurePlayerInfo()
  Object.assign(player, { userId, combat, nick })
  player.setCareer(career)
  facade.playerDataReader.fillStyle(player, styles)
  return player
}

function showTip(key: string | undefined) {
  if (key) facade.tipsManager.quickTip.show(getText(key))
}
