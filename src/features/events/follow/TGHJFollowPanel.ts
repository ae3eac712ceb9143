import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { lightBox } from '../../../ui/common/light'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { illusionBoxes } from './tghjBoxes'

const HELP_TEXT_ID = 10093
/** Seconds until the player is taken to the next floor. */
const NEXT_FLOOR_DELAY = 5

/** Shown in the palace of illusions: the floor, the score, and the boxes with the player's keys. */
export class TGHJFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.tghjInfo

  constructor(private readonly controller: ScenePanelController) {
    super('hdTkhjFollowPanel.ExportJson')
    this.onPress({ tipsBtn: this.showHelp })
    for (const { layoutNumber, type } of illusionBoxes) {
      this.onPress({ [`boxIcon${layoutNumber}`]: () => controller.showTGHJBoxPanel(type) })
    }
    const { itemInfoList } = gameData
    this.follow(this.model, EventNames.war_tghj_info, this.tghjInfoHandler)
    this.follow(this.model, EventNames.war_tghj_nextFloor, this.tghjNextFloorHandler)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.updateBoxes)
    this.follow(itemInfoList, EventNames.common_itemListUpdate, this.updateBoxes)
    this.own({ dispose: () => controller.hideTGHJBoxPanel() })
    this.tghjInfoHandler()
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }

  private tghjInfoHandler() {
    const { floor, totalFloor, score, nextScore } = this.model
    const isTopFloor = floor >= totalFloor
    this.setTexts({
      layerLabel: `第${floor}层`,
      scoreLabel: isTopFloor ? '已达顶层' : `${score}/${nextScore}`,
    })
    this.updateBoxes()
  }

  /** A box glows when its floor is reached and the player has a key for it. */
  private updateBoxes() {
    const { tghjKeys: keyIds } = gameData.allTemplates.itemTemplateList
    illusionBoxes.forEach(({ layoutNumber, floor }, i) => {
      const keys = gameData.itemInfoList.getCountByTempId(keyIds[i]!)
      const isOpen = this.model.floor >= floor
      this.setTexts({
        [`keyCountLabel${layoutNumber}`]: `X${keys}`,
        [`conditionLabel${layoutNumber}`]: `${floor}层可开启`,
      })
      this.reveal(!isOpen, `conditionLabel${layoutNumber}`)
      this.enable(isOpen, `boxIcon${layoutNumber}`)
      lightBox(this, `boxIcon${layoutNumber}`, isOpen && keys > 0)
    })
  }

  /** Called when the player has enough score for the next floor. */
  private tghjNextFloorHandler() {
    const title = getText('CopyTester.text19', this.model.nextScore)
    const goToNextFloor = () => {
      if (!this.isDisposed) this.controller.warMessageSender.sendTghjNextFloor()
    }
    this.controller.showOverCountDownView(NEXT_FLOOR_DELAY, title, goToNextFloor, this)
    this.controller.sceneModule.attackTester.stopAFK()
  }
}
