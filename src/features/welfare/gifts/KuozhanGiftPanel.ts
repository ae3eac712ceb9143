import { facade, gameData } from '../../../core/roots'
import { lightButton } from '../../../ui/common/light'
import { RichLabel } from '../../../ui/common/RichLabel'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const AWARD_TYPE = 24
const EXPLANATION_ID = 10097
const TEXT = { x: 68, y: 286, width: 476, room: 400, zOrder: 9 }
const CLAIM = 2

/** Downloads the resource packs that this build was shipped without (扩展), and then offers a gift. */
export class KuozhanGiftPanel extends QVPanel {
  private readonly isComplete = gameData.kuozhanIsComplate

  constructor() {
    super('kuozhanGiftPanel.ExportJson', { mask: 100 })
    const label = this.addOwn(new RichLabel(TEXT.width), TEXT.zOrder)
    label.setString(facade.descriptTable.getDescript(EXPLANATION_ID))
    label.setPosition(TEXT.x + (TEXT.room - label.getTextWidth()) / 2, TEXT.y)
    if (this.isComplete) this.setTexts({ btn1: '领取奖励' })
    lightButton(this, 'btn1', this.isComplete)
    showItems(this, 'cell', gameData.allTemplates.awardTemplateList.getTypeList(AWARD_TYPE)?.[0]?.awardList)
    this.onPress({ btn1: this.downloadOrClaim, closeBtn: this.dispose })
  }

  private downloadOrClaim() {
    if (this.isComplete) facade.welfareMessageSender.sendKuozhanAward(CLAIM)
    else {
      const missing = (gameData.kuozhanList ?? []).filter(
        name => !facade.displayFactory.isFileExist(`res/${name}`),
      )
      facade.stringUtils.loadKuozhan(missing, true)
    }
    this.dispose()
  }
}
