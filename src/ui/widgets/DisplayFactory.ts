import { assert } from '../../core/assert'
import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { ClippingNode } from '../../engine/ClippingNode'
import { engine } from '../../engine/engine'
import type { Color, Point, Rect, Size } from '../../engine/geometry'
import type { Alignment } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { ProgressTimer } from '../../engine/ProgressTimer'
import type { Sprite } from '../../engine/Sprite'
import { RichLabel } from '../common/RichLabel'
import type { ArmatureRenderer } from './Armature'
import { ArmatureView } from './ArmatureView'
import { QVDrawNode } from './QVDrawNode'
import { QVImageView } from './QVImageView'
import { QVLabel } from './QVLabel'
import { QVNode } from './QVNode'
import { QVProgressBar } from './QVProgressBar'
import { QVSprite } from './QVSprite'
import { QVTextField } from './QVTextField'

/** A node that remembers whether it was released. */
export interface Releasable {
  dispose?(): void
  ___release?: boolean
}

const doNothing = () => {}

/** Creates nodes and widgets. The caller must dispose them, or pass them to `release` if they have no `dispose`. */
export class DisplayFactory {
  readonly textureCache = engine.textures
  readonly spriteFrameCache = engine.frames
  /** The skeletal animation library. Only native builds have one. */
  armatures?: ArmatureRenderer

  /** In this order: centre, top left, top, top right, left, right, bottom left, bottom right, bottom. */
  readonly anchorPoints: readonly Readonly<Point>[] = [
    { x: 0.5, y: 0.5 },
    { x: 0, y: 1 },
    { x: 0.5, y: 1 },
    { x: 1, y: 1 },
    { x: 0, y: 0.5 },
    { x: 1, y: 0.5 },
    { x: 0, y: 0 },
    { x: 1, y: 0 },
    { x: 0.5, y: 0 },
  ]

  newPoint(x = 0, y = 0): Point {
    return { x, y }
  }

  newSize(width = 0, height = 0): Size {
    return { width, height }
  }

  newRect(x = 0, y = 0, width = 0, height = 0): Rect {
    return { x, y, width, height }
  }

  newQVNode() {
    return new QVNode()
  }

  newQVSprite() {
    return new QVSprite()
  }

  newQVImageView() {
    return new QVImageView()
  }

  newQVDrawNode() {
    return new QVDrawNode()
  }

  /** Creates a label in the default text colour. Without a size its box has the size of the text. */
  newQVLabel(fontSize = 20, isShadow = false, size?: Readonly<Size>) {
    const label = new QVLabel('', fontSize)
    label.fontName = gameData.defaultFontName
    label.color = ColorType.system
    if (size) label.setDimensions(size.width, size.height)
    if (isShadow) label.setShadow(ColorType.black, 1, -1)
    return label
  }

  /** Without a text, `setString` must be called later. */
  newRichLabel(width?: number, text?: string | null, color?: Readonly<Color> | null, align?: Alignment) {
    const label = new RichLabel(width, align)
    if (color) label.setTextColor(color)
    if (text) label.setString(text)
    return label
  }

  newQVTextField(
    size: Readonly<Size>,
    maxLength: number,
    fontSize = 22,
    _isPassword = false,
    color: Readonly<Color> = ColorType.white,
    placeHolder = getText('common.inputDefalut'),
  ) {
    const field = new QVTextField()
    field.setAnchorPoint(0, 0.5)
    field.setContentSize(size.width, size.height)
    field.maxLength = maxLength
    field.fontSize = fontSize
    field.fontName = gameData.defaultFontName
    field.placeHolder = placeHolder
    field.color = color
    return field
  }

  newQVProgressBar(frameName: string, width: number) {
    const bar = new QVProgressBar()
    bar.initUI(frameName, 1, width)
    return bar
  }

  newClippingNode() {
    return this.retain(new ClippingNode())
  }

  /** Creates a timer that shows a part of the sprite's picture. The picture must already be loaded. */
  newProgressTimer(sprite: Sprite, kind: ProgressTimer['kind'] = 'radial') {
    const frame = assert(
      sprite.getSpriteFrame(),
      'DisplayFactory.newProgressTimer: the sprite has no picture',
    )
    if (!frame) return null
    const timer = new ProgressTimer(frame)
    timer.kind = kind
    return this.retain(timer)
  }

  newArmature(name: string) {
    const armature = this.getArmatureRenderer()?.newArmature(name)
    return armature ? this.retain(armature) : null
  }

  newSkin(picPath: string) {
    const skin = this.getArmatureRenderer()?.newSkin(picPath)
    return skin ? this.retain(skin) : null
  }

  /** Returns null in builds without skeletal animation, and also without a callback. */
  newAnima(fileName: string, callback?: ((eventName: string) => unknown) | null, callTarget?: unknown) {
    if (!gameData.gameConfig.isNative || !callback || !callTarget) return null
    return new ArmatureView(fileName, callback, callTarget)
  }

  /** The last step of every `dispose`. It turns later calls of `dispose` into no-ops. */
  release(node: (Node & Releasable) | null | undefined) {
    if (!node) return
    node.removeFromParent()
    node.dispose = doNothing
    node.___release = true
    node.release()
  }

  releaseTexture(path: string) {
    this.textureCache.remove(path)
  }

  /** Removes all frames of a sprite sheet from memory. */
  releasePlist(plistPath: string) {
    this.spriteFrameCache.removeList(plistPath)
  }

  isFileExist(path: string) {
    return engine.files.exists(path)
  }

  private getArmatureRenderer() {
    return gameData.gameConfig.isNative ? this.armatures : undefined
  }

  private retain<T extends Node>(node: T) {
    node.retain()
    return node
  }
}
