import { Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, turnX, type Vec } from '../solid/vector'
import type { Place } from './beast'
import { addEyes, addLeaf, DARK_EYE } from './creatureParts'

/** Flyers have no feet on the ground, and move all the time. */
export interface Flight {
  /** The moment in the cycle of the movement, from 0 to 1. */
  progress: number
  /** How far the creature strikes, from 0 to 1. */
  lunge: number
}

const DRAGON_SCALES = makeMaterial('#3f8fd8', 0.5)
const DRAGON_BELLY = makeMaterial('#f2e2b0', 0.2)
const MANE = makeMaterial('#ffb64a', 0.2)
const HORN = makeMaterial('#ecd9a8', 0.7)

/** A young dragon that swims through the air. */
export function dragonMesh({ progress, lunge }: Flight): Mesh {
  const mesh = new Mesh()
  const phase = progress * Math.PI * 2
  const spine = dragonSpine(phase, lunge)
  mesh.addTube(
    spine,
    [0.6, 4, [6.4, 6.6], [7.4, 7.8], [6.6, 7], [5.6, 6]],
    around => (Math.abs(around - 0.5) < 0.15 ? DRAGON_BELLY : DRAGON_SCALES),
    { segments: 16, front: [0, 1, 0] },
  )
  addSpikes(mesh, spine)
  for (const index of [10, 24])
    for (const side of [-1, 1]) {
      const sway = Math.sin(phase + index) * 2
      addDragonLeg(mesh, spine[index]!, side, { sway, lunge })
    }
  addDragonHead(mesh, add(spine.at(-1)!, [0, 5, 5]), phase)
  return mesh
}

/** The body winds from the tail to the head, which is higher. */
function dragonSpine(phase: number, lunge: number) {
  const points = Array.from({ length: 9 }, (_, i): Vec => {
    const along = i / 8
    const x = Math.sin(phase + along * 5) * 7 * (1 - along * 0.4)
    const y = 24 + along * 26 + Math.cos(phase + along * 6) * 5 + Math.sin(along * 3.1) * 7
    return [x, y, -34 + along * 56 + lunge * 12 * along]
  })
  return curve(points, 4)
}

/** A spike on every third point of the back, except at both ends. */
function addSpikes(mesh: Mesh, spine: readonly Vec[]) {
  for (let i = 3; i <= spine.length - 3; i += 3) {
    const place = spine[i]!
    const spike = [add(place, [0, 4, 1]), add(place, [0, 12, -5])]
    mesh.addTube(spike, [[1.4, 2.8], 0.2], MANE, { segments: 6 })
  }
}

function addDragonLeg(mesh: Mesh, root: Vec, side: number, { sway, lunge }: { sway: number; lunge: number }) {
  const knee = add(root, [side * 7, -4, -1])
  const foot = add(root, [side * 8, -12 + sway, 5 + lunge * 6])
  mesh.addTube(curve([root, knee, foot], 3), [3.4, 2.6, 2], DRAGON_SCALES, { segments: 8 })
  mesh.addBall(foot, [2.9, 2, 3.9], MANE, { segments: 8, rows: 5 })
}

function addDragonHead(mesh: Mesh, head: Vec, phase: number) {
  const at = (x: number, y: number, z: number) => add(head, [x, y, z])
  mesh.addBall(head, [9.4, 8.6, 9.4], DRAGON_SCALES, { segments: 16, rows: 11 })
  const snout = at(0, -2.2, 8)
  mesh.addBall(snout, [5.6, 4.2, 6], DRAGON_BELLY, { segments: 12, rows: 8 })
  addEyes(mesh, at(0, 2, 0), { apart: 5.2, ahead: 6.8, size: 3.4 })
  for (const side of [-1, 1]) {
    const nostril = at(side * 2, -0.6, 13.4)
    mesh.addBall(nostril, [0.9, 0.8, 0.6], DARK_EYE, { segments: 6, rows: 4 })
    const horn = [at(side * 4, 6, -2), at(side * 6.4, 13, -5), at(side * 6, 18, -10)]
    mesh.addTube(curve(horn, 3), [1.6, 1.2, 0.2], HORN, { segments: 7 })
    const whisker = [at(side * 4, -2.6, 11), at(side * 11, -1, 13), at(side * 15, 5 + Math.sin(phase) * 2, 9)]
    mesh.addTube(curve(whisker, 4), [0.7, 0.5, 0.2], MANE, { segments: 5 })
    const mane = [at(side * 7, 0, -4), at(side * 11, -1, -11), at(side * 10, 3, -17)]
    mesh.addTube(curve(mane, 3), [[3, 2], [2.6, 1.6], 0.2], MANE, { segments: 7 })
  }
}

