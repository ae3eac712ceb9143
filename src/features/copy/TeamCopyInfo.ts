import { EventNames } from '../../data/EventNames'
import { nameStr } from '../../net/nameStr'
import { i8, wireRecord } from '../../net/wire'
import { CopyRunInfo } from './CopyRunInfo'

export class TeamMember extends wireRecord({ career: i8, level: i8, nick: nameStr }) {}

/** The guard copy: a team protects a fairy from waves of monsters. */
export class TeamCopyInfo extends CopyRunInfo {
  /** The fairy's health in percent. */
  npcHp = 100
  teamList: readonly TeamMember[] = []

  /** An empty list means that the team has not changed. */
  setTeamInfo(team: readonly TeamMember[]) {
    if (team.length === 0) return
    this.teamList = team
    this.tell(EventNames.copy_teamUpdate)
  }

  setNpcHp(hp: number) {
    if (this.npcHp === hp) return
    this.npcHp = hp
    this.tell(EventNames.copy_npcHpUpdate)
  }

  override reset() {
    super.reset()
    this.npcHp = 100
  }

  override clear() {
    super.clear()
    this.teamList = []
  }
}
