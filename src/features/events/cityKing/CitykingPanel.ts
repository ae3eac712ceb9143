import { facade, gameData } from '../../../core/roots'
import { NameType } from '../../../data/NameType'
import { showFigure } from '../../../ui/common/showFigure'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The card of the city's king: the strongest player of the server, whose statue stands in the city. */
export class CitykingPanel extends QVPanel {
  constructor(private readonly controller: ScenePanelController) {
    super('cityKingPanel.ExportJson', { mask: 120, closesWithMap: true, closesOnTouchOutside: true })
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    this.find('ImageView_1167066', QVImageView).blockTouches()
    const king = controller.sceneInfo.scenePlayerList.chenZhuPlayer?.figureInfo
    if (!king) return
    const { nick, level, vipLevel, xianwei, combat, characterInfo, userId, serverId } = king
    showFigure(this, 'characterLayer', king, { y: characterInfo.getYOffset() })
    this.setTexts({
      nameLabel: `${nick}(Lv.${level})`,
      xianweiLabel: NameType.getXianweiName(xianwei),
      fightLabel: combat,
    })
    if (vipLevel > 0) this.setTexts({ vipLabel: `VIP${vipLevel}` })
    if (gameData.statInfo.mobaiCount > 0) this.showWorshipped()
    // The ids are those of the king on the card. Another player may be king when the button is pressed.
    const look = () => {
      facade.accountMessageSender.sendLook(userId, serverId)
      this.dispose()
    }
    this.onPress({ chakanBtn: look, mobaiBtn: this.worship })
  }

  private worship() {
    this.controller.sceneModule.sceneMessageSender.sendCitykingMobai()
    this.showWorshipped()
  }

  private showWorshipped() {
    this.enable(false, 'mobaiBtn')
    this.setTexts({ titleLabel2_Copy0: '已膜拜' })
  }
}
