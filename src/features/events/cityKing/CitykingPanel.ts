import { facade, gameData } from '../../../core/roots'
import { NameType } from '../../../data/NameType'
import { showFigure } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { FigurePlayerInfo } from '../../player/FigurePlayerInfo'

/** The card of the city's king: the strongest player of the server, whose statue stands in the city. */
export class CitykingPanel extends QVPanel {
  constructor(private readonly controller: ScenePanelController) {
    super('cityKingPanel.ExportJson', { mask: 120, closesWithMap: true, closesOnTouchOutside: true })
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    const king = controller.sceneInfo.scenePlayerList.chenZhuPlayer?.figureInfo
    if (!king) return
    this.showKing(king)
    if (gameData.statInfo.mobaiCount > 0) this.showAlreadyWorshipped()
    // When another player becomes king, his data overwrite `king`. The button must still lead to the king on the card.
    const { userId, serverId } = king
    this.onPress({ chakanBtn: () => this.lookAt(userId, serverId), mobaiBtn: this.worship })
  }

  private showKing(king: FigurePlayerInfo) {
    const { nick, level, vipLevel, xianwei, combat, characterInfo } = king
    showFigure(this, 'characterLayer', king, { y: characterInfo.getYOffset() })
    this.setTexts({
      nameLabel: `${nick}(Lv.${level})`,
      xianweiLabel: NameType.getXianweiName(xianwei),
      fightLabel: combat,
    })
    if (vipLevel > 0) this.setTexts({ vipLabel: `VIP${vipLevel}` })
  }

  /** Asks for the king's equipment. Another window shows it. */
  private lookAt(userId: number, serverId: number) {
    facade.accountMessageSender.sendLook(userId, serverId)
    this.dispose()
  }

  /** A player can worship the king (膜拜) once a day, for a reward. */
  private worship() {
    this.controller.sceneModule.sceneMessageSender.sendCitykingMobai()
    this.showAlreadyWorshipped()
  }

  private showAlreadyWorshipped() {
    this.enable(false, 'mobaiBtn')
    this.setTexts({ titleLabel2_Copy0: '已膜拜' })
  }
}
