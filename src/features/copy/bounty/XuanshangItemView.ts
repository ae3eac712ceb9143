import { facade } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { findBossAwards } from '../bossAwards'
import { BOUNTY_PRICE } from '../copyRules'
import { showRatingStars } from '../ratingStars'
import { TeamKind } from '../teamMessages'
import type { XuanshangItemInfo } from '../XuanshangItemInfo'

const STAR_NAMES = ['starIcon1', 'starIcon2', 'starIcon3', 'starIcon4', 'starIcon5']
/** X of the refresh button's caption. A price is further right, to leave room for the money icon. */
const CAPTION_X = { free: 70, price: 90 }

/** The card of a bounty. The player can fight the boss alone or with friends, or exchange it for another one. */
export class XuanshangItemView extends QVNode {
  private monsterId = 0
  /** How often any of the bounties can still be exchanged for free today. */
  private freeRefreshes = 0

  /** The panel owns the refresh request, since all cards share the free refreshes. */
  constructor(
    private readonly position: number,
    private readonly panel: QVNode,
  ) {
    super('xuanshangItemView.ExportJson')
    this.showPicture('bg', 'outPic/strength_bg4.png')
    this.onPress({ freshBtn: this.refresh, fightBtn: this.fight })
    this.reveal(false, 'complateIcon', 'freshBtn', 'fightBtn', 'titleLabel1', 'titleLabel2', 'moneyIcon')
  }

  show({ bossId, star, isKill }: XuanshangItemInfo, freeRefreshes: number) {
    this.freeRefreshes = freeRefreshes
    if (bossId !== this.monsterId) this.showMonster(bossId)
    showRatingStars(this, STAR_NAMES, star)
    const isFree = freeRefreshes > 0
    this.setTexts({ titleLabel1: isFree ? `免费刷新 ${freeRefreshes}` : `${BOUNTY_PRICE}刷新` })
    this.find('titleLabel1').x = isFree ? CAPTION_X.free : CAPTION_X.price
    this.reveal(isKill, 'complateIcon')
    this.reveal(!isKill, 'freshBtn', 'fightBtn', 'titleLabel1', 'titleLabel2')
    this.reveal(!isKill && !isFree, 'moneyIcon')
  }

  private showMonster(monsterId: number) {
    this.monsterId = monsterId
    const boss = showBoss(this, 'characterLayer', monsterId, { scale: 0.85 })
    this.setTexts({ nameLabel: boss?.name })
    showItems(this, 'cellBg', findBossAwards(AwardType.bounty, monsterId))
  }

  /** One request at a time: a second press right after the last free refresh must not cost diamonds. */
  private refresh() {
    pay(this.panel, () => ({
      price: this.freeRefreshes > 0 ? 0 : BOUNTY_PRICE,
      isPriceShown: true,
      question: `是否花费[0x009700]${BOUNTY_PRICE}[-]钻石，刷新BOSS形象和星级？`,
      noAlertKey: facade.noAlertUtils.TGXS_OPENTIME,
      requestId: 'bounties',
      send: () => facade.copyMessageSender.sendXuanshangFresh(this.position),
      button: this.find('freshBtn'),
      ignoresDoubleTap: true,
    }))
  }

  private fight() {
    ask(this, {
      kind: AlertKind.teamOrAlone,
      text: '是否邀请好友一起挑战？',
      yes: this.openTeamPanel,
      no: this.enterAlone,
    })
  }

  private openTeamPanel() {
    const isLeader = true
    facade.dispatcher.tell(EventNames.common_showTeamPanel, [TeamKind.bounty, isLeader, this.position])
  }

  private enterAlone() {
    const enter = () => facade.copyMessageSender.sendTeamEnterCopy(TeamKind.bounty, this.position)
    enterOnce(this, enter, 'fightBtn')
  }
}
