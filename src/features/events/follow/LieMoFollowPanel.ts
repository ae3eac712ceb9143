import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { lightButton } from '../../../ui/common/light'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { getOwnRank } from '../../player/getOwnRank'
import { getMaxDemonHuntExperience } from '../eventRules'
import { countSouls, isAffordable, listOffers, SOUL_KINDS } from './souls'

const HELP_TEXT_ID = 10105
const TEN_THOUSAND = 10000

/** Shown in the demon hunt: the experience won, the player's souls, and a button to exchange them. */
export class LieMoFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.lieMoInfo

  constructor(controller: ScenePanelController) {
    super('hdLieMoFollowPanel.ExportJson')
    this.setTexts({ desLabel1: '获得经验：', desLabel2: '拥有妖魔之魂' })
    this.showPicture('Icon1', 'outPic/lieMoIcon1.png')
    this.showPicture('Icon2', 'outPic/lieMoIcon2.png')
    this.onPress({ tipsBtn: this.showHelp, duiHuanBtn: () => controller.showLieMoDuiHuanPanel() })
    this.follow(this.model, EventNames.leiMo_expUpdate, this.updateView)
    this.follow(this.model, EventNames.leiMo_infoUpdate, this.materialCountUpdate)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.materialCountUpdate)
    controller.warMessageSender.sendLieMoGetInfo()
    this.updateView()
    this.materialCountUpdate()
  }

  private updateView() {
    const { exp } = this.model
    const maxExp = getMaxDemonHuntExperience(getOwnRank())
    const shownExp = exp < TEN_THOUSAND ? exp : Math.floor(exp / TEN_THOUSAND)
    this.setTexts({ expLabel: `${shownExp}/${facade.stringUtils.getWanCount(maxExp)}` })
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }

  private materialCountUpdate() {
    const souls = countSouls()
    souls.slice(0, SOUL_KINDS).forEach((count, i) => {
      this.setTexts({ [`countLabel${i + 1}`]: count })
    })
    const canExchange = listOffers().some(offer => isAffordable(offer, souls))
    lightButton(this, 'duiHuanBtn', canExchange)
  }
}
