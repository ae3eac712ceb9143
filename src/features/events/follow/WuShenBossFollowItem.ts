import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { lightBox } from '../../../ui/common/light'
import { onClickInList } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { checkCanLeaveTrial, getLayerByAwardLevel } from './warGods'

/** A box of the trial in the war of gods. When it is claimed, a button to one of the layers above takes its place. */
export class WuShenBossFollowItem extends QVNode {
  /** The score that opens the box. */
  private readonly threshold: number
  private readonly layer: number
  private state: 'unearned' | 'ready' | 'claimed' = 'unearned'
  /** How many players are in the layer of the war of gods to which the button leads. */
  private playerCount = 0

  constructor(
    private readonly controller: ScenePanelController,
    private readonly award: RankAwardTemplateInfo,
  ) {
    super('hdWuShenBossFollowItem.ExportJson')
    this.threshold = award.exCondition[0] ?? 0
    this.layer = getLayerByAwardLevel(award.maxLevel)
    this.find('stageIcon', QVSprite).setFrame(`flag/wuShenBossIcon${award.maxLevel}.png`)
    this.onPressInList({ backBtn: this.goBtnClickHandler })
    onClickInList(this.find('boxIcon', QVSprite), this.btnClickHandler, this)
    this.showState()
  }

  setData(score: number, claimedIds: readonly number[], playersByLayer: ReadonlyMap<number, number>) {
    const isClaimed = claimedIds.includes(this.award.id)
    if (score < this.threshold) this.state = 'unearned'
    else this.state = isClaimed ? 'claimed' : 'ready'
    this.playerCount = playersByLayer.get(this.layer) ?? this.playerCount
    this.showProgress(score)
    this.showState()
  }

  private showProgress(score: number) {
    const { threshold } = this
    const percent = threshold > 0 ? Math.floor((score / threshold) * 100) : 0
    this.setTexts({ speedLabel: `${score}/${threshold}` })
    this.find('countBar', QVProgressBar).setPercent(Math.min(100, Math.max(0, percent)))
  }

  private showState() {
    const isClaimed = this.state === 'claimed'
    lightBox(this, 'boxIcon', this.state === 'ready')
    this.reveal(!isClaimed, 'boxIcon', 'bg', 'countBar', 'speedLabel')
    this.reveal(isClaimed, 'backBtn', 'numLabel')
    if (isClaimed) this.setTexts({ numLabel: `${this.playerCount}人` })
  }

  /** Shows what is in the box. */
  private btnClickHandler() {
    showAwards(this, {
      title: `${this.threshold}武神令奖励`,
      awards: this.award.awardList as [number, number][],
      canClaim: this.state === 'ready',
      claim: this.acceptHandler,
    })
  }

  private readonly acceptHandler = () => {
    if (this.state !== 'ready') return
    const { award, controller, layer } = this
    sendOnce(this, {
      requestId: `trial award ${award.id}`,
      send: () => controller.warMessageSender.sendWuShenHurtAwardGet(award.id, layer),
    })
  }

  /** Opens a panel from which the player can enter the layer above. */
  private goBtnClickHandler() {
    if (checkCanLeaveTrial()) this.controller.showWuShenBossRankPanel(this.award.maxLevel, this.award.id)
  }
}
