import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Point } from '../../engine/geometry'
import type { BatchEffect } from '../../render/BatchEffect'
import { FabaoFlyBehavior } from '../FabaoFlyBehavior'
import { addToMapLayer, MapEffectLayer } from '../mapEffects'

const { style_FaBao, style_ShenJian, style_ZhengLing } = CommonStaticType

interface FollowerKind {
  /** One of `CommonStaticType.style_…`: the kind of upgrade whose stage decides how the effect looks. */
  style: number
  layer: MapEffectLayer
  /** Offset from the player in map coordinates, with y downwards. */
  place: Readonly<Point>
  /** By default the scale in the effect's table row. */
  scale?: number
  /** At which height the up and down motion starts; missing for effects that lie on the ground. */
  hoverOffset?: number
}

/** A magic treasure (法宝), a flying sword (神剑) and a circle on the ground (阵灵). The first two hover out of phase. */
export const followerKinds = {
  fabao: {
    style: style_FaBao,
    layer: MapEffectLayer.hoveringTreasures,
    place: { x: 100, y: -120 },
    scale: 0.5,
    hoverOffset: 14,
  },
  shenJian: {
    style: style_ShenJian,
    layer: MapEffectLayer.hoveringTreasures,
    place: { x: -100, y: -120 },
    scale: 0.5,
    hoverOffset: -14,
  },
  zhengLing: { style: style_ZhengLing, layer: MapEffectLayer.circlesOnGround, place: { x: 0, y: 0 } },
} as const satisfies Record<string, FollowerKind>

/** An effect that accompanies a player. It looks better with each stage to which the player upgrades it. */
export class PlayerFollower {
  private stage = 0
  private effect: BatchEffect | null = null
  private hoverBehavior: FabaoFlyBehavior | null = null
  private isShown = false
  private x = 0
  private y = 0

  constructor(private readonly kind: FollowerKind) {}

  /** 0 removes the effect. */
  setStage(stage: number) {
    if (stage === this.stage) return
    this.clear()
    this.stage = stage
    if (stage > 0) this.createEffect()
  }

  /** `x` and `y` are the player's position. */
  move(x: number, y: number) {
    this.x = x + this.kind.place.x
    this.y = y + this.kind.place.y
    this.updatePosition()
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
    this.hoverBehavior?.dispose()
    this.hoverBehavior = null
    this.effect?.dispose()
    this.effect = null
  }

  private createEffect() {
    const { style, layer, scale, hoverOffset } = this.kind
    const row = gameData.allTemplates.advanceTemplateList.getStageInfo(style, this.stage)
    if (!row) return
    const effect = facade.effectManager.make(row.figureId, { isOnMap: true, scale, autoDispose: false })
    if (!effect) return
    this.effect = effect
    if (hoverOffset !== undefined) {
      this.hoverBehavior = new FabaoFlyBehavior()
      this.hoverBehavior.init(effect, 0, hoverOffset)
    }
    addToMapLayer(effect, layer)
    if (!this.isShown) effect.removeFromContainer()
    this.updatePosition()
    effect.play()
  }

  private updatePosition() {
    if (this.hoverBehavior) this.hoverBehavior.move(this.x, this.y)
    else this.effect?.move(this.x, this.y)
  }
}
