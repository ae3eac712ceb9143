import { gameData } from '../../../core/roots'
import type { BatchEffect } from '../../../render/BatchEffect'
import { showEffect } from '../../../ui/common/showEffect'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { soulPoints } from '../soulPoints'

/** What lights a point in each round, from the first on. */
const LIGHTS = [40, 41, 42, 43, 44, 39]
const LIGHT_ORDER = 99

const RING = 'selectImg'
/** The ring breathes, in percent of its size. */
const BREATH = { from: 82, least: 80, most: 120, step: 2 }

interface Light {
  id: number
  effect: BatchEffect | null
}

/** The eight points of a soul, lit one by one in each round, and the ring around the next one. */
export class Constellation {
  private readonly lights: Light[] = []
  private size = BREATH.from
  private step = BREATH.step

  constructor(private readonly owner: QVNode) {
    owner.eachFrame(() => this.breathe())
  }

  show(type: number, level: number, isTop: boolean) {
    const points = soulPoints[type] ?? []
    const perRound = gameData.allTemplates.hunPoTemplateList.getLevelPerRound()
    const lit = level % perRound
    const round = Math.floor(level / perRound)
    // Those that are not lit again yet shine as the last round has left them.
    points.forEach(([x, y], i) => {
      this.light(i, LIGHTS[i < lit ? round : round - 1] ?? 0, x, y)
    })
    this.owner.reveal(!isTop, RING)
    const next = points[lit]
    if (next) this.owner.find(RING).setPosition(...next)
  }

  private light(index: number, id: number, x: number, y: number) {
    const { owner } = this
    const former = this.lights[index]
    if (former?.id === id) {
      former.effect?.move(x, y)
      return
    }
    owner.drop(former?.effect)
    const effect = id > 0 ? showEffect(owner, owner, id, { x, y, zOrder: LIGHT_ORDER }) : null
    this.lights[index] = { id, effect }
  }

  private breathe() {
    if (this.size === BREATH.least || this.size === BREATH.most) this.step = -this.step
    this.size += this.step
    this.owner.find(RING).setScale(this.size / 100)
  }
}
