import { type Mesh, makeMaterial } from '../solid/Mesh'
import { add, cross, curve, lerp, multiply, normalize, type Vec } from '../solid/vector'
import { GOLD } from './materials'
import type { Pose } from './pose'

/** What NPCs and monsters hold. Players' weapons are layers of their own. */
export type Prop = 'staff' | 'hammer' | 'basket' | 'scroll' | 'axe' | 'gourd' | 'bow'

const WOOD = makeMaterial('#6b4a30', 0.2)
const AXE_STEEL = makeMaterial('#c3ccd2', 1.3)

/**
 * The two crescent blades of an axe, narrow at the shaft and sharp at the edge. `at` returns the point at the distance
 * `up` along the shaft and `aside` from it.
 */
export function addAxeBlades(mesh: Mesh, at: (up: number, aside: number) => Vec, size: number) {
  for (const side of [-1, 1]) {
    const rowAt = (fraction: number) => {
      const root = at(fraction * size * 0.32, side * size * 0.08)
      const tip = at(fraction * size * 0.92, side * size * (1 - fraction * fraction * 0.26))
      return [root, lerp(root, tip, 0.72), tip]
    }
    const rows = [-1, -0.6, -0.2, 0.2, 0.6, 1].map(rowAt)
    mesh.addSurface(rows, fromShaft => (fromShaft > 0.5 ? AXE_STEEL : GOLD))
  }
}

/** Returns the point at a distance from the hand in the given direction. */
const alongFrom = (hand: Vec, direction: Vec) => (distance: number) =>
  add(hand, multiply(direction, distance))

const UP: Vec = [0, 1, 0]

/** Adds a prop to the hand with the weapon. */
type AddProp = (mesh: Mesh, hand: Vec, pose: Pose) => void

/** A staff with a bent top, from which a gourd hangs. */
const addStaff: AddProp = (mesh, hand) => {
  const at = alongFrom(hand, UP)
  const line = [at(-44), at(10), at(46), add(at(56), [0, 0, 5]), add(at(52), [0, 0, 11])]
  mesh.addTube(curve(line, 4), [1.7, 1.9, 2.4, 1.8], WOOD, { segments: 9 })
  const skin = makeMaterial('#d99a4a', 0.6)
  const belly = add(at(46), [0, -8, 9])
  const neck = add(belly, [0, 6, 0])
  mesh.addBall(belly, [4.6, 4.8, 4.6], skin, { segments: 12, rows: 8 })
  mesh.addBall(neck, [2.9, 3.1, 2.9], skin, { segments: 10, rows: 7 })
}

const addHammer: AddProp = (mesh, hand, pose) => {
  const at = alongFrom(hand, pose.fan)
  const iron = makeMaterial('#7c868c', 1)
  mesh.addTube([at(-8), at(22)], [1.7], WOOD, { segments: 8 })
  mesh.addBox(at(25), [5, 5, 9], iron, [20, 25, -30])
}

/** An axe with a glowing tip. */
const addAxe: AddProp = (mesh, hand, pose) => {
  const at = alongFrom(hand, pose.blade)
  const awayFromShaft = normalize(cross([1, 0, 0], pose.blade))
  mesh.addTube([at(-26), at(44)], [2], WOOD, { segments: 8 })
  addAxeBlades(mesh, (up, aside) => add(at(35 + up), multiply(awayFromShaft, aside)), 19)
  mesh.addBall(at(46), 3, makeMaterial('#ff5a2e', 1, 0.5), { segments: 10, rows: 7 })
}

/** A basket full of herbs and flowers. */
const addBasket: AddProp = (mesh, hand) => {
  const middle = add(hand, [0, -9, 3])
  const light = makeMaterial('#c99a52')
  const dark = makeMaterial('#a87838')
  const wickerwork = (around: number) => (Math.floor(around * 16) % 2 ? light : dark)
  const fromBottomToTop = [add(middle, [0, -5, 0]), add(middle, [0, 5, 0])]
  mesh.addTube(fromBottomToTop, [6, 8.4], wickerwork, { segments: 16 })
  for (let i = 0; i < 7; i++) {
    const angle = (i / 7) * Math.PI * 2
    const place = add(middle, [Math.cos(angle) * 4.4, 6, Math.sin(angle) * 4.4])
    const plant = makeMaterial(i % 3 ? '#5fae5a' : '#f0a0b8')
    mesh.addBall(place, [3.4, 3.6, 3.4], plant, { segments: 8, rows: 6 })
  }
}

/** A rolled scroll with golden ends. */
const addScroll: AddProp = (mesh, hand) => {
  const paper = makeMaterial('#f4ecd8')
  const pattern = (_around: number, along: number) => (along < 0.15 || along > 0.85 ? GOLD : paper)
  mesh.addTube([add(hand, [-1, -5, 4]), add(hand, [2, 17, 5])], [3], pattern, { segments: 12 })
}

const addGourd: AddProp = (mesh, hand) => {
  const skin = makeMaterial('#d99a4a', 0.7)
  const belly = add(hand, [0, -8, 2])
  const neck = add(hand, [0, -1, 2])
  mesh.addBall(belly, [5.6, 6, 5.6], skin, { segments: 12, rows: 9 })
  mesh.addBall(neck, [3.6, 3.8, 3.6], skin, { segments: 12, rows: 8 })
}

/** A bow with its string, held upright. */
const addBow: AddProp = (mesh, hand) => {
  const ends = [add(hand, [0, -38, -9]), add(hand, [0, 38, -9])] as const
  const stave = [ends[0], add(hand, [0, -22, 1]), hand, add(hand, [0, 22, 1]), ends[1]]
  mesh.addTube(curve(stave, 5), [0.9, 2.2, 0.9], WOOD, { segments: 8 })
  mesh.addTube([...ends], [0.5], makeMaterial('#f4ecd8'), { segments: 5 })
}

const props: Readonly<Record<Prop, AddProp>> = {
  staff: addStaff,
  hammer: addHammer,
  axe: addAxe,
  basket: addBasket,
  scroll: addScroll,
  gourd: addGourd,
  bow: addBow,
}

export function addProp(mesh: Mesh, prop: Prop, pose: Pose) {
  props[prop](mesh, pose.hands[0], pose)
}
