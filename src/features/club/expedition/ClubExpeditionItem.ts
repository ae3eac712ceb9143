import { facade, gameData } from '../../../core/roots'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

/** The state of a boss on the expedition. Only one is fought at a time. */
export interface ExpeditionBossState {
  isDefeated: boolean
  /** The hit points of the boss in percent, if it is the one that is fought now; otherwise null. */
  lifePercent: number | null
}

/** Layout names of the widgets that only the current boss has. */
const CURRENT_BOSS_WIDGETS = ['selectView', 'loadingBar', 'numLabel', 'progressBg__1']

/** One of the nine bosses of the expedition. */
export class ClubExpeditionItem extends QVNode {
  constructor() {
    super('clubExpeditionItem.ExportJson')
  }

  setData({ bossId }: CopyMissionTemplateInfo, { isDefeated, lifePercent }: ExpeditionBossState) {
    const headPath = gameData.allTemplates.monsterTemplateList.list.get(bossId)?.headPath
    this.showPicture('bossIcon', headPath ? facade.resPath.getMonsterHead(String(headPath)) : '')
    this.reveal(isDefeated, 'haskillImg')
    this.reveal(lifePercent !== null, ...CURRENT_BOSS_WIDGETS)
    if (lifePercent === null) return
    this.setTexts({ numLabel: `${lifePercent}%` })
    this.find('loadingBar', QVProgressBar).setPercent(lifePercent)
  }
}
