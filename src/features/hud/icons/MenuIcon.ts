import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Color } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { NumberView } from '../../../ui/common/NumberView'
import { RotationEffect } from '../../../ui/common/RotationEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { IconZOrder, MenuBaseIcon } from './MenuBaseIcon'

interface BadgeLook {
  frame: string
  scale: readonly [x: number, y: number]
  color: Readonly<Color>
  /** Distance of the text below the icon's center. */
  textDrop: number
  /** Distance of the background below the icon's center. */
  boardDrop: number
}

const BAR = { frame: 'bar/ui_bar18.png', scale: [0.7, 0.9] } as const
const badgeLooks: readonly [BadgeLook, BadgeLook, BadgeLook] = [
  { ...BAR, color: ColorType.lightGreen, textDrop: 40, boardDrop: 40 },
  { frame: 'flag/ui_timeBg.png', scale: [1, 1], color: ColorType.yellow, textDrop: 29, boardDrop: 31 },
  { ...BAR, color: ColorType.yellow, textDrop: 7, boardDrop: 7 },
]

export const BadgeStyle = { below: 0, onEdge: 1, acrossIcon: 2 } as const
type BadgeStyle = (typeof BadgeStyle)[keyof typeof BadgeStyle]

const TEXT_SCALE = 0.9
const LOCKED_COLOR: Readonly<Color> = { r: 175, g: 175, b: 175 }
/** In degrees. */
const ROTATION_PER_FRAME = 5

/** A short text or a countdown on the icon. */
interface Badge {
  text: NumberView
  board: QVSprite
  style: BadgeStyle
  /** One of `TimeFormat`. The first countdown sets it, and later ones keep it until a fixed text is shown. */
  form: number | null
  countDown: Disposable | null
}

/** An icon that can glow, show a badge, and be locked until the player reaches a level. */
export class MenuIcon extends MenuBaseIcon {
  private effect: (Node & Disposable) | null = null
  private badge: Badge | null = null
  private isOpen = true
  /** The event that the icon stands for, one of `TimedEvent`, or 0. */
  private actType = 0

  /** Shows or hides a glow that turns behind the icon. */
  setEffect(value: boolean) {
    if (value === (this.effect !== null)) return
    if (this.effect) {
      this.effect = this.removePart(this.effect)
      return
    }
    const { mainMenuBgContainer } = facade.layerManager
    this.effect = this.addPart(this.createEffect(), mainMenuBgContainer, IconZOrder.board)
  }

  get hasEffect() {
    return this.effect !== null
  }

  createEffect(): Node & Disposable {
    return new RotationEffect('effect/effect_10.png', ROTATION_PER_FRAME)
  }

  setActType(actType: number) {
    this.actType = actType
  }

  getActType() {
    return this.actType
  }

  // ---- the badge

  /** Shows a text of letters that `NumberView` can draw. Without a text the badge is removed. */
  setLabel(content?: string | number | null, style: BadgeStyle = BadgeStyle.below) {
    if (content === undefined || content === null || content === '') {
      this.clearBadge()
      return
    }
    const badge = this.getBadge(style)
    badge.countDown = this.belongings.drop(badge.countDown)
    badge.form = null
    badge.text.setString(content)
  }

  /** Starts a countdown. If no time is left, the icon of an event may be disposed when this returns. */
  setTime(form: number, seconds: number, style: BadgeStyle = BadgeStyle.below, callback?: () => unknown) {
    const badge = this.getBadge(style)
    badge.form ??= form
    badge.countDown = this.belongings.countDown(badge.text, seconds, {
      format: badge.form,
      onEnd: () => {
        callback?.()
        if (this.actType > 0) gameData.activityIconList.removeTimingIcon(this.actType)
      },
    })
  }

  getLabel() {
    return this.badge?.text.text ?? ''
  }

  private getBadge(style: BadgeStyle) {
    const { mainMenuContainer } = facade.layerManager
    if (!this.badge) {
      const text = new NumberView()
      text.setType(0, null, TEXT_SCALE)
      const board = new QVSprite()
      this.addPart(board, mainMenuContainer, IconZOrder.board)
      this.addPart(text, mainMenuContainer, IconZOrder.text)
      this.badge = { text, board, style, form: null, countDown: null }
      this.setBadgeStyle(this.badge, style)
    } else if (style !== this.badge.style) this.setBadgeStyle(this.badge, style)
    return this.badge
  }

  private setBadgeStyle(badge: Badge, style: BadgeStyle) {
    const { frame, scale, color, textDrop, boardDrop } = badgeLooks[style]
    badge.style = style
    badge.board.setFrame(frame)
    badge.board.setScale(...scale)
    badge.text.setColor(color)
    this.movePart(badge.text, 0, -textDrop)
    this.movePart(badge.board, 0, -boardDrop)
  }

  private clearBadge() {
    if (!this.badge) return
    this.belongings.drop(this.badge.countDown)
    this.removePart(this.badge.text)
    this.removePart(this.badge.board)
    this.badge = null
  }

  // ---- the lock

  /** A locked icon is grey and shows the level that unlocks it. */
  setIsOpen(value: boolean, level: number) {
    if (value === this.isOpen) return
    this.isOpen = value
    this.picture.color = value ? ColorType.white : LOCKED_COLOR
    if (value) {
      this.clearBadge()
      return
    }
    this.setShowPop(false)
    this.setEffect(false)
    // `NumberView` draws the letter l as 级开启, "unlocked at this level"
    this.setLabel(`${level}l`, BadgeStyle.acrossIcon)
  }

  override getIsOpen() {
    return this.isOpen
  }
}
