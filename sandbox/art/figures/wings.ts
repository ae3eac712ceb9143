import { blendMaterials, type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, subtract, turnX, turnY, turnZ, type Vec } from '../solid/vector'
import type { Place } from './beast'
import { jointsOf } from './joints'
import type { Pose } from './pose'

/** The colours of a pair of wings: of the feathers at their root and at their tip, and of the front edge. */
export interface Wings {
  root: string
  tip: string
  arm: string
  /** Longer feathers at the tips of the wings, as of a phoenix. */
  phoenix?: boolean
}

/** A row of feathers. `length` is a factor, `halfWidth` is in pixels. */
interface FeatherRow {
  length: number
  halfWidth: number
  count: number
  /** How fast the colour changes from root to tip. */
  fade: number
}

/** From the back to the front: long feathers, and two shorter rows that cover their roots. */
const featherRows: readonly FeatherRow[] = [
  { length: 1, halfWidth: 3.9, count: 11, fade: 1.15 },
  { length: 0.62, halfWidth: 3.6, count: 9, fade: 0.75 },
  { length: 0.36, halfWidth: 3.2, count: 8, fade: 0.75 },
]

/** A pair of wings, each with three rows of feathers that spread as the wings rise. */
export function wingsMesh(wings: Wings, pose: Pose): Mesh {
  const mesh = new Mesh()
  for (const side of [-1, 1]) addWing(mesh, wings, pose, side)
  return mesh
}

function addWing(mesh: Mesh, wings: Wings, pose: Pose, side: number) {
  const onWing = wingSpace(pose, side)
  const frontEdge = curve([onWing(0, 0, 0), onWing(17, 9, -1), onWing(36, 10, -2), onWing(50, 4, -3)], 6)
  const face = subtract(onWing(0, 0, 1), onWing(0, 0, 0))
  featherRows.forEach((row, layer) => {
    const pattern = featherPattern(wings, row)
    for (let i = 0; i < row.count; i++) {
      // The feather's place on the front edge: 0 is at the body, 1 at the tip of the wing.
      const position = (i + 0.35) / row.count
      const start = frontEdge[Math.round(position * (frontEdge.length - 1))]!
      const length = featherLength(wings, position) * row.length
      // Feathers point down at the body, and outwards at the tip of the wing.
      const angle = ((100 - position * 92 + pose.wingBeat * 5) * Math.PI) / 180
      const tip = onWing(Math.cos(angle) * length, -Math.sin(angle) * length, -2 + layer * 1.2)
      const end = add(start, subtract(tip, onWing(0, 0, 0)))
      const middle = add(lerp(start, end, 0.55), [0, 1.5, layer * -1.6])
      addFeather(mesh, [start, middle, end], row.halfWidth, pattern, face)
    }
  })
  const arm = makeMaterial(wings.arm, 0.9)
  mesh.addTube(frontEdge, [[3.4, 3], [3, 2.6], [2.2, 2], 0.8], arm, { segments: 8 })
}

/** The feathers in the middle of a wing are the longest, except on the wings of a phoenix. */
function featherLength({ phoenix }: Wings, position: number) {
  const isLengthened = phoenix && position > 0.7
  return (26 + 34 * Math.sin(0.5 + position * 2.1)) * (isLengthened ? 1.25 : 1)
}

function featherPattern(wings: Wings, { fade }: FeatherRow) {
  const root = makeMaterial(wings.root, 0.3, 0.16)
  const tip = makeMaterial(wings.tip)
  return (_around: number, along: number) => blendMaterials(root, tip, Math.min(1, along * fade))
}

/** Returns the place of a point of the wing in the mesh. The pose raises the wing and sweeps it back. */
function wingSpace(pose: Pose, side: number): Place {
  const { wingBeat, wingSweep = 34 } = pose
  const root = jointsOf(pose).onTrunk(side * 3, 28, -8.5)
  return (x, y, z) => {
    const raised = turnZ([x, y, z], 24 + wingBeat * 24)
    const swept = turnY(turnX(raised, -8), wingSweep - wingBeat * 7)
    return add(root, [swept[0] * side, swept[1], swept[2]])
  }
}

/** A flat feather. `face` is the direction in which its flat side looks. */
function addFeather(
  mesh: Mesh,
  line: readonly Vec[],
  halfWidth: number,
  pattern: (around: number, along: number) => Material,
  face: Vec,
) {
  const radii = [
    [halfWidth * 0.6, 0.6],
    [halfWidth, 0.6],
    [halfWidth * 0.85, 0.4],
    [0.4, 0.2],
  ] as const
  mesh.addTube(curve(line, 4), radii, pattern, { segments: 6, front: face })
}
