import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Point } from '../../engine/geometry'
import type { BatchEffect } from '../../render/BatchEffect'
import { FabaoFlyBehavior } from '../FabaoFlyBehavior'

const { style_FaBao, style_ShenJian, style_ZhengLing, source_clearOneM } = CommonStaticType

interface FollowerKind {
  /** The advance type whose stages look like this. */
  style: number
  /** As `LayerManager.getBatchNodeByType` counts. */
  layer: number
  /** From the player's place, as the map counts. */
  place: Readonly<Point>
  /** Without one its own. */
  scale?: number
  /** Where its way up and down begins; what lies on the ground has none. */
  hover?: number
}

/** A floating treasure, a floating sword and a circle on the ground. The two that float never move as one. */
export const followerKinds = {
  fabao: { style: style_FaBao, layer: 3, place: { x: 100, y: -120 }, scale: 0.5, hover: 14 },
  shenJian: { style: style_ShenJian, layer: 3, place: { x: -100, y: -120 }, scale: 0.5, hover: -14 },
  zhengLing: { style: style_ZhengLing, layer: 2, place: { x: 0, y: 0 } },
} as const satisfies Record<string, FollowerKind>

/** Something that accompanies a player and grows more splendid with the stage that he raised it to. */
export class PlayerFollower {
  private stage = 0
  private effect: BatchEffect | null = null
  private behavior: FabaoFlyBehavior | null = null
  private isShown = false
  private x = 0
  private y = 0

  constructor(private readonly kind: FollowerKind) {}

  /** 0 is none. */
  setStage(stage: number) {
    if (stage === this.stage) return
    this.clear()
    this.stage = stage
    if (stage > 0) this.create()
  }

  /** The player's place. */
  move(x: number, y: number) {
    this.x = x + this.kind.place.x
    this.y = y + this.kind.place.y
    this.place()
  }

  show() {
    this.isShown = true
    this.effect?.addToContainer()
  }

  hide() {
    this.isShown = false
    this.effect?.removeFromContainer()
  }

  clear() {
    this.stage = 0
    this.behavior?.dispose()
    this.behavior = null
    this.effect?.dispose()
    this.effect = null
  }

  private create() {
    const { style, layer, scale, hover } = this.kind
    const row = gameData.allTemplates.advanceTemplateList.getStageInfo(style, this.stage)
    if (!row) return
    const { effectManager, layerManager } = facade
    const effect = effectManager.create(row.figureId, true, null, false, scale, false, source_clearOneM)
    if (!effect) return
    this.effect = effect
    if (hover !== undefined) {
      this.behavior = new FabaoFlyBehavior()
      this.behavior.init(effect, 0, hover)
    }
    effect.addTo(layerManager.getBatchNodeByType(effect.getPath(), layer))
    if (!this.isShown) effect.removeFromContainer()
    this.place()
    effect.play()
  }

  private place() {
    if (this.behavior) this.behavior.move(this.x, this.y)
    else this.effect?.move(this.x, this.y)
  }
}
