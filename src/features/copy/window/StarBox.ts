import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { lightBox } from '../../../ui/common/light'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showAwards } from '../../../ui/common/showAwards'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { getCultivationCopyInfo } from '../XiuxianCopyInfo'

/**
 * The box on the page of the cultivation copy, with rewards for the stars that the player has won there. There are
 * several boxes, one after the other: the page shows the first one that the player has not claimed yet.
 */
export class StarBox {
  /** The ids of boxes whose claim the server has not confirmed yet. */
  private readonly unconfirmedClaims = new Set<number>()

  constructor(
    private readonly view: QVNode,
    /** The stars that the player can win in all missions together. */
    private readonly maxStars: number,
  ) {
    view.onPress({ boxIcon: () => this.showContents() })
  }

  /** Called when the server has sent which boxes are claimed. */
  confirmClaims() {
    this.unconfirmedClaims.clear()
    this.update()
  }

  update() {
    const { nextAward, maxStars, view } = this
    const { starCount } = getCultivationCopyInfo()
    const need = nextAward ? Number(nextAward.condition) : maxStars
    const isReady = nextAward !== undefined && starCount >= need
    view.setTexts({ countLabel: `${starCount}/${need}` })
    view.reveal(nextAward !== undefined, 'boxIcon')
    view.grey(!isReady, 'boxIcon')
    lightBox(view, 'boxIcon', isReady)
  }

  private get nextAward() {
    const boxes = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.cultivation) ?? []
    const { awardStarList: claimedIds } = getCultivationCopyInfo()
    return boxes.find(({ id }) => !claimedIds.has(id) && !this.unconfirmedClaims.has(id))
  }

  private showContents() {
    const { nextAward } = this
    if (!nextAward) return
    showAwards(this.view, {
      title: getText('CopyPanel.text6', nextAward.condition),
      awards: nextAward.awardList as [number, number][],
      canClaim: getCultivationCopyInfo().starCount >= Number(nextAward.condition),
      claim: () => this.claimBox(nextAward.id),
    })
  }

  private claimBox(id: number) {
    sendOnce(this.view, {
      requestId: `star award ${id}`,
      send: () => {
        facade.copyMessageSender.sendStarAward(getCultivationCopyInfo().copyId, id)
        this.unconfirmedClaims.add(id)
        this.update()
      },
    })
  }
}
