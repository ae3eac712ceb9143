import { type Material, makeMaterial } from '../solid/Mesh'
import { add, curve, turnX, type Vec } from '../solid/vector'
import { addBullHead } from './bullHead'
import { addHair } from './hair'
import { addHeadgear } from './headgear'
import type { PersonBuild } from './human'
import { INK, SKIN, WHITE } from './materials'

/** A head while it is built. */
export interface HeadBuild extends PersonBuild {
  /** Converts a point of the head, relative to its middle, to the coordinates of the mesh. */
  at(x: number, y: number, z: number): Vec
  skin: Material
  hair: Material
}

/** The face, the hair, and what is worn on the head. */
export function addHead(person: PersonBuild) {
  const { mesh, outfit, pose, joints } = person
  const build: HeadBuild = {
    ...person,
    at: (x, y, z) => add(joints.head, turnX([x, y, z], pose.lean * 0.25)),
    skin: makeMaterial(outfit.skin ?? SKIN, 0, 0.42),
    hair: makeMaterial(outfit.hair, 0.35),
  }
  if (outfit.head === 'bull') return addBullHead(build)
  const skullLook = { segments: 22, rows: 16, shape: outfit.isWoman ? fineChin : strongChin }
  mesh.addBall(joints.head, [11.2, 12.4, 11], build.skin, skullLook)
  addFace(build)
  for (const side of [-1, 1])
    mesh.addBall(build.at(side * 11, -1, -0.5), [1.6, 2.8, 2.2], build.skin, { segments: 8, rows: 6 })
  if (outfit.head !== 'bald') addHair(build)
  addHeadgear(build)
  if (outfit.beard) addBeard(build, makeMaterial(outfit.beard))
}

/** Below the middle the head becomes narrower towards the chin. */
const chinShape =
  (narrowing: number) =>
  ([x, y, z]: Vec): Vec =>
    y < 0 ? [x * (1 + y * narrowing), y, z * (1 + y * 0.012)] : [x, y, z]
const fineChin = chinShape(0.038)
const strongChin = chinShape(0.026)

/** Half the height of the eyes, the slope of the brows in degrees, and half the width of the mouth. */
const faces = {
  calm: { eyes: 2.8, brows: 10, mouth: 1.7, iris: '#9a6a3c' },
  keen: { eyes: 2.1, brows: 22, mouth: 1.4, iris: '#4f9a6a' },
  merry: { eyes: 3.1, brows: -4, mouth: 2.5, iris: '#5a7fc0' },
  gentle: { eyes: 2.7, brows: 17, mouth: 1.9, iris: '#8a62c8' },
}

/** Women have larger eyes, finer brows, lashes, a smaller red mouth and a red mark on the forehead. */
function addFace(build: HeadBuild) {
  const { mesh, outfit, at } = build
  const { isWoman = false } = outfit
  const { eyes, brows, mouth, iris } = faces[outfit.face ?? 'calm']
  for (const side of [-1, 1]) {
    addEye(build, side, isWoman ? eyes + 0.4 : eyes, iris)
    addBrow(build, side, isWoman ? brows - 16 : brows)
    if (isWoman) addLashes(build, side)
    const cheek = makeMaterial('#f5ab90')
    const turn: Vec = [0, side * 40, 0]
    mesh.addBall(at(side * 6.6, -5.2, 8.2), [1.8, 1.1, 0.5], cheek, { turn, segments: 8, rows: 5 })
  }
  const lips = makeMaterial(isWoman ? '#d2434a' : '#a9584a')
  const mouthHalf = isWoman ? mouth - 0.4 : mouth
  mesh.addBall(at(0, -7.1, 9.9), [mouthHalf, 0.6, 0.5], lips, { segments: 8, rows: 5 })
  if (!isWoman) return
  const mark = makeMaterial('#d8382e', 0, 0.3)
  mesh.addBall(at(0, 3.8, 11), [0.7, 1.3, 0.4], mark, { segments: 6, rows: 5 })
}

/** A dark eye with a coloured light below and a white one above. `side` is -1 or 1. */
function addEye({ mesh, at }: HeadBuild, side: number, halfHeight: number, irisColor: string) {
  const turn: Vec = [0, side * 24, 0]
  const iris = makeMaterial(irisColor, 0, 0.4)
  mesh.addBall(at(side * 4.5, -1.9, 9.75), [2.35, halfHeight, 0.8], INK, { turn, segments: 12, rows: 8 })
  mesh.addBall(at(side * 4.6, -3.6, 10.25), [1.25, 0.9, 0.5], iris, { turn, segments: 8, rows: 6 })
  mesh.addBall(at(side * 4.3 - 0.6, -0.9, 10.6), [0.95, 1.05, 0.4], WHITE, { turn, segments: 6, rows: 5 })
}

function addBrow({ mesh, outfit, at }: HeadBuild, side: number, slope: number) {
  const color = makeMaterial(outfit.head === 'bald' ? '#4a3020' : outfit.hair)
  const halfHeight = outfit.isWoman ? 0.45 : 0.75
  const turn: Vec = [0, side * 26, side * slope]
  mesh.addBall(at(side * 4.9, 3, 9.75), [2.7, halfHeight, 0.6], color, { turn, segments: 8, rows: 5 })
}

function addLashes({ mesh, at }: HeadBuild, side: number) {
  const line = [at(side * 4, 0.9, 10.6), at(side * 6.6, 0.2, 9.7), at(side * 8.6, 1.6, 8.2)]
  mesh.addTube(curve(line, 4), [[0.5, 0.4], [0.7, 0.5], 0.1], INK, { segments: 6 })
}

/** A beard on the chin and a moustache. */
function addBeard({ mesh, at }: HeadBuild, material: Material) {
  const fromChin = [at(0, -8.5, 8.4), at(0, -15, 9.4), at(0, -25, 7)]
  mesh.addTube(curve(fromChin, 4), [[5, 2.6], [3.6, 2], 0.5], material, { segments: 10 })
  for (const side of [-1, 1]) {
    const moustache = [at(side * 0.6, -5.6, 11), at(side * 3.8, -6.8, 10.2), at(side * 5.6, -11.5, 9)]
    mesh.addTube(curve(moustache, 3), [[0.9, 0.8], [0.9, 0.8], 0.2], material, { segments: 6 })
  }
}
