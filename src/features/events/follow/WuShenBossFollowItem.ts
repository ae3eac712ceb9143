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

/** A box of the trial in the war of gods. When it is claimed, a button to its layer takes its place. */
export class WuShenBossFollowItem extends QVNode {
  private readonly threshold: number
  private readonly layer: number
  private state: 'unearned' | 'ready' | 'claimed' = 'unearned'
  private count = 0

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

  setData(selfHurt: number, taken: readonly number[], counts: ReadonlyMap<number, number>) {
    const { threshold, award } = this
    const percent = threshold > 0 ? Math.floor((selfHurt / threshold) * 100) : 0
    this.setTexts({ speedLabel: `${selfHurt}/${threshold}` })
    this.find('countBar', QVProgressBar).setPercent(Math.min(100, Math.max(0, percent)))
    this.state = selfHurt < threshold ? 'unearned' : taken.includes(award.id) ? 'claimed' : 'ready'
    this.count = counts.get(this.layer) ?? this.count
    this.showState()
  }

  private showState() {
    const isTaken = this.state === 'claimed'
    lightBox(this, 'boxIcon', this.state === 'ready')
    this.reveal(!isTaken, 'boxIcon', 'bg', 'countBar', 'speedLabel')
    this.reveal(isTaken, 'backBtn', 'numLabel')
    if (isTaken) this.setTexts({ numLabel: `${this.count}人` })
  }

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
    const ask = () => controller.warMessageSender.sendWuShenHurtAwardGet(award.id, layer)
    sendOnce(this, {
      requestId: `hurt award ${award.id}`,
      send: ask,
    })
  }

  private goBtnClickHandler() {
    if (checkCanLeaveTrial()) this.controller.showWuShenBossRankPanel(this.award.maxLevel, this.award.id)
  }
}
