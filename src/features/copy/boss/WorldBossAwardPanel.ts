import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** The loot of a world boss, with a button that takes the player to its map. */
export class WorldBossAwardPanel extends QVPanel {
  constructor(private readonly monsterId: number) {
    super('bossWorldAwardPanel.ExportJson', { mask: 120, closesWithMap: true })
    const boss = gameData.allTemplates.bossTemplateList.getTemplate(monsterId)
    const monster = gameData.allTemplates.monsterTemplateList.list.get(monsterId)
    this.setTexts({ titleLabel: monster?.name, produceLabel: boss?.description })
    showItems(this, 'cell', boss?.items)
    this.onPress({ goBtn__1: this.flyToBoss, closeBtn: this.dispose })
  }

  private flyToBoss() {
    const monster = gameData.allTemplates.monsterTemplateList.list.get(this.monsterId)
    if (monster) facade.dispatcher.tell(EventNames.trigger_flyToMap, monster.sceneId)
    this.dispose()
  }
}
