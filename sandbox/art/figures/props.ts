import { type Mesh, makeMaterial } from '../solid/Mesh'
import { add, cross, curve, lerp, multiply, normalize, type Vec } from '../solid/vector'
import type { Pose } from './pose'

/** What NPCs and monsters hold. Players' weapons are layers of their own. */
export type Prop = 'staff' | 'hammer' | 'basket' | 'scroll' | 'axe' | 'gourd'

const WOOD = makeMaterial('#6b4a30', 0.2)
const GOLD = makeMaterial('#e0ab45', 1.1)

/**
 * The two crescent blades of an axe, narrow at the shaft and sharp at the edge. `at` converts a distance along the
 * shaft and one away from it into a place.
 */
export function addAxeBlades(mesh: Mesh, at: (up: number, aside: number) => Vec, size: number) {
  const steel = makeMaterial('#c3ccd2', 1.3)
  for (const side of [-1, 1]) {
    const row = (part: number): Vec[] => {
      const root = at(part * size * 0.32, side * size * 0.08)
      const tip = at(part * size * 0.92, side * size * (1 - part * part * 0.26))
      return [root, lerp(root, tip, 0.72), tip]
    }
    mesh.surface([-1, -0.6, -0.2, 0.2, 0.6, 1].map(row), around => (around > 0.5 ? steel : GOLD))
  }
}

/** The hand that holds a prop. */
interface Grip {
  pose: Pose
  hand: Vec
  /** The place at a distance from the hand, upwards unless another direction is given. */
  along(distance: number, way?: Vec): Vec
}

const props: Readonly<Record<Prop, (mesh: Mesh, grip: Grip) => void>> = {
  staff(mesh, { along }) {
    mesh.sweep(
      curve([along(-44), along(10), along(46), add(along(56), [0, 0, 5]), add(along(52), [0, 0, 11])], 4),
      [1.7, 1.9, 2.4, 1.8],
      WOOD,
      { segments: 9 },
    )
    const gourd = add(along(46), [0, -8, 9])
    mesh.ball(gourd, [4.6, 4.8, 4.6], makeMaterial('#d99a4a', 0.6), { segments: 12, rows: 8 })
    mesh.ball(add(gourd, [0, 6, 0]), [2.9, 3.1, 2.9], makeMaterial('#d99a4a', 0.6), { segments: 10, rows: 7 })
  },
  hammer(mesh, { along, pose }) {
    mesh.sweep([along(-8, pose.fan), along(22, pose.fan)], [1.7], WOOD, { segments: 8 })
    mesh.box(along(25, pose.fan), [5, 5, 9], makeMaterial('#7c868c', 1), [20, 25, -30])
  },
  axe(mesh, { along, pose }) {
    const way = pose.blade
    const out = normalize(cross([1, 0, 0], way))
    mesh.sweep([along(-26, way), along(44, way)], [2], WOOD, { segments: 8 })
    addAxeBlades(mesh, (up, aside) => add(along(35 + up, way), multiply(out, aside)), 19)
    mesh.ball(along(46, way), 3, makeMaterial('#ff5a2e', 1, 0.5), { segments: 10, rows: 7 })
  },
  basket(mesh, { hand }) {
    const place = add(hand, [0, -9, 3])
    mesh.sweep(
      [add(place, [0, -5, 0]), add(place, [0, 5, 0])],
      [6, 8.4],
      around => makeMaterial(Math.floor(around * 16) % 2 ? '#c99a52' : '#a87838'),
      { segments: 16 },
    )
    for (let i = 0; i < 7; i++) {
      const angle = (i / 7) * Math.PI * 2
      mesh.ball(
        add(place, [Math.cos(angle) * 4.4, 6, Math.sin(angle) * 4.4]),
        [3.4, 3.6, 3.4],
        makeMaterial(i % 3 ? '#5fae5a' : '#f0a0b8'),
        { segments: 8, rows: 6 },
      )
    }
  },
  scroll(mesh, { hand }) {
    mesh.sweep(
      [add(hand, [-1, -5, 4]), add(hand, [2, 17, 5])],
      [3],
      (_, part) => (part < 0.15 || part > 0.85 ? GOLD : makeMaterial('#f4ecd8')),
      { segments: 12 },
    )
  },
  gourd(mesh, { hand }) {
    mesh.ball(add(hand, [0, -8, 2]), [5.6, 6, 5.6], makeMaterial('#d99a4a', 0.7), { segments: 12, rows: 9 })
    mesh.ball(add(hand, [0, -1, 2]), [3.6, 3.8, 3.6], makeMaterial('#d99a4a', 0.7), { segments: 12, rows: 8 })
  },
}

export function drawProp(mesh: Mesh, prop: Prop, pose: Pose) {
  const hand = pose.hands[0]
  const along = (distance: number, way: Vec = [0, 1, 0]) => add(hand, multiply(way, distance))
  props[prop](mesh, { pose, hand, along })
}
