import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { KindButtons } from '../KindButton'
import { HomeLianDanBtn } from './HomeLianDanBtn'

/** The alchemy panel, which turns materials from the garden into pills, stones and gems. */
export class HomeLianDanView extends QVPanel {
  private materialId = 0

  constructor(_controller: HomeController) {
    super('homeLianDanView.ExportJson', { mask: 150, closesWithMap: true })
    this.showPicture('bgImg', 'outPic/homePotBg.png')
    this.onPress({ closeBtn: this.dispose, liandanBtn: this.startAlchemy })
    const materialIds = gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_LIST
    const { buttons } = new KindButtons(this, materialIds, {
      make: (materialId, kind) => new HomeLianDanBtn(materialId, kind),
      onSelect: button => this.showAlchemyKind(button),
    })
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, () => {
      for (const button of buttons) button.reflashTip()
      this.showMaterial()
    })
  }

  private showAlchemyKind({ materialId, kind }: HomeLianDanBtn) {
    this.materialId = materialId
    this.setTexts({ descLabel: getText(`HomeLianDanView.desc${kind}`) })
    this.showMaterial()
  }

  /** How much material each use of alchemy takes. */
  private get batchSize() {
    return gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_COUNT
  }

  private showMaterial() {
    showItem(this, 'materialCell', this.materialId, { need: this.batchSize })
  }

  /** Makes as many batches as there is material for. */
  private startAlchemy() {
    const { materialId } = this
    const times = Math.floor(gameData.itemInfoList.getCountByTempId(materialId) / this.batchSize)
    if (times < 1) {
      facade.tipsManager.quickTip.show('材料不足')
      return
    }
    sendOnce(this, {
      requestId: 'alchemy',
      button: 'liandanBtn',
      send: () => facade.homeMessageSender.sendLiandan(materialId, times),
    })
  }
}
