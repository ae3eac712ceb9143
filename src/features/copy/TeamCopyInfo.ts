import { EventNames } from '../../data/EventNames'
import { nameText } from '../../net/nameText'
import { i8, wireRecord } from '../../net/wire'
import { CopyRunInfo } from './CopyRunInfo'

export class TeamMember extends wireRecord({ career: i8, level: i8, nick: nameText }) {}

/** A copy in which a team guards somebody. */
export class TeamCopyInfo extends CopyRunInfo {
  /** Of whom they guard, in percent. */
  npcHp = 100
  teamList: readonly TeamMember[] = []

  /** An empty list is no news. */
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
