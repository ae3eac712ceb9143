import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** What a world boss leaves, and the way to him. */
export class WorldBossAwardPanel extends QVPanel {
  constructor(private readonly monsterId: number) {
    super('bossWorldAwardPanel.ExportJson', { mask: 120, closesWithMap: true })
    const boss = gameData.allTemplates.bossTemplateList.getTemplate(monsterId)
    const monster = gameData.allTemplates.monsterTemplateList.list.get(monsterId)
    this.setTexts({ titleLabel: monster?.name, produceLabel: boss?.description })
    showItems(this, 'cell', boss?.items)
    this.onPress({ goBtn__1: this.go, closeBtn: this.dispose })
  }

  private go() {
    const monster = gameData.allTemplates.monsterTemplateList.list.get(this.monsterId)
    if (monster) facade.dispatcher.tell(EventNames.trigger_flyToMap, monster.sceneId)
    this.dispose()
  }
}
