import { facade, gameData } from '../../../core/roots'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { playClickSound } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'
import type { AdvanceItem } from '../AdvanceItem'
import { PillKind } from '../FashionMessageSender'

const GLOW = { frame: 'effect/effect_13.png', speed: -5 }
/** Moving the finger farther than this to the left or down hides the tip. */
const MAX_TIP_DRAG = 15
/** The mode of a tip about another player's companion. */
const OTHER_PLAYER_MODE = 1

// The two kinds of pills. `place` is their number in the layout.
export const potentialPill = { place: 1, kind: PillKind.potential, x: 297, y: 169 } as const
export const growthPill = { place: 2, kind: PillKind.growth, x: 527, y: 169 } as const

/**
 * The icon of one kind of pill. A press lets the companion eat as many pills as the player has and the stage allows. If
 * it can eat none, holding the icon shows a tip with the number eaten so far.
 */
export class PillIcon extends QVNode {
  private glow: OpacityEffect | null = null
  private isTipShown = false
  private touchStart: Readonly<Point> = { x: 0, y: 0 }

  constructor(
    private readonly owner: QVNode,
    private readonly pill: typeof potentialPill | typeof growthPill,
    private readonly item: AdvanceItem,
    private readonly isOtherPlayer: boolean,
  ) {
    super()
    this.setPosition(pill.x, pill.y)
    const icon = owner.find(`danIcon${pill.place}`, QVSprite)
    icon.setFrame(`icon/ui_danIcon${item.type}${pill.place}.png`)
    icon.addListener(this, this.feedCompanion, this.showTip, this.hideTip, this.hideTipAfterDrag)
    this.update()
  }

  update() {
    const { place } = this.pill
    const { owned, edible } = this.countPills()
    const showsCount = owned > 0 && !this.isOtherPlayer
    this.owner.setTexts({ [`numLabel${place}`]: showsCount ? owned : '' })
    this.owner.reveal(showsCount, `numBg${place}`)
    this.setGlow(edible > 0)
  }

  private setGlow(isGlowing: boolean) {
    if (isGlowing === (this.glow !== null)) return
    this.glow = isGlowing ? this.addOwn(new OpacityEffect(GLOW.frame, GLOW.speed)) : this.drop(this.glow)
  }

  /**
   * Counts pills: `owned` by the player, already `eaten` by the companion, `edible` now, and the `max` that it can eat
   * in all at its current stage. `id` is the pill's template id.
   */
  private countPills() {
    const { id, eaten, max } = this.findPill()
    const owned = gameData.itemInfoList.getCountByTempId(id)
    const edible = this.isOtherPlayer ? 0 : Math.min(owned, max - eaten)
    return { id, owned, eaten, max, edible }
  }

  private findPill() {
    const { type, starCount, qiangNeng, wuxing } = this.item
    const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(type, starCount)
    if (this.pill === potentialPill) {
      return { id: stage?.qianNengId ?? 0, max: stage?.qianNengMax ?? 0, eaten: qiangNeng }
    }
    return { id: stage?.wuxingId ?? 0, max: stage?.wuxingMax ?? 0, eaten: wuxing }
  }

  private feedCompanion() {
    const { edible } = this.countPills()
    if (edible <= 0) return
    playClickSound()
    const { type } = this.item
    sendOnce(this, {
      requestId: `pills ${type} ${this.pill.kind}`,
      button: this.owner.find(`danIcon${this.pill.place}`),
      send: () => facade.fashionMessageSender.sendUseQnWx(type, this.pill.kind, edible),
    })
  }

  private showTip(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    const { id, edible, eaten, max } = this.countPills()
    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    if (!template || edible > 0) return
    this.touchStart = point
    this.isTipShown = true
    const mode = this.isOtherPlayer ? OTHER_PLAYER_MODE : 0
    facade.tipsManager.showDanTempFlashTip(template, this.item.type, eaten, max, point, mode)
  }

  private hideTipAfterDrag(_icon: Node, _phase: TouchPhase, { x, y }: Readonly<Point>) {
    if (this.touchStart.x - x > MAX_TIP_DRAG || this.touchStart.y - y > MAX_TIP_DRAG) this.hideTip()
  }

  private hideTip() {
    if (this.isTipShown) facade.tipsManager.hideFlashTip()
    this.isTipShown = false
  }
}
