import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, lerp, type Vec } from '../solid/vector'
import { addEyes, addLeaf } from './creatureParts'
import { type Joints, jointsOf, type Side, signOf } from './joints'
import type { Pose } from './pose'

const GREEN_BAMBOO = makeMaterial('#7cb350', 0.3)
const STALK_NODE = makeMaterial('#4f7f32', 0.2)
const PALE_LEAF = makeMaterial('#c9de9a', 0.2)

/** A stalk of bamboo that has come to life. */
export function bambooMesh(pose: Pose): Mesh {
  const mesh = new Mesh()
  const joints = jointsOf(pose)
  for (const side of [0, 1] as const) addLimbs(mesh, pose, joints, side)
  addTrunk(mesh, joints)
  addFace(mesh, joints.onTrunk(0, 48, 0))
  addCrown(mesh, joints.onTrunk(0, 61, 0), pose.trailing)
  return mesh
}

/** A leg and an arm of stalks, with leaves for fingers. */
function addLimbs(mesh: Mesh, pose: Pose, { hips, knees, shoulders, elbows }: Joints, side: Side) {
  const hand = pose.hands[side]
  const foot = pose.feet[side]
  const outwards = signOf(side)
  addStalk(mesh, hips[side], knees[side], 4.4)
  addStalk(mesh, knees[side], add(foot, [0, 4, 0]), 4)
  mesh.addBall(add(foot, [0, 2.6, 2]), [4.6, 2.8, 6.4], STALK_NODE, { segments: 10, rows: 6 })
  addStalk(mesh, shoulders[side], elbows[side], 3.4)
  addStalk(mesh, elbows[side], hand, 3.2)
  addLeaf(mesh, hand, [outwards * 5, -7, 5], GREEN_BAMBOO)
  addLeaf(mesh, hand, [outwards * 7, 2, 5], PALE_LEAF)
}

/** A piece of bamboo that ends in a node. */
function addStalk(mesh: Mesh, from: Vec, to: Vec, radius: number) {
  mesh.addTube([from, lerp(from, to, 0.5), to], [radius, radius * 0.92, radius], GREEN_BAMBOO, {
    segments: 12,
  })
  mesh.addBall(to, [radius * 1.22, radius * 1.1, radius * 1.22], STALK_NODE, { segments: 12, rows: 7 })
}

/** The body and the head are pieces of a thick stalk, with nodes between them. */
function addTrunk(mesh: Mesh, { onTrunk }: Joints) {
  const between = (bottom: number, top: number) => [onTrunk(0, bottom, 0), onTrunk(0, top, 0)]
  const isWaist = (along: number) => along > 0.34 && along < 0.67
  const body = [...between(-4, 12), ...between(14, 34)]
  mesh.addTube(body, [11, 10, 10, 11], (_, along): Material => (isWaist(along) ? STALK_NODE : GREEN_BAMBOO), {
    segments: 20,
  })
  mesh.addTube(between(33, 37), [12.4], STALK_NODE, { segments: 20 })
  const head = [...between(36, 60), onTrunk(0, 61, 0)]
  mesh.addTube(head, [13, 13.4, 0.4], GREEN_BAMBOO, { segments: 22 })
  mesh.addTube(between(58.5, 62), [14.2], STALK_NODE, { segments: 20 })
}

/** Eyes, a mouth and red cheeks. */
function addFace(mesh: Mesh, head: Vec) {
  addEyes(mesh, head, { apart: 5, ahead: 12, size: 3.6 })
  const lips = makeMaterial('#a8363a')
  mesh.addBall(add(head, [0, -6, 12.6]), [2.4, 1.3, 0.8], lips, { segments: 8, rows: 5 })
  const cheek = makeMaterial('#f0a080')
  for (const side of [-1, 1])
    mesh.addBall(add(head, [side * 8.6, -4.6, 9.8]), [2.2, 1.4, 1], cheek, { segments: 8, rows: 5 })
}

/** A ring of leaves on top of the head. They trail behind a moving spirit. */
function addCrown(mesh: Mesh, top: Vec, trailing: number) {
  for (let i = 0; i < 9; i++) {
    const angle = (i / 9) * Math.PI * 2
    const rise = 15 + (i % 3) * 6
    const reach: Vec = [Math.cos(angle) * 19, rise, Math.sin(angle) * 19 - trailing * 0.4]
    addLeaf(mesh, top, reach, i % 2 ? GREEN_BAMBOO : PALE_LEAF)
  }
}
