import { blendMaterials, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, type Vec } from '../solid/vector'
import { addEyes, DARK_EYE } from './creatureParts'
import { jointsOf, type Side } from './joints'
import type { Pose } from './pose'

const ROBE = { ...makeMaterial('#9fc8d0'), shine: 0.1, light: 0.18 }
const DARK_ROBE = makeMaterial('#34607a')
const SKIN = makeMaterial('#dff2ee', 0, 0.25)
const FIRE = makeMaterial('#7dfbe4', 0, 1)
const HAIR = makeMaterial('#1b2733', 0.3)

/** The robe becomes darker towards its end. */
const robeAt = (along: number) => blendMaterials(ROBE, DARK_ROBE, along)

/** How far hair and robe blow behind a moving ghost. */
const swayOf = (pose: Pose) => pose.trailing * 0.8

/** The pale ghost of the cave, with long sleeves and glowing eyes. */
export function ghostMesh(pose: Pose): Mesh {
  const mesh = new Mesh()
  const { onTrunk } = jointsOf(pose)
  addRobe(mesh, pose)
  for (const side of [0, 1] as const) addArm(mesh, pose, side)
  addHead(mesh, onTrunk(0, 47, 2), swayOf(pose))
  addFlame(mesh, onTrunk(-19, 56, 4), pose.wingBeat)
  return mesh
}

/** The robe has no feet below it: it ends in a wavy tip. */
function addRobe(mesh: Mesh, pose: Pose) {
  const { onTrunk } = jointsOf(pose)
  const sway = swayOf(pose)
  const line = [
    onTrunk(0, 33, 0),
    onTrunk(0, 14, 0),
    onTrunk(0, -8, -sway * 0.5),
    onTrunk(3, -24, -sway),
    onTrunk(-5, -38, -sway * 1.8),
  ]
  mesh.addTube(curve(line, 5), [[11, 7], [9, 7.6], [13, 11], [8, 7], 0.4], (_, along) => robeAt(along), {
    segments: 24,
    fold: (angle, along) => 1 + Math.sin(angle * 7 + along * 4) * 0.1 * along,
  })
}

/** A wide sleeve, and a hand with three claws. */
function addArm(mesh: Mesh, pose: Pose, side: Side) {
  const { shoulders, elbows } = jointsOf(pose)
  const hand = add(pose.hands[side], [0, 10, 8])
  const sleeve = curve([shoulders[side], elbows[side], hand], 5)
  const look = { segments: 14, front: [0, -1, 0] } as const
  mesh.addTube(sleeve, [5, [6, 7], [6, 13]], (_, along) => robeAt(along * 0.9), look)
  mesh.addBall(add(hand, [0, 1, 3]), [2.6, 4.6, 2.6], SKIN, { segments: 8, rows: 6 })
  for (let finger = -1; finger <= 1; finger++) {
    const claw = [add(hand, [finger * 1.6, -2, 4]), add(hand, [finger * 2.4, -8, 7])]
    mesh.addTube(claw, [0.9, 0.2], SKIN, { segments: 5 })
  }
}

function addHead(mesh: Mesh, head: Vec, sway: number) {
  mesh.addBall(head, [10.6, 12.6, 10.4], SKIN, { segments: 18, rows: 12 })
  addEyes(mesh, add(head, [0, 0.6, 0]), { apart: 4.2, ahead: 9.3, size: 3.4, glow: FIRE })
  const openMouth = add(head, [0, -7, 8.6])
  mesh.addBall(openMouth, [2.6, 2.6, 1.4], DARK_EYE, { segments: 10, rows: 6 })
  const hairlineAt = (angle: number) => Math.min(0.9, 0.36 + Math.max(0, Math.abs(angle) - 0.9))
  mesh.addDome(add(head, [0, 1.6, -1]), [11.8, 13.2, 11.8], hairlineAt, HAIR, { rows: 12 })
  for (const x of [-9, -3, 4, 9]) {
    const strand = [
      add(head, [x, 2, -8]),
      add(head, [x * 1.2, -20, -10 - sway * 0.5]),
      add(head, [x * 1.4, -38, -9 - sway * 1.4]),
    ]
    mesh.addTube(curve(strand, 4), [[4, 2.5], [3.4, 2], 0.3], HAIR, { segments: 8 })
  }
}

/** A will-o'-the-wisp beside the head. It flickers from side to side. */
function addFlame(mesh: Mesh, place: Vec, flicker: number) {
  const line = [
    add(place, [0, -5, 0]),
    place,
    add(place, [1 + flicker, 7, -2]),
    add(place, [-1 - flicker, 14, -3]),
  ]
  mesh.addTube(curve(line, 4), [1, 4.6, 2.6, 0.2], FIRE, { segments: 10 })
}
