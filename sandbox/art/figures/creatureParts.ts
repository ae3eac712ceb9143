import { type Material, type Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, multiply, type Vec } from '../solid/vector'

export const DARK_EYE = makeMaterial('#1c1210', 0.5)
const EYE_HIGHLIGHT = makeMaterial('#ffffff', 0, 0.7)

interface Eyes {
  /** Half the distance between the eyes, and how far they are in front of the head's middle. */
  apart: number
  ahead: number
  /** Half the height of an eye. */
  size: number
  /** Eyes are dark with a white highlight, unless they glow. */
  glow?: Material
}

/** Adds the eyes of a head, whose middle is given. */
export function addEyes(mesh: Mesh, head: Vec, { apart, ahead, size, glow }: Eyes) {
  for (const side of [-1, 1]) {
    const place = add(head, [side * apart, 0, ahead])
    const turn: Vec = [0, side * 25, 0]
    const radii: Vec = [size * 0.7, size, size * 0.4]
    mesh.addBall(place, radii, glow ?? DARK_EYE, { turn, segments: 10, rows: 7 })
    if (glow) continue
    const highlight = add(place, multiply([-0.2, 0.4, 0.35], size))
    mesh.addBall(highlight, multiply([0.26, 0.3, 0.2], size), EYE_HIGHLIGHT, { segments: 6, rows: 4 })
  }
}

/** Adds a slightly bent leaf or feather from its root in a direction. */
export function addLeaf(mesh: Mesh, root: Vec, reach: Vec, material: Material) {
  const tip = add(root, reach)
  const middle = add(lerp(root, tip, 0.5), [0, 4, 0])
  const look = { segments: 7, front: [0, 1, 0.3] } as const
  mesh.addTube(curve([root, middle, tip], 4), [[0.8, 0.5], [4, 0.7], 0.2], material, look)
}
