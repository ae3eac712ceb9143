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
  /** Distance of the text below the icon's centre. */
  textDrop: number
  /** Distance of the background below the icon's centre. */
  boardDrop: number
}

/** Where a badge is: below the icon, on its lower edge, or across its middle. */
export const BadgeStyle = { below: 0, onEdge: 1, acrossIcon: 2 } as const
type BadgeStyle = (typeof BadgeStyle)[keyof typeof BadgeStyle]

const BAR_BACKGROUND = { frame: 'bar/ui_bar18.png', scale: [0.7, 0.9] } as const
const badgeLooks: Readonly<Record<BadgeStyle, BadgeLook>> = {
  [BadgeStyle.below]: { ...BAR_BACKGROUND, color: ColorType.lightGreen, textDrop: 40, boardDrop: 40 },
  [BadgeStyle.onEdge]: {
    frame: 'flag/ui_timeBg.png',
    scale: [1, 1],
    color: ColorType.yellow,
    textDrop: 29,
    boardDrop: 31,
  },
  [BadgeStyle.acrossIcon]: { ...BAR_BACKGROUND, color: ColorType.yellow, textDrop: 7, boardDrop: 7 },
}

const TEXT_SCALE = 0.9
const LOCKED_COLOR: Readonly<Color> = { r: 175, g: 175, b: 175 }
/** In degrees. */
const ROTATION_PER_FRAME = 5

/** A short text or a countdown on the icon. */
interface Badge {
  text: NumberView
  board: QVSprite
  /** Null until the first text is shown. */
  style: BadgeStyle | null
  /** One of `TimeFormat`. The first countdown sets it, and later ones keep it until a fixed text is shown. */
  timeFormat: number | null
  countDown: Disposable | null
}

/** An icon that can glow, show a badge, and be locked until the player reaches a level. */
export class MenuIcon extends MenuBaseIcon {
  private effect: (Node & Disposable) | null = null
  private badge: Badge | null = null
  /** False while the icon is locked. */
  private isOpen = true
  /** The event that the icon stands for, one of `TimedEvent`, or 0. */
  private actType = 0

  /** Shows or hides a glow that turns behind the icon. */
  setEffect(value: boolean) {
    if (value === this.hasEffect) return
    this.effect = value ? this.addEffect() : this.removePart(this.effect)
  }

  get hasEffect() {
    return this.effect !== null
  }

  createEffect(): Node & Disposable {
    return new RotationEffect('effect/effect_10.png', ROTATION_PER_FRAME)
  }

  private addEffect() {
    return this.addPart(this.createEffect(), facade.layerManager.mainMenuBgContainer, IconZOrder.board)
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
    badge.timeFormat = null
    badge.text.setString(content)
  }

  /** Starts a countdown. If no time is left, the icon of an event may be disposed when this returns. */
  setTime(form: number, seconds: number, style: BadgeStyle = BadgeStyle.below, callback?: () => unknown) {
    const badge = this.getBadge(style)
    badge.timeFormat ??= form
    badge.countDown = this.belongings.countDown(badge.text, seconds, {
      format: badge.timeFormat,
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
    this.badge ??= this.addBadge()
    if (style !== this.badge.style) this.setBadgeStyle(this.badge, style)
    return this.badge
  }

  private addBadge(): Badge {
    const { mainMenuContainer } = facade.layerManager
    const board = this.addPart(new QVSprite(), mainMenuContainer, IconZOrder.board)
    const text = this.addPart(new NumberView(), mainMenuContainer, IconZOrder.text)
    text.setType(0, null, TEXT_SCALE)
    return { text, board, style: null, timeFormat: null, countDown: null }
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

  /** Unlocks or locks the icon. `level` is the one that unlocks it. */
  setIsOpen(value: boolean, level: number) {
    if (value === this.isOpen) return
    this.isOpen = value
    if (value) this.showUnlocked()
    else this.showLocked(level)
  }

  private showUnlocked() {
    this.picture.color = ColorType.white
    this.clearBadge()
  }

  private showLocked(level: number) {
    this.picture.color = LOCKED_COLOR
    this.setShowPop(false)
    this.setEffect(false)
    // `NumberView` draws the letter l as 级开启, "unlocked at this level"
    this.setLabel(`${level}l`, BadgeStyle.acrossIcon)
  }

  override getIsOpen() {
    return this.isOpen
  }
}
