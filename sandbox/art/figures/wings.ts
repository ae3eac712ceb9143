import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, subtract, turnX, turnY, turnZ, type Vec } from '../solid/vector'
import { jointsOf } from './human'
import type { Pose } from './pose'

export interface Wings {
  root: string
  tip: string
  arm: string
  /** Longer feathers at the tips of the wings, as of a phoenix. */
  phoenix?: boolean
}

function blendMaterials(from: Material, to: Material, part: number): Material {
  const at = (k: 0 | 1 | 2) => from.color[k] + (to.color[k] - from.color[k]) * part
  return { color: [at(0), at(1), at(2)], shine: 0.3, light: 0.16 }
}

/** A pair of wings, each with three rows of feathers that spread as the wings rise. */
export function wingsMesh(wings: Wings, pose: Pose): Mesh {
  const mesh = new Mesh()
  const { up } = jointsOf(pose)
  const [root, tip, arm] = [makeMaterial(wings.root), makeMaterial(wings.tip), makeMaterial(wings.arm, 0.9)]
  const { wings: beat, sweep = 34 } = pose
  for (const out of [-1, 1]) {
    const from = up(out * 3, 28, -8.5)
    // Converts a place on a wing that is spread to the side into one on the raised and swept wing.
    const place = (x: number, y: number, z: number): Vec => {
      const raised = turnZ([x, y, z], 24 + beat * 24)
      const swept = turnY(turnX(raised, -8), sweep - beat * 7)
      return add(from, [swept[0] * out, swept[1], swept[2]])
    }
    const bow = [place(0, 0, 0), place(17, 9, -1), place(36, 10, -2), place(50, 4, -3)]
    const edge = curve(bow, 6)
    for (const [row, reach, width, count] of [
      [0, 1, 3.9, 11],
      [1, 0.62, 3.6, 9],
      [2, 0.36, 3.2, 8],
    ] as const) {
      for (let i = 0; i < count; i++) {
        const part = (i + 0.35) / count
        const base = edge[Math.round(part * (edge.length - 1))]!
        const angle = 100 - part * 92 + beat * 5
        const long = (26 + 34 * Math.sin(0.5 + part * 2.1)) * reach * (wings.phoenix && part > 0.7 ? 1.25 : 1)
        const x = Math.cos((angle * Math.PI) / 180)
        const y = -Math.sin((angle * Math.PI) / 180)
        const end = add(base, subtract(place(x * long, y * long, -2 - row * -1.2), place(0, 0, 0)))
        const middle = add(lerp(base, end, 0.55), [0, 1.5, row * -1.6])
        const flat = subtract(place(0, 0, 1), place(0, 0, 0))
        mesh.sweep(
          curve([base, middle, end], 4),
          [
            [width * 0.6, 0.6],
            [width, 0.6],
            [width * 0.85, 0.4],
            [0.4, 0.2],
          ],
          (_, along) => blendMaterials(root, tip, Math.min(1, along * (row === 0 ? 1.15 : 0.75))),
          { segments: 6, front: flat },
        )
      }
    }
    mesh.sweep(edge, [[3.4, 3], [3, 2.6], [2.2, 2], 0.8], arm, { segments: 8 })
  }
  return mesh
}
