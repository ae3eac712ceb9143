import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { HomeLianDanBtn } from './HomeLianDanBtn'

/** Turns what the garden has borne into pills, stones and gems. */
export class HomeLianDanView extends QVPanel {
  private readonly buttons
  private selectedBtn: HomeLianDanBtn | null = null

  constructor(_controller: HomeController) {
    super('homeLianDanView.ExportJson', { mask: 150, closesWithMap: true, closesBeside: true })
    this.showPicture('bgImg', 'outPic/homePotBg.png')
    this.onPress({ closeBtn: this.dispose, liandanBtn: this.distil })
    this.buttons = new RowList(this, 'btnListView', {
      make: (materialId: number, kind) => new HomeLianDanBtn(kind, materialId, each => this.btnSelect(each)),
      gap: 10,
    })
    this.buttons.show(gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_LIST)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.setSelectView)
    const [first] = this.buttons.getRows()
    if (first) this.btnSelect(first)
  }

  btnSelect(button: HomeLianDanBtn) {
    if (button === this.selectedBtn) return
    this.selectedBtn?.setSelect(false)
    this.selectedBtn = button
    button.setSelect(true)
    this.setSelectView()
  }

  private setSelectView() {
    for (const button of this.buttons.getRows()) button.reflashTip()
    if (!this.selectedBtn) return
    const { materialId, kind } = this.selectedBtn
    const { LIANDAN_MATERAL_COUNT } = gameData.allTemplates.homeTemplateList
    showItem(this, 'materialCell', materialId, { need: LIANDAN_MATERAL_COUNT })
    this.setTexts({ descLabel: getText(`HomeLianDanView.desc${kind}`) })
  }

  /** As many batches as there are pieces for. */
  private distil() {
    const { itemInfoList, allTemplates } = gameData
    const materialId = this.selectedBtn?.materialId ?? 0
    const { LIANDAN_MATERAL_COUNT } = allTemplates.homeTemplateList
    const times = Math.floor(itemInfoList.getCountByTempId(materialId) / LIANDAN_MATERAL_COUNT)
    if (times < 1) {
      facade.tipsManager.quickTip.show('材料不足')
      return
    }
    const send = () => facade.homeMessageSender.sendLiandan(materialId, times)
    sendOnce(this, ProtocolCodes.HOME_LIANDAN_REWARD, send, 'liandanBtn')
  }
}
