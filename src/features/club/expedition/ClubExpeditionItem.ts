import { facade, gameData } from '../../../core/roots'
import type { CopyMissionTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

const LIFE_BAR_WIDGETS = ['loadingBar', 'numLabel', 'progressBg__1'] as const

/** One of the nine bosses: defeated, current or still locked. */
export class ClubExpeditionItem extends QVNode {
  constructor() {
    super('clubExpeditionItem.ExportJson')
  }

  /** `lifePercent` is the remaining life of the current boss, and null for all others. */
  setData({ bossId }: CopyMissionTemplateInfo, hasFallen: boolean, lifePercent: number | null) {
    const headPath = gameData.allTemplates.monsterTemplateList.list.get(bossId)?.headPath
    this.showPicture('bossIcon', headPath ? facade.resPath.getMonsterHead(String(headPath)) : '')
    this.reveal(hasFallen, 'haskillImg')
    this.reveal(lifePercent !== null, 'selectView', ...LIFE_BAR_WIDGETS)
    this.setTexts({ numLabel: `${lifePercent ?? 100}%` })
    this.find('loadingBar', QVProgressBar).setPercent(lifePercent ?? 100)
  }
}
