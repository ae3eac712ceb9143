import { facade, gameData } from '../../../core/roots'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { lightButton } from '../../../ui/common/light'
import { RichLabel } from '../../../ui/common/RichLabel'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { PackGiftRequest } from '../welfareMessages'

const EXPLANATION_ID = 10097
/** The place of the explanation. `areaWidth` is the width in which it is centred. */
const EXPLANATION_AREA = { x: 68, y: 286, maxWidth: 476, areaWidth: 400, zOrder: 9 }

/** Downloads the resource packs that this build was shipped without (扩展), and then offers a gift. */
export class KuozhanGiftPanel extends QVPanel {
  private readonly arePacksDownloaded = gameData.kuozhanIsComplate

  constructor() {
    super('kuozhanGiftPanel.ExportJson', { mask: 100 })
    this.showExplanation()
    if (this.arePacksDownloaded) this.setTexts({ btn1: '领取奖励' })
    lightButton(this, 'btn1', this.arePacksDownloaded)
    const [gift] = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.extensionPack) ?? []
    showItems(this, 'cell', gift?.awardList)
    this.onPress({ btn1: this.downloadOrClaim, closeBtn: this.dispose })
  }

  private showExplanation() {
    const label = this.addOwn(new RichLabel(EXPLANATION_AREA.maxWidth), EXPLANATION_AREA.zOrder)
    label.setString(facade.descriptTable.getDescript(EXPLANATION_ID))
    label.setPosition(
      EXPLANATION_AREA.x + (EXPLANATION_AREA.areaWidth - label.getTextWidth()) / 2,
      EXPLANATION_AREA.y,
    )
  }

  private downloadOrClaim() {
    if (this.arePacksDownloaded) facade.welfareMessageSender.sendKuozhanAward(PackGiftRequest.claim)
    else facade.stringUtils.loadKuozhan(listMissingPacks(), true)
    this.dispose()
  }
}

function listMissingPacks() {
  const packs = gameData.kuozhanList ?? []
  return packs.filter(name => !facade.displayFactory.isFileExist(`res/${name}`))
}
