import { facade, gameData } from '../../../core/roots'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'
import type { AdvanceItem } from '../AdvanceItem'

const GLOW = { frame: 'effect/effect_13.png', speed: -5 }
/** Moving the finger this far to the left or down hides the tip. */
const MAX_TIP_DRAG = 15
/** The tip is about another player's companion. */
const OTHER_PLAYER_MODE = 1

/** The two kinds of pills: `place` is their number in the layout, `kind` their number in requests. */
export const potential = { place: 1, kind: 2, x: 297, y: 169 } as const
export const understanding = { place: 2, kind: 1, x: 527, y: 169 } as const

/**
 * The icon of one kind of pills. A press lets the companion eat as many as the player has and the stage allows. If it
 * can eat none, holding the icon shows a tip with the number eaten so far.
 */
export class PillIcon extends QVNode {
  private glow: OpacityEffect | null = null
  private isTipShown = false
  private downPos: Readonly<Point> = { x: 0, y: 0 }

  constructor(
    private readonly owner: QVNode,
    private readonly pill: typeof potential | typeof understanding,
    private readonly item: AdvanceItem,
    private readonly isOtherPlayer: boolean,
  ) {
    super()
    this.setPosition(pill.x, pill.y)
    const icon = owner.find(`danIcon${pill.place}`, QVSprite)
    icon.setFrame(`icon/ui_danIcon${item.type}${pill.place}.png`)
    icon.addListener(this, this.eat, this.showTip, this.hideTip, this.moveFinger)
    this.update()
  }

  update() {
    const { owner, isOtherPlayer } = this
    const { place } = this.pill
    const { owned, eaten, max } = this.countPills()
    owner.setTexts({ [`numLabel${place}`]: owned > 0 && !isOtherPlayer ? owned : '' })
    owner.reveal(owned > 0 && !isOtherPlayer, `numBg${place}`)
    const canEat = owned > 0 && eaten < max && !isOtherPlayer
    if (canEat === (this.glow !== null)) return
    this.glow = canEat ? this.addOwn(new OpacityEffect(GLOW.frame, GLOW.speed)) : this.drop(this.glow)
  }

  private countPills() {
    const { type, starCount, qiangNeng, wuxing } = this.item
    const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(type, starCount)
    const isPotential = this.pill === potential
    const id = (isPotential ? stage?.qianNengId : stage?.wuxingId) ?? 0
    const max = (isPotential ? stage?.qianNengMax : stage?.wuxingMax) ?? 0
    const eaten = isPotential ? qiangNeng : wuxing
    const owned = gameData.itemInfoList.getCountByTempId(id)
    return { id, max, eaten, owned, edible: this.isOtherPlayer ? 0 : Math.min(owned, max - eaten) }
  }

  private eat() {
    const { edible } = this.countPills()
    if (edible <= 0) return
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
    if (edible > 0 || !template) return
    this.downPos = point
    this.isTipShown = true
    const mode = this.isOtherPlayer ? OTHER_PLAYER_MODE : 0
    facade.tipsManager.showDanTempFlashTip(template, this.item.type, eaten, max, point, mode)
  }

  private moveFinger(_icon: Node, _phase: TouchPhase, { x, y }: Readonly<Point>) {
    if (this.downPos.x - x > MAX_TIP_DRAG || this.downPos.y - y > MAX_TIP_DRAG) this.hideTip()
  }

  private hideTip() {
    if (this.isTipShown) facade.tipsManager.hideFlashTip()
    this.isTipShown = false
  }
}
