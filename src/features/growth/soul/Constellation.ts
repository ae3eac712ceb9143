import { gameData } from '../../../core/roots'
import type { BatchEffect } from '../../../render/BatchEffect'
import { showEffect } from '../../../ui/common/showEffect'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { soulPoints } from '../soulPoints'

/** The ids of the effects that mark the lit points of each round. */
const EFFECT_BY_ROUND = [40, 41, 42, 43, 44, 39]
const NO_EFFECT = 0
const LIGHT_Z_ORDER = 99

const RING = 'selectImg'
/** The ring shrinks and grows between these sizes, in percent. `step` is the change in each frame. */
const PULSE = { start: 82, min: 80, max: 120, step: 2 }

/** The light on a point of the constellation. */
interface Light {
  /** `NO_EFFECT` while the point is dark. */
  effectId: number
  effect: BatchEffect | null
}

/**
 * The constellation of a soul. Each level lights one of its eight points, and a pulsing ring marks the next one. After
 * the last point the next round begins, with another effect.
 */
export class Constellation {
  private readonly lights: Light[] = []
  private ringSize = PULSE.start
  private ringGrowthPerFrame = PULSE.step

  constructor(private readonly owner: QVNode) {
    owner.eachFrame(() => this.pulseRing())
  }

  show(type: number, level: number, isMaxLevel: boolean) {
    const points = soulPoints[type] ?? []
    const levelsPerRound = gameData.allTemplates.hunPoTemplateList.getLevelPerRound()
    const pointsOfRound = level % levelsPerRound
    const round = Math.floor(level / levelsPerRound)
    points.forEach(([x, y], i) => {
      // Points that this round has not reached yet keep the effect of the previous round.
      const lastRound = i < pointsOfRound ? round : round - 1
      this.lightPoint(i, EFFECT_BY_ROUND[lastRound] ?? NO_EFFECT, x, y)
    })
    this.owner.reveal(!isMaxLevel, RING)
    const nextPoint = points[pointsOfRound]
    if (nextPoint) this.owner.find(RING).setPosition(...nextPoint)
  }

  private lightPoint(index: number, effectId: number, x: number, y: number) {
    const { owner } = this
    const previous = this.lights[index]
    if (previous?.effectId === effectId) {
      previous.effect?.move(x, y)
      return
    }
    owner.drop(previous?.effect)
    const isLit = effectId !== NO_EFFECT
    const effect = isLit ? showEffect(owner, owner, effectId, { x, y, zOrder: LIGHT_Z_ORDER }) : null
    this.lights[index] = { effectId, effect }
  }

  private pulseRing() {
    if (this.ringSize === PULSE.min || this.ringSize === PULSE.max)
      this.ringGrowthPerFrame = -this.ringGrowthPerFrame
    this.ringSize += this.ringGrowthPerFrame
    this.owner.find(RING).setScale(this.ringSize / 100)
  }
}
