import { makeMaterial } from '../solid/Mesh'
import { curve, type Vec } from '../solid/vector'
import type { HeadBuild } from './head'
import { GOLD, INK } from './materials'

const MUZZLE = makeMaterial('#c99b78')
const HORN = makeMaterial('#f0dcae', 0.8)
const GLOWING_EYE = makeMaterial('#ff5a2e', 0, 1)
const MANE = makeMaterial('#2a1512', 0.2)

/** The head of the bull king, a boss. */
export function addBullHead(build: HeadBuild) {
  const { mesh, at, skin } = build
  mesh.addBall(at(0, 2, 0), [12.6, 12.6, 12], skin, { segments: 18, rows: 12 })
  mesh.addBall(at(0, -6.4, 10.4), [8.4, 6.8, 7.4], MUZZLE, { segments: 14, rows: 9 })
  addNoseRing(build)
  for (const side of [-1, 1]) {
    const nostril = at(side * 3.4, -5, 17)
    mesh.addBall(nostril, [1.6, 1.2, 0.8], INK, { segments: 7, rows: 5 })
    addEyeAndBrow(build, side)
    addHorn(build, side)
    const earTurn: Vec = [0, 0, side * -18]
    mesh.addBall(at(side * 14, 3, -1), [5, 2.4, 2], skin, { turn: earTurn, segments: 10, rows: 6 })
  }
  for (const x of [-7, -2.4, 2.4, 7]) {
    const strand = [at(x * 0.5, 14, 3), at(x, 10, -10), at(x * 1.5, -14, -13)]
    mesh.addTube(curve(strand, 4), [[4, 2.4], [4.6, 3], 0.4], MANE, { segments: 8 })
  }
}

/** The lower half of a ring, which hangs from the nose. */
function addNoseRing({ mesh, at }: HeadBuild) {
  const ring = Array.from({ length: 9 }, (_, i) => {
    const angle = Math.PI * (1 + i / 8)
    return at(Math.cos(angle) * 3.2, -8.4 + Math.sin(angle) * 4, 17.6)
  })
  mesh.addTube(ring, [0.9], GOLD, { segments: 6 })
}

function addEyeAndBrow({ mesh, at }: HeadBuild, side: number) {
  const eyeTurn: Vec = [0, side * 25, side * 20]
  const eye = at(side * 5.4, 3.4, 10)
  mesh.addBall(eye, [2.5, 1.9, 1], GLOWING_EYE, { turn: eyeTurn, segments: 10, rows: 6 })
  const browTurn: Vec = [0, side * 25, side * 24]
  const brow = at(side * 5.6, 6, 10)
  mesh.addBall(brow, [4.2, 1.3, 1.6], MANE, { turn: browTurn, segments: 10, rows: 6 })
}

/** A horn with a golden ring at its root. */
function addHorn({ mesh, at }: HeadBuild, side: number) {
  const line = [at(side * 8, 9, 0), at(side * 20, 12, 1), at(side * 25, 20, 5), at(side * 21, 29, 9)]
  const pattern = (_around: number, along: number) => (along < 0.16 ? GOLD : HORN)
  mesh.addTube(curve(line, 4), [4.4, 4, 2.8, 0.3], pattern, { segments: 10 })
}