const RED_PLUMAGE = makeMaterial('#e8502e', 0.2, 0.15)
const GOLDEN_PLUMAGE = makeMaterial('#ffbe3a', 0.2, 0.35)
const PALE_PLUMAGE = makeMaterial('#ffe9c0', 0.1, 0.1)
const BEAK = makeMaterial('#5a3320', 0.5)

/** A bird of fire. */
export function sparrowMesh({ progress, lunge }: Flight): Mesh {
  const mesh = new Mesh()
  const phase = progress * Math.PI * 2
  const beat = Math.sin(phase)
  const body: Vec = [0, 36 + Math.cos(phase) * 3, lunge * 14]
  /** Converts a point of the body to the coordinates of the mesh. The bird leans forward when it strikes. */
  const at: Place = (x, y, z) => add(body, turnX([x, y, z], 12 + lunge * 22))
  const plumage = (around: number) => {
    const fromFront = Math.abs(around > 0.5 ? around - 1 : around)
    return fromFront < 0.18 ? PALE_PLUMAGE : RED_PLUMAGE
  }
  mesh.addBall(body, [10.4, 11, 13], plumage, { turn: [-14, 0, 0], segments: 20, rows: 12 })
  addSparrowHead(mesh, at(0, 13, 9))
  for (const side of [-1, 1]) addSparrowWing(mesh, at, side, beat)
  for (let i = -2; i <= 2; i++) {
    const tailFeather: Vec = [i * 6, 7 - beat * 5, -25]
    addLeaf(mesh, at(i * 1.5, -1, -11), tailFeather, i % 2 ? RED_PLUMAGE : GOLDEN_PLUMAGE)
  }
  return mesh
}

/** Seven feathers, which rise and fall with `beat`: from 1, raised, to -1, lowered. */
function addSparrowWing(mesh: Mesh, at: Place, side: number, beat: number) {
  for (let i = 0; i < 7; i++) {
    // From the front edge of the wing to its rear edge.
    const fraction = i / 6
    const rise = 6 + beat * 17 * (1 - fraction * 0.4)
    const feather: Vec = [side * (26 - fraction * 9), rise, -5 - fraction * 20]
    addLeaf(mesh, at(side * 7, 4, 3 - fraction * 8), feather, i % 2 ? RED_PLUMAGE : GOLDEN_PLUMAGE)
  }
}

/** A round head with a beak and a crest of three feathers. */
function addSparrowHead(mesh: Mesh, head: Vec) {
  mesh.addBall(head, [8.6, 8.4, 8.6], RED_PLUMAGE, { segments: 16, rows: 11 })
  const beak = [add(head, [0, -1, 7]), add(head, [0, -2.6, 14])]
  mesh.addTube(beak, [[2.6, 2.2], 0.2], BEAK, { segments: 8 })
  addEyes(mesh, add(head, [0, 1.4, 0]), { apart: 4.8, ahead: 6.2, size: 2.9 })
  const addCrestFeather = (x: number, height: number) =>
    addLeaf(mesh, add(head, [x, 6, -2]), [x, height, -6], GOLDEN_PLUMAGE)
  addCrestFeather(-3, 10)
  addCrestFeather(0, 14)
  addCrestFeather(3, 10)
}
