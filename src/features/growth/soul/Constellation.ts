import { gameData } from '../../../core/roots'
import type { BatchEffect } from '../../../render/BatchEffect'
import { showEffect } from '../../../ui/common/showEffect'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { soulPoints } from '../soulPoints'

/** The effect that marks a lit point, by round. */
const EFFECT_BY_ROUND = [40, 41, 42, 43, 44, 39]
const LIGHT_Z_ORDER = 99

const RING = 'selectImg'
/** The ring shrinks and grows between these sizes, in percent. */
const PULSE = { start: 82, min: 80, max: 120, step: 2 }

interface Light {
  id: number
  effect: BatchEffect | null
}

/**
 * The constellation of a soul. Each level lights one of its eight points, and a pulsing ring marks the next one. After
 * the last point the next round begins, with another effect.
 */
export class Constellation {
  private readonly lights: Light[] = []
  private ringSize = PULSE.start
  private ringStep = PULSE.step

  constructor(private readonly owner: QVNode) {
    owner.eachFrame(() => this.pulse())
  }

  show(type: number, level: number, isTop: boolean) {
    const points = soulPoints[type] ?? []
    const levelsPerRound = gameData.allTemplates.hunPoTemplateList.getLevelPerRound()
    const litPoints = level % levelsPerRound
    const round = Math.floor(level / levelsPerRound)
    points.forEach(([x, y], i) => {
      // Points that this round has not reached yet keep the effect of the previous round.
      const lastRound = i < litPoints ? round : round - 1
      this.lightPoint(i, EFFECT_BY_ROUND[lastRound] ?? 0, x, y)
    })
    this.owner.reveal(!isTop, RING)
    const next = points[litPoints]
    if (next) this.owner.find(RING).setPosition(...next)
  }

  private lightPoint(index: number, id: number, x: number, y: number) {
    const { owner } = this
    const previous = this.lights[index]
    if (previous?.id === id) {
      previous.effect?.move(x, y)
      return
    }
    owner.drop(previous?.effect)
    const effect = id > 0 ? showEffect(owner, owner, id, { x, y, zOrder: LIGHT_Z_ORDER }) : null
    this.lights[index] = { id, effect }
  }

  private pulse() {
    if (this.ringSize === PULSE.min || this.ringSize === PULSE.max) this.ringStep = -this.ringStep
    this.ringSize += this.ringStep
    this.owner.find(RING).setScale(this.ringSize / 100)
  }
}
