import { facade } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { ask } from '../../../ui/common/ask'
import { enterOnce } from '../../../ui/common/enterOnce'
import { pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { BOUNTY_PRICE } from '../copyRules'
import { TeamKind } from '../teamMessages'
import { findBossAwards } from '../window/missions'
import type { XuanshangItemInfo } from '../XuanshangItemInfo'

const STARS = [1, 2, 3, 4, 5]
/** The type of the bounties' rewards in the award table. */
const BOUNTY_AWARD_TYPE = 25
/** The caption of the refresh button moves to the right to leave room for the money icon. */
const CAPTION_X = { free: 70, price: 90 }

/** The card of a bounty. The player can fight the boss alone or with friends, or exchange it for another one. */
export class XuanshangItemView extends QVNode {
  private monsterId = 0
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
    for (const place of STARS) {
      const frame = place <= star ? 'icon/ui_startIcon5.png' : 'icon/ui_startIcon0.png'
      this.find(`starIcon${place}`, QVSprite).setFrame(frame)
    }
    const isFree = freeRefreshes > 0
    this.reveal(isKill, 'complateIcon')
    this.reveal(!isKill, 'freshBtn', 'fightBtn', 'titleLabel1', 'titleLabel2')
    this.reveal(!isKill && !isFree, 'moneyIcon')
    this.setTexts({ titleLabel1: isFree ? `免费刷新 ${freeRefreshes}` : `${BOUNTY_PRICE}刷新` })
    this.find('titleLabel1').x = isFree ? CAPTION_X.free : CAPTION_X.price
  }

  private showMonster(monsterId: number) {
    this.monsterId = monsterId
    const boss = showBoss(this, 'characterLayer', monsterId)
    this.setTexts({ nameLabel: boss?.name })
    showItems(this, 'cellBg', findBossAwards(BOUNTY_AWARD_TYPE, monsterId))
  }

  /** One request at a time: a second press right after the last free refresh must not cost diamonds. */
  private refresh() {
    pay(this.panel, () => ({
      price: this.freeRefreshes > 0 ? 0 : BOUNTY_PRICE,
      question: `是否花费[0x009700]${BOUNTY_PRICE}[-]钻石，刷新BOSS形象和星级？`,
      noAlertKey: facade.noAlertUtils.TGXS_OPENTIME,
      requestId: 'bounties',
      send: () => facade.copyMessageSender.sendXuanshangFresh(this.position),
      button: this.find('freshBtn'),
    }))
  }

  private fight() {
    const { position } = this
    ask(this, {
      kind: AlertKind.teamOrAlone,
      text: '是否邀请好友一起挑战？',
      yes: () => facade.dispatcher.tell(EventNames.common_showTeamPanel, [TeamKind.bounty, true, position]),
      no: () => {
        const enter = () => facade.copyMessageSender.sendTeamEnterCopy(TeamKind.bounty, position, 0)
        enterOnce(this, enter, 'fightBtn')
      },
    })
  }
}
