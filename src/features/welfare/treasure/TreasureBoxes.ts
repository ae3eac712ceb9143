import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

const BOX_NUMBERS = [1, 2, 3, 4]
/** How far the progress bar is filled, in percent, by the number of boxes that the player has reached. */
const BAR_PERCENTS = [0, 17, 41, 66, 100]
const BOX_GLOW = { frame: 'effect/effect_12.png', speed: -5, x: 41, y: 41 }

/** The reward boxes of the lucky treasure, for players who draw often. */
export class TreasureBoxes {
  /** The glows of the boxes that can be claimed. */
  private readonly glows = new Map<number, Disposable>()

  /** `rewards` contains an item id, a count and the required number of draws for each box. */
  constructor(
    private readonly panel: QVNode,
    private readonly rewards: readonly (readonly number[])[],
  ) {
    const items = rewards.map(([id = 0, count = 0]) => [id, count])
    showItems(panel, 'awardCell', items)
    for (const box of BOX_NUMBERS) {
      const requiredDraws = this.getRequiredDraws(box) ?? 0
      panel.setTexts({ [`comNumsLabel${box}`]: getText('ClubInfoView.text20', requiredDraws) })
      panel.onPress({ [`awardBtn${box}`]: () => this.claim(box) })
    }
  }

  update() {
    for (const box of BOX_NUMBERS) {
      const isClaimed = gameData.welfareInfo.getAwardList.includes(box)
      const canClaim = this.isReached(box) && !isClaimed
      this.panel.reveal(isClaimed, `hasGetFlag${box}`)
      // The claim button covers the box's item cell. Without it a touch shows the item's tip.
      this.panel.reveal(canClaim, `awardBtn${box}`)
      this.setGlow(box, canClaim)
    }
    const reachedCount = BOX_NUMBERS.filter(box => this.isReached(box)).length
    this.panel.find('countBar', QVProgressBar).setPercent(BAR_PERCENTS[reachedCount]!)
  }

  /** Undefined if the table has no such box. */
  private getRequiredDraws(box: number) {
    return this.rewards[box - 1]?.[2]
  }

  private isReached(box: number) {
    const requiredDraws = this.getRequiredDraws(box) ?? Number.POSITIVE_INFINITY
    return gameData.welfareInfo.luckyTotalNum >= requiredDraws
  }

  private setGlow(box: number, isGlowing: boolean) {
    const currentGlow = this.glows.get(box)
    if (isGlowing && !currentGlow) {
      const glow = this.panel.put(`awardCell${box}`, new OpacityEffect(BOX_GLOW.frame, BOX_GLOW.speed))
      glow.move(BOX_GLOW.x, BOX_GLOW.y)
      this.glows.set(box, glow)
    }
    if (!isGlowing && currentGlow) {
      this.panel.drop(currentGlow)
      this.glows.delete(box)
    }
  }

  private claim(box: number) {
    const send = () => facade.luckyTreasureMessageSender.sendGetLuckyAward(box)
    sendOnce(this.panel, { requestId: 'lucky award', send })
  }
}
