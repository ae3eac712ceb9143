import { DirType } from '../../../data/DirType'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'

/** The height of the feet. They stand above the boss's name, which would cover them. */
const FEET_Y = -36

/** One of the club's bosses, with its figure and its name. */
export class ClubBossItemView extends QVNode {
  constructor(bossId: number) {
    super('clubBossItemView.ExportJson')
    this.showPicture('bg', 'outPic/league_bossBg.png')
    const boss = showBoss(this, 'characterLayer', bossId, { dir: DirType.bottom, feetY: FEET_Y })
    if (boss) this.setTexts({ monsterName: boss.name })
  }
}
