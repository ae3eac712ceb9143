import { facade, gameData } from '../../../core/roots'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

const BAR = ['loadingBar', 'numLabel', 'progressBg__1'] as const

/** One of the nine bosses: he has fallen, he fights, or he waits for those before him. */
export class ClubExpeditionItem extends QVNode {
  constructor() {
    super('clubExpeditionItem.ExportJson')
  }

  /** How much of his life is left, in per cent, if he is the one who fights. */
  setData({ bossId }: CopyMissionTemplateInfo, hasFallen: boolean, percent: number | null) {
    const headPath = gameData.allTemplates.monsterTemplateList.list.get(bossId)?.headPath
    this.showPicture('bossIcon', headPath ? facade.resPath.getMonsterHead(String(headPath)) : '')
    this.reveal(hasFallen, 'haskillImg')
    this.reveal(percent !== null, 'selectView', ...BAR)
    this.setTexts({ numLabel: `${percent ?? 100}%` })
    this.find('loadingBar', QVProgressBar).setPercent(percent ?? 100)
  }
}
