import { makeMaterial } from '../solid/Mesh'
import { add, curve, multiply, turnX, type Vec } from '../solid/vector'
import type { BeastBuild, Place } from './beast'

const NOSE = makeMaterial('#22181a', 0.6)
const DARK_EYE = makeMaterial('#1c1210', 0.5)
const EYE_HIGHLIGHT = makeMaterial('#ffffff', 0, 0.6)
const TONGUE = makeMaterial('#a8262a')
const HORN = makeMaterial('#ecd9a8', 0.7)

/** Adds the head with its middle at the given place. */
export function addBeastHead(build: BeastBuild, middle: Vec) {
  const { mesh, beast, pose, coat } = build
  const { size } = beast.head
  const nod = pose.nod * 0.6 + 8
  /** Converts a point of the head to the coordinates of the mesh. Coordinates in the head are multiples of its size. */
  const at: Place = (x, y, z) => add(middle, turnX([x * size, y * size, z * size], nod))
  mesh.addBall(middle, multiply([0.92, 0.94, 1], size), coat, { segments: 16, rows: 11 })
  addSnout(build, at)
  addJaw(build, at)
  for (const side of [-1, 1] as const) {
    addEye(build, at, side)
    addEar(build, at, side)
  }
  if (beast.hasAntlers) for (const side of [-1, 1]) addAntler(build, at, side)
}

function addSnout({ mesh, beast, coat, belly }: BeastBuild, at: Place) {
  const { size, snout } = beast.head
  const line = [at(0, 0, 0.3), at(0, -0.2, 0.9 + snout * 0.5), at(0, -0.3, 0.9 + snout)]
  const radii = [
    [size * 0.72, size * 0.62],
    [size * 0.5, size * 0.46],
    [size * 0.4, size * 0.34],
  ] as const
  mesh.addTube(curve(line, 3), radii, coat, { segments: 12, front: [0, 1, 0] })
  const muzzle = at(0, -0.28, 0.92 + snout)
  mesh.addBall(muzzle, multiply([0.42, 0.36, 0.24], size), belly, { segments: 10, rows: 7 })
  const nose = at(0, -0.08, 1.08 + snout)
  mesh.addBall(nose, multiply([0.2, 0.14, 0.12], size), NOSE, { segments: 8, rows: 5 })
}

/** The lower jaw, and the tongue if the mouth is open. */
function addJaw({ mesh, beast, pose, belly }: BeastBuild, at: Place) {
  const { size, snout } = beast.head
  const line = [at(0, -0.45, 0.3), at(0, -0.62 - pose.jaw * 0.4, 0.75 + snout * 0.8)]
  const radii = [
    [size * 0.5, size * 0.22],
    [size * 0.26, size * 0.12],
  ] as const
  mesh.addTube(curve(line, 3), radii, belly, { segments: 10, front: [0, 1, 0] })
  const isMouthOpen = pose.jaw > 0.3
  if (!isMouthOpen) return
  const tongue = at(0, -0.45, 0.7 + snout * 0.5)
  mesh.addBall(tongue, multiply([0.36, 0.18, 0.4], size), TONGUE, { segments: 8, rows: 5 })
}

function addEye({ mesh, beast, limbs }: BeastBuild, at: Place, side: -1 | 1) {
  const { size, eye } = beast.head
  const turn: Vec = [0, side * 36, 0]
  if (beast.hasEyePatches) {
    const patch = multiply([0.3, 0.36, 0.22], size)
    mesh.addBall(at(side * 0.5, 0.14, 0.7), patch, limbs, { turn, segments: 10, rows: 7 })
  }
  const iris = eye ? makeMaterial(eye, 0.5, 0.9) : DARK_EYE
  const eyeball = multiply([0.17, 0.25, 0.12], size)
  mesh.addBall(at(side * 0.53, 0.22, 0.82), eyeball, iris, { turn, segments: 8, rows: 6 })
  const highlight = multiply([0.07, 0.09, 0.06], size)
  mesh.addBall(at(side * 0.5 - 0.05, 0.32, 0.93), highlight, EYE_HIGHLIGHT, { segments: 6, rows: 4 })
}

const earShapes = {
  pointed: { height: 1.15, width: 0.34 },
  round: { height: 0.55, width: 0.42 },
}

/** Pointed ears are light inside. */
function addEar({ mesh, beast, belly, limbs }: BeastBuild, at: Place, side: -1 | 1) {
  const { size, ears } = beast.head
  const { height, width } = earShapes[ears]
  const line = [
    at(side * 0.5, 0.6, -0.1),
    at(side * 0.78, 0.7 + height * 0.55, -0.2),
    at(side * 0.82, 0.72 + height, -0.32),
  ]
  const radii = [[size * width, size * 0.18], [size * width * 0.9, size * 0.14], 0.3] as const
  const pattern = (around: number) => {
    const fromFront = Math.abs(around > 0.5 ? around - 1 : around)
    return ears === 'pointed' && fromFront < 0.2 ? belly : limbs
  }
  mesh.addTube(curve(line, 3), radii, pattern, { segments: 10 })
}

/** An antler with one branch. */
function addAntler({ mesh, beast }: BeastBuild, at: Place, side: number) {
  const { size } = beast.head
  const fork = at(side * 0.8, 1.5, -0.5)
  const stem = [at(side * 0.4, 0.7, -0.1), fork, at(side, 2.5, -0.4)]
  mesh.addTube(curve(stem, 4), [size * 0.16, size * 0.12, 0.2], HORN, { segments: 7 })
  const branch = [fork, at(side * 1.1, 1.9, 0.1), at(side * 1.1, 2.3, 0.35)]
  mesh.addTube(curve(branch, 3), [size * 0.1, 0.2], HORN, { segments: 6 })
}
