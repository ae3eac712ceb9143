import { add, curve } from '../solid/vector'
import type { HeadBuild } from './head'
import type { Outfit } from './human'
import { GOLD } from './materials'

/** The strands over the brow: where each ends, and its width. */
const wildStrands = [
  { x: -7.6, y: 3.4, width: 2.3 },
  { x: -3.6, y: 5.6, width: 2.1 },
  { x: 5.4, y: 5, width: 2.3 },
]
const partedStrands = [
  { x: -8.6, y: 3.2, width: 2.6 },
  { x: -5.4, y: 7, width: 2.4 },
  { x: 5.4, y: 7, width: 2.4 },
  { x: 8.6, y: 3.2, width: 2.6 },
]

/** All hair. Women wear it longer, and parted over the brow. */
export function addHair(build: HeadBuild) {
  const { mesh, outfit, at, hair } = build
  mesh.addDome(at(0, 1.4, -0.7), [12.1, 13, 12.3], hairlineAt, hair, { segments: 36, rows: 12 })
  for (const { x, y, width } of outfit.isWoman ? partedStrands : wildStrands) {
    const line = [at(x * 0.3 + 0.6, 12.4, 6), at(x * 0.8, 9.4, 9.8), at(x, y, 10.6 - Math.abs(x) * 0.3)]
    mesh.addTube(curve(line, 3), [[width, 1.2], [width, 1.2], 0.3], hair, { segments: 8 })
  }
  for (const side of [-1, 1]) addTempleStrand(build, side)
  const isBackCovered = outfit.head === 'buns' || outfit.head === 'helmet'
  const endHeight = outfit.isWoman ? -2 : 12
  if (!isBackCovered) addBackHair[outfit.hairstyle ?? 'loose'](build, endHeight)
}

/** How far down the hair reaches: it ends above the brow in front, and below the ears at the sides. */
function hairlineAt(angle: number) {
  const fromFront = Math.abs(angle)
  const ear = 1.15
  if (fromFront < ear) return 0.31 + (fromFront / ear) ** 2 * 0.1
  return Math.min(0.86, 0.41 + (fromFront - ear) * 0.75)
}

/** A strand that hangs down in front of an ear. */
function addTempleStrand({ mesh, outfit, pose, at, hair }: HeadBuild, side: number) {
  const length = outfit.isWoman ? 27 : 15
  const tip = at(side * 10.8, -length, 4 - pose.trailing * 0.3)
  const line = [at(side * 11, 4, 3), at(side * 11.6, -5, 3.6), tip]
  mesh.addTube(curve(line, 4), [[1.3, 1.9], [1.2, 1.7], 0.3], hair, { segments: 8 })
}

type AddBackHair = (build: HeadBuild, endHeight: number) => void

/** Adds the hair at the back of the head, down to a height above the pelvis. */
const addBackHair: Record<NonNullable<Outfit['hairstyle']>, AddBackHair> = {
  loose({ mesh, pose, joints, at, hair }, endHeight) {
    const { onTrunk } = joints
    const { trailing } = pose
    const backOfHead = at(0, 4, -9)
    const neck = add(onTrunk(0, 34, -9.5), [0, 0, -trailing * 0.2])
    const back = add(onTrunk(0, endHeight + 12, -11.5), [0, 0, -trailing * 0.75])
    const tip = add(onTrunk(0, endHeight, -10), [0, trailing * 0.5, -trailing * 1.3])
    const radii = [
      [9.4, 4.4],
      [9.6, 3.8],
      [7.4, 3],
      [0.8, 0.6],
    ] as const
    const strands = (angle: number) => 1 + Math.sin(angle * 9) * 0.05
    mesh.addTube(curve([backOfHead, neck, back, tip], 5), radii, hair, { segments: 20, fold: strands })
  },
  /** A ponytail that is tied high up. */
  tail({ mesh, pose, joints, at, hair }, endHeight) {
    const { onTrunk } = joints
    const { trailing } = pose
    const goldenRing = at(0, 8, -12)
    mesh.addBall(goldenRing, [3.4, 3.4, 3], GOLD, { segments: 10, rows: 7 })
    const root = at(0, 8, -11)
    const bend = at(0, 11, -19 - trailing * 0.2)
    const middle = add(onTrunk(0, 34, -20), [0, 0, -trailing * 0.9])
    const tip = add(onTrunk(0, endHeight + 4, -15), [0, trailing * 0.9, -trailing * 1.7])
    const radii = [2.6, [5.4, 4.6], [5, 4], 0.5] as const
    mesh.addTube(curve([root, bend, middle, tip], 5), radii, hair, { segments: 14 })
  },
  braid({ mesh, pose, joints, at, hair }, endHeight) {
    const { onTrunk } = joints
    const { trailing } = pose
    const root = at(0, 2, -10)
    const neck = add(onTrunk(0, 32, -11), [0, 0, -trailing * 0.2])
    const tip = add(onTrunk(0, endHeight, -11), [0, trailing * 0.4, -trailing * 1.1])
    const knots = curve([root, neck, tip], 7)
    knots.forEach((knot, i) => {
      const size = 5.6 - (i / knots.length) * 2.8
      const aside = i % 2 ? 1 : -1
      mesh.addBall(add(knot, [aside, 0, 0]), [size, size * 0.9, size * 0.8], hair, { segments: 10, rows: 7 })
    })
    const goldenRing = knots.at(-1)!
    mesh.addBall(goldenRing, [2.8, 2.2, 2.6], GOLD, { segments: 8, rows: 6 })
  },
  short({ mesh, at, hair }) {
    const line = [at(0, 4, -8), at(0, -6, -9.5), at(0, -14, -7.5)]
    const radii = [
      [10, 4.6],
      [9.6, 4.2],
      [5, 1.6],
    ] as const
    mesh.addTube(curve(line, 4), radii, hair, { segments: 18 })
  },
}
