import { ClippingNode } from '../engine/ClippingNode'
import { engine } from '../engine/engine'
import type { Point, Rect, Size } from '../engine/geometry'
import type { Node } from '../engine/Node'
import { ProgressTimer } from '../engine/ProgressTimer'
import type { Sprite } from '../engine/Sprite'
import { assert } from './assert'

/** A node that knows whether it was given back. */
export interface Releasable {
  dispose?(): void
  ___release?: boolean
}

const nothing = () => {}

/** Makes what is shown. Who asks for a node holds it and gives it back through `release`. */
export class DisplayFactory {
  readonly textureCache = engine.textures
  readonly spriteFrameCache = engine.frames

  /** Centre, the three at the top, left and right centre, the two lower corners, bottom centre. */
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

  newClippingNode() {
    return this.hold(new ClippingNode())
  }

  /** Shows a part of the sprite's picture, which must have arrived. */
  newProgressTimer(sprite: Sprite, kind: ProgressTimer['kind'] = 'radial') {
    const frame = assert(
      sprite.getSpriteFrame(),
      'DisplayFactory.newProgressTimer: the sprite has no picture',
    )
    if (!frame) return null
    const timer = new ProgressTimer(frame)
    timer.kind = kind
    return this.hold(timer)
  }

  /** The last step of every `dispose`, after which another `dispose` does nothing. */
  release(node: (Node & Releasable) | null | undefined) {
    if (!node) return
    node.removeFromParent()
    node.dispose = nothing
    node.___release = true
    node.release()
  }

  releaseTexture(path: string) {
    this.textureCache.remove(path)
  }

  /** Takes the frames that a list named out of the memory. */
  releasePlist(plistPath: string) {
    this.spriteFrameCache.removeList(plistPath)
  }

  isFileExist(path: string) {
    return engine.files.exists(path)
  }

  private hold<T extends Node>(node: T) {
    node.retain()
    return node
  }
}
