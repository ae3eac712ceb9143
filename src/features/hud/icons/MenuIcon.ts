import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Color } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { NumberView } from '../../../ui/common/NumberView'
import { RotationEffect } from '../../../ui/common/RotationEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { MenuBaseIcon, Order } from './MenuBaseIcon'

/** How a badge looks and where it stands, below the icon's middle. */
interface Style {
  frame: string
  scale: readonly [x: number, y: number]
  color: Readonly<Color>
  textDrop: number
  boardDrop: number
}

const BAR = { frame: 'bar/ui_bar18.png', scale: [0.7, 0.9] } as const
const styles: readonly [Style, Style, Style] = [
  { ...BAR, color: ColorType.lightGreen, textDrop: 40, boardDrop: 40 },
  { frame: 'flag/ui_timeBg.png', scale: [1, 1], color: ColorType.yellow, textDrop: 29, boardDrop: 31 },
  { ...BAR, color: ColorType.yellow, textDrop: 7, boardDrop: 7 },
]

export const BadgeStyle = { below: 0, onEdge: 1, acrossIcon: 2 } as const
type BadgeStyle = (typeof BadgeStyle)[keyof typeof BadgeStyle]

const TEXT_SCALE = 0.9
const LOCKED: Readonly<Color> = { r: 175, g: 175, b: 175 }
/** In degrees a frame. */
const TURN = 5

interface Badge {
  text: NumberView
  board: QVSprite
  style: BadgeStyle
  /** Of the count-down that runs; it stays until a fixed text takes its place. */
  form: number | null
  countDown: Disposable | null
}

/** An icon that can glow, carry a short text or a count-down, and be locked by level. */
export class MenuIcon extends MenuBaseIcon {
  private effect: (Node & Disposable) | null = null
  private badge: Badge | null = null
  private isOpen = true
  /** The timed activity that it stands for, or 0. */
  private actType = 0

  /** A light turns behind it. */
  setEffect(value: boolean) {
    if (value === (this.effect !== null)) return
    if (this.effect) this.effect = this.detach(this.effect)
    else this.effect = this.attach(this.createEffect(), facade.layerManager.mainMenuBgContainer, Order.board)
  }

  get hasEffect() {
    return this.effect !== null
  }

  createEffect(): Node & Disposable {
    return new RotationEffect('effect/effect_10.png', TURN)
  }

  setActType(actType: number) {
    this.actType = actType
  }

  getActType() {
    return this.actType
  }

  // ---- the badge

  /** A short text, in the letters that `NumberView` can draw; without one the badge goes. */
  setLabel(content?: string | number | null, style: BadgeStyle = BadgeStyle.below) {
    if (content === undefined || content === null || content === '') {
      this.clearBadge()
      return
    }
    const badge = this.makeBadge(style)
    badge.countDown = this.belongings.drop(badge.countDown)
    badge.form = null
    badge.text.setString(content)
  }

  /** Counts down. The icon may be gone when this returns, since the end of its time can end it. */
  setTime(form: number, seconds: number, style: BadgeStyle = BadgeStyle.below, callback?: () => unknown) {
    const badge = this.makeBadge(style)
    badge.form ??= form
    badge.countDown = this.belongings.countDown(badge.text, seconds, {
      form: badge.form,
      onEnd: () => {
        callback?.()
        if (this.actType > 0) gameData.activityIconList.removeTimingIcon(this.actType)
      },
    })
  }

  getLabel() {
    return this.badge?.text.text ?? ''
  }

  private makeBadge(style: BadgeStyle) {
    const { mainMenuContainer } = facade.layerManager
    if (!this.badge) {
      const text = new NumberView()
      text.setType(0, null, TEXT_SCALE)
      const board = new QVSprite()
      this.attach(board, mainMenuContainer, Order.board)
      this.attach(text, mainMenuContainer, Order.text)
      this.badge = { text, board, style, form: null, countDown: null }
      this.setStyle(this.badge, style)
    } else if (style !== this.badge.style) this.setStyle(this.badge, style)
    return this.badge
  }

  private setStyle(badge: Badge, style: BadgeStyle) {
    const { frame, scale, color, textDrop, boardDrop } = styles[style]
    badge.style = style
    badge.board.setFrame(frame)
    badge.board.setScale(...scale)
    badge.text.setColor(color)
    this.shift(badge.text, 0, -textDrop)
    this.shift(badge.board, 0, -boardDrop)
  }

  private clearBadge() {
    if (!this.badge) return
    this.belongings.drop(this.badge.countDown)
    this.detach(this.badge.text)
    this.detach(this.badge.board)
    this.badge = null
  }

  // ---- the lock

  /** A locked icon is grey and shows the level that opens it. */
  setIsOpen(value: boolean, level: number) {
    if (value === this.isOpen) return
    this.isOpen = value
    this.picture.color = value ? ColorType.white : LOCKED
    if (value) {
      this.clearBadge()
      return
    }
    this.setShowPop(false)
    this.setEffect(false)
    this.setLabel(`${level}l`, BadgeStyle.acrossIcon)
  }

  override getIsOpen() {
    return this.isOpen
  }
}
