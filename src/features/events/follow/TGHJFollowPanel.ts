import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { lightBox } from '../../../ui/common/light'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { illusionBoxes } from './tghjBoxes'

const HELP = 10093
/** In seconds, until the next floor. */
const WAIT = 5

/** A floor of the illusions, and the boxes for which keys lie there. */
export class TGHJFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.tghjInfo

  constructor(private readonly controller: ScenePanelController) {
    super('hdTkhjFollowPanel.ExportJson')
    const { descriptTable, tipsManager } = facade
    this.onPress({
      tipsBtn: () => tipsManager.showStringTip(descriptTable.getDescript(HELP)),
      ...Object.fromEntries(
        illusionBoxes.map(({ name, type }) => [`boxIcon${name}`, () => controller.showTGHJBoxPanel(type)]),
      ),
    })
    const { itemInfoList } = gameData
    this.follow(this.model, EventNames.war_tghj_info, this.tghjInfoHandler)
    this.follow(this.model, EventNames.war_tghj_nextFloor, this.tghjNextFloorHandler)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.updateBoxes)
    this.follow(itemInfoList, EventNames.common_itemListUpdate, this.updateBoxes)
    this.own({ dispose: () => controller.hideTGHJBoxPanel() })
    this.tghjInfoHandler()
  }

  private tghjInfoHandler() {
    const { floor, totalFloor, score, nextScore } = this.model
    this.setTexts({
      layerLabel: `第${floor}层`,
      scoreLabel: floor < totalFloor ? `${score}/${nextScore}` : '已达顶层',
    })
    this.updateBoxes()
  }

  /** A box that can be opened glows as soon as there is a key for it. */
  private updateBoxes() {
    const { itemTemplateList } = gameData.allTemplates
    illusionBoxes.forEach(({ name, floor }, i) => {
      const keys = gameData.itemInfoList.getCountByTempId(itemTemplateList.tghjKeys[i]!)
      const isOpen = this.model.floor >= floor
      this.setTexts({ [`keyCountLabel${name}`]: `X${keys}`, [`conditionLabel${name}`]: `${floor}层可开启` })
      this.reveal(!isOpen, `conditionLabel${name}`)
      this.enable(isOpen, `boxIcon${name}`)
      lightBox(this, `boxIcon${name}`, isOpen && keys > 0)
    })
  }

  private tghjNextFloorHandler() {
    const title = getText('CopyTester.text19', this.model.nextScore)
    const rise = () => {
      if (!this.isDisposed) this.controller.warMessageSender.sendTghjNextFloor()
    }
    this.controller.showOverCountDownView(WAIT, title, rise, this)
    this.controller.sceneModule.attackTester.stopAFK()
  }
}
