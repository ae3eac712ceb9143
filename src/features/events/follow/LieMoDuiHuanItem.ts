import type { LieMoTemplateInfo } from '../../../data/templates/LieMoTemplateList'
import { lightButton } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { isAffordable, SOUL_KINDS } from './souls'

/** An offer of the demon hunt: a treasure in exchange for souls. */
export class LieMoDuiHuanItem extends QVNode {
  private offer: LieMoTemplateInfo | null = null

  constructor(private readonly controller: ScenePanelController) {
    super('hdLieMoDuiHuanItem.ExportJson')
    this.enable(false, 'duiHuanBtn')
    this.onPress({ duiHuanBtn: this.exchangeSouls })
  }

  setData(offer: LieMoTemplateInfo) {
    this.offer = offer
    showItem(this, 'cell3', offer.productList[0])
  }

  /** `souls` are the numbers of souls that the player has, by kind. */
  materialCountUpdate(souls: readonly number[]) {
    const { offer } = this
    if (!offer) return
    offer.materialList.slice(0, SOUL_KINDS).forEach(([id, need], i) => {
      showItem(this, `cell${i + 1}`, id, { need, have: souls[i] })
    })
    const canExchange = isAffordable(offer, souls)
    this.setTexts({ duiHuanBtn: canExchange ? '兑 换' : '材料不足' })
    this.enable(canExchange, 'duiHuanBtn')
    lightButton(this, 'duiHuanBtn', canExchange)
  }

  private exchangeSouls() {
    const { offer, controller } = this
    if (!offer) return
    sendOnce(this, {
      requestId: `exchange souls ${offer.id}`,
      send: () => controller.warMessageSender.sendLieMoDuiHuan(offer.id),
      button: 'duiHuanBtn',
      ignoresDoubleTap: true,
    })
  }
}
