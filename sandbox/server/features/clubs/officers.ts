import { AnswerMode, Decision, JoinTip } from '../../../../src/features/club/clubMessages'
import { ClubAdmission, ClubJob } from '../../../../src/features/club/clubRecords'
import { noticeRules } from '../../../../src/features/club/clubRules'
import { type Club, clubOf } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import { answerApplicant, answerAutomatically, replaceBot } from './applying'
import { appoint, expel, findClubLedBy } from './membership'
import { sendClubToPlayers, sendJoinTip } from './updates'

// Requests of leaders and deputies.

export function answerApplication(
  officer: ActivePlayer,
  { userId, decision, mode }: { userId: number; decision: number; mode: number },
) {
  const club = findClubLedBy(officer.role)
  const applicant = officer.role.world.roles.get(userId)
  if (!club || !applicant) return
  const isAccepted = decision === Decision.accept
  // The client can also answer all applicants at once. Then it shows no tip for each of them.
  const isSingle = mode === AnswerMode.one
  if (!club.applicants.has(applicant)) {
    if (isAccepted && isSingle) explainLateAnswer(officer, club, applicant)
    return
  }
  if (isAccepted && club.isFull) {
    if (isSingle) officer.tip('家族成员已满')
    return
  }
  answerApplicant(club, applicant, { isAccepted })
  if (isAccepted && isSingle) sendJoinTip(officer, JoinTip.agreed)
}

/** Another officer has refused the applicant in the meantime, or he has joined another club. */
function explainLateAnswer(officer: ActivePlayer, club: Club, applicant: Role) {
  const present = clubOf(applicant)
  if (!present) officer.tip('该申请已被拒绝')
  else if (present !== club) sendJoinTip(officer, JoinTip.hasClub)
}

export function setAdmission({ role }: ActivePlayer, { admission }: { admission: number }) {
  const club = findClubLedBy(role)
  if (!club) return
  if (Object.values<number>(ClubAdmission).includes(admission)) club.admission = admission
  sendClubToPlayers(club)
}

export function saveNotice({ role }: ActivePlayer, { text }: { text: string }) {
  const club = findClubLedBy(role)
  if (!club || role.self.vipLevel < noticeRules.vipLevel || text.length > noticeRules.maxLength) return
  club.notice = text
  sendClubToPlayers(club)
}

/** The leader makes a member a deputy, or a deputy a member. */
export function changeJob(leader: ActivePlayer, { userId, job }: { userId: number; job: number }) {
  const member = findOtherMember(leader, userId)
  if (!member || leader.role.self.clubJob !== ClubJob.leader || member.job === job) return
  if (job === ClubJob.deputy || job === ClubJob.member) appoint(member, job, clubOf(leader.role)!)
}

/** The leader makes a deputy the new leader. */
export function handOver(leader: ActivePlayer, { userId }: { userId: number }) {
  const { role } = leader
  const club = clubOf(role)
  const heir = findOtherMember(leader, userId)
  if (!club || role.self.clubJob !== ClubJob.leader || heir?.job !== ClubJob.deputy) return
  appoint(heir, ClubJob.leader, club)
  appoint(club.findMember(role.id)!, ClubJob.member, club)
  sendClubToPlayers(club)
  answerAutomatically(club)
}

export function expelMember(officer: ActivePlayer, { userId }: { userId: number }) {
  const { clubJob } = officer.role.self
  const club = clubOf(officer.role)
  const member = findOtherMember(officer, userId)
  const isAbove = clubJob === ClubJob.leader || (clubJob === ClubJob.deputy && member?.job === ClubJob.member)
  if (!club || !member || !isAbove) return
  expel(member, club)
  const role = club.world.roles.get(userId)
  if (role) replaceBot(role, club)
}

function findOtherMember({ role }: ActivePlayer, userId: number) {
  return userId === role.id ? undefined : clubOf(role)?.findMember(userId)
}
