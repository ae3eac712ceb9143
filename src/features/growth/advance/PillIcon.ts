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
/** A finger that has moved so far to the left or down no longer reads. */
const STRAY = 15
const LOOK_MODE = 1

/** As the layout and the server number them. */
export const potential = { place: 1, kind: 2, x: 297, y: 169 } as const
export const understanding = { place: 2, kind: 1, x: 527, y: 169 } as const

/** One of the two kinds of pills: a press eats all that bag and stage allow; without any it tells what they gave. */
export class PillIcon extends QVNode {
  private glow: OpacityEffect | null = null
  private isTipShown = false
  private downPos: Readonly<Point> = { x: 0, y: 0 }

  constructor(
    private readonly owner: QVNode,
    private readonly pill: typeof potential | typeof understanding,
    private readonly item: AdvanceItem,
    private readonly isLook: boolean,
  ) {
    super()
    this.setPosition(pill.x, pill.y)
    const icon = owner.find(`danIcon${pill.place}`, QVSprite)
    icon.setFrame(`icon/ui_danIcon${item.type}${pill.place}.png`)
    icon.addListener(this, this.eat, this.press, this.hideTip, this.move)
    this.update()
  }

  update() {
    const { owner, isLook } = this
    const { place } = this.pill
    const { owned, eaten, most } = this.count()
    owner.setTexts({ [`numLabel${place}`]: owned > 0 && !isLook ? owned : '' })
    owner.reveal(owned > 0 && !isLook, `numBg${place}`)
    const isUsable = owned > 0 && eaten < most && !isLook
    if (isUsable === (this.glow !== null)) return
    this.glow = isUsable ? this.addOwn(new OpacityEffect(GLOW.frame, GLOW.speed)) : this.drop(this.glow)
  }

  private count() {
    const { type, starCount, qiangNeng, wuxing } = this.item
    const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(type, starCount)
    const isPotential = this.pill === potential
    const id = (isPotential ? stage?.qianNengId : stage?.wuxingId) ?? 0
    const most = (isPotential ? stage?.qianNengMax : stage?.wuxingMax) ?? 0
    const eaten = isPotential ? qiangNeng : wuxing
    const owned = gameData.itemInfoList.getCountByTempId(id)
    return { id, most, eaten, owned, usable: this.isLook ? 0 : Math.min(owned, most - eaten) }
  }

  private eat() {
    const { usable } = this.count()
    if (usable <= 0) return
    const { type } = this.item
    sendOnce(this, {
      what: `pills ${type} ${this.pill.kind}`,
      button: this.owner.find(`danIcon${this.pill.place}`),
      send: () => facade.fashionMessageSender.sendUseQnWx(type, this.pill.kind, usable),
    })
  }

  private press(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    const { id, usable, eaten, most } = this.count()
    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    if (usable > 0 || !template) return
    this.downPos = point
    this.isTipShown = true
    const mode = this.isLook ? LOOK_MODE : 0
    facade.tipsManager.showDanTempFlashTip(template, this.item.type, eaten, most, point, mode)
  }

  private move(_icon: Node, _phase: TouchPhase, { x, y }: Readonly<Point>) {
    if (this.downPos.x - x > STRAY || this.downPos.y - y > STRAY) this.hideTip()
  }

  /** Also when the pill has become usable under the finger. */
  private hideTip() {
    if (this.isTipShown) facade.tipsManager.hideFlashTip()
    this.isTipShown = false
  }
}
