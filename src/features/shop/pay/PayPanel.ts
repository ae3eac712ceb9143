import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { VipBadgeView } from '../../../ui/common/VipBadgeView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showVipProgress } from '../vip/showVipProgress'
import { PayItemView } from './PayItemView'

const COLUMNS = 3
const FIRST_TILE_POSITION = { x: 260, y: 235 }
const TILE_SIZE = { width: 228, height: 219 }
const BADGE_POSITION = { x: 50, y: 50 }
/** The widgets of the line about the next VIP level. */
const VIP_PROGRESS_WIDGETS = {
  nextLevelLabel: 'vipLabel',
  missingScoreLabel: 'priceLabel',
  captions: ['ImageView_781388_Copy0', 'ImageView_781388', 'ImageView_781391', 'ImageView_1038081'],
}

/**
 * The panel in which diamonds are bought with real money. It stays open after a purchase, and updates the VIP level and
 * the progress to the next one when the server reports the payment.
 */
export class PayPanel extends QVPanel {
  private readonly badge = this.put('vipLayer', new VipBadgeView())

  constructor() {
    super('payPanel.ExportJson', { mask: 200, hidesWorld: true })
    this.badge.setPosition(BADGE_POSITION.x, BADGE_POSITION.y)
    this.badge.setScale(1)
    this.showPicture('bg', 'outPic/ui_payPanelBg.png')
    this.showPicture('bg2', 'outPic/ui_payPanelBg2.png')
    this.addTiles()
    this.onPress({ closeBtn: this.dispose })
    this.follow(gameData.statInfo, EventNames.vip_awardUpdate, this.vipUpdate)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.dispose)
    this.vipUpdate()
  }

  private addTiles() {
    const packs = gameData.allTemplates.payTemplateList.getRechargeList()
    packs.forEach((pack, i) => {
      const tile = this.addOwn(new PayItemView(pack), i)
      const column = i % COLUMNS
      const row = Math.floor(i / COLUMNS)
      const { x, y } = FIRST_TILE_POSITION
      tile.setPosition(x + TILE_SIZE.width * column, y - TILE_SIZE.height * row)
    })
  }

  private vipUpdate() {
    this.badge.setLevelLabel(gameData.selfPlayerInfo!.vipLevel)
    showVipProgress(this, VIP_PROGRESS_WIDGETS)
  }
}
