import { type Random, seededRandom } from '../../seededRandom'
import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, multiply, type Vec } from '../solid/vector'
import { addEyes } from './creatureParts'
import { jointsOf, type Side, signOf } from './joints'
import type { Pose } from './pose'

/** Colours of a stone golem. `crest` adds horns, for golems of a higher rank. */
export interface Rock {
  stone: string
  dark: string
  moss: string
  rune: string
  crest?: string
}

const GREY_ROCK: Rock = { stone: '#9a9c94', dark: '#6c716f', moss: '#7a9a4f', rune: '#62f0d8' }

/** A golem while it is built. */
interface GolemBuild {
  mesh: Mesh
  pose: Pose
  random: Random
  stone: Material
  dark: Material
  moss: Material
  rune: Material
}

/** A golem built of rocks. */
export function golemMesh(pose: Pose, look: Rock = GREY_ROCK): Mesh {
  const mesh = new Mesh()
  const build: GolemBuild = {
    mesh,
    pose,
    random: seededRandom(7),
    stone: makeMaterial(look.stone),
    dark: makeMaterial(look.dark),
    moss: makeMaterial(look.moss),
    rune: makeMaterial(look.rune, 0, 1),
  }
  for (const side of [0, 1] as const) {
    addLeg(build, side)
    addArm(build, side)
  }
  addTrunkAndHead(build)
  if (look.crest) addCrest(build, makeMaterial(look.crest, 0.9))
  return mesh
}

/** Adds a rock with bumps. Each is different. */
function addRock({ mesh, random }: GolemBuild, place: Vec, radii: Vec, material: Material) {
  const bumps = Array.from({ length: 6 }, () => ({
    shift: [random() * 4, random() * 4, random() * 4] as const,
    height: 0.05 + random() * 0.08,
  }))
  const shape = (point: Vec) => {
    let size = 1
    for (const { shift, height } of bumps) {
      const angle = (axis: 0 | 1 | 2) => (point[axis] / radii[axis]) * 3 + shift[axis]
      size += Math.sin(angle(0)) * Math.cos(angle(1)) * Math.sin(angle(2)) * height
    }
    return multiply(point, size)
  }
  mesh.addBall(place, radii, material, { segments: 9, rows: 6, shape })
}

function addLeg(build: GolemBuild, side: Side) {
  const { pose, stone, dark } = build
  const { hips, knees } = jointsOf(pose)
  const hip = hips[side]
  const knee = knees[side]
  const foot = pose.feet[side]
  const outwards = signOf(side)
  addRock(build, lerp(hip, knee, 0.5), [8, 11, 8], dark)
  addRock(build, add(lerp(knee, foot, 0.5), [outwards * 2, 0, 0]), [9, 11, 9], stone)
  addRock(build, add(foot, [outwards * 2, 4, 3]), [10, 5, 12], dark)
}

/** A shoulder with moss on it, and an arm with a rune on its fist. */
function addArm(build: GolemBuild, side: Side) {
  const { mesh, pose, stone, dark, moss, rune } = build
  const { shoulders, elbows } = jointsOf(pose)
  const shoulder = shoulders[side]
  const elbow = elbows[side]
  const hand = pose.hands[side]
  const outwards = signOf(side)
  addRock(build, add(shoulder, [outwards * 9, 3, 0]), [12, 11, 12], stone)
  mesh.addBall(add(shoulder, [outwards * 10, 11, 0]), [8, 4, 8], moss, { segments: 10, rows: 6 })
  addRock(build, add(lerp(shoulder, elbow, 0.7), [outwards * 10, -3, 0]), [8, 11, 8], dark)
  addRock(build, add(hand, [outwards * 9, 0, 2]), [11, 13, 12], stone)
  mesh.addBall(add(hand, [outwards * 9, 2, 13]), [2, 4, 1], rune, { segments: 8, rows: 5 })
}

function addTrunkAndHead(build: GolemBuild) {
  const { mesh, pose, stone, dark, moss, rune } = build
  const { onTrunk } = jointsOf(pose)
  const hips = onTrunk(0, 2, 0)
  const chest = onTrunk(0, 23, 1)
  const head = onTrunk(0, 47, 3)
  addRock(build, hips, [14, 10, 12], dark)
  addRock(build, chest, [21, 20, 17], stone)
  addRock(build, head, [11, 10, 11], stone)
  mesh.addBall(onTrunk(-2, 56, 2), [8, 3.5, 8], moss, { segments: 10, rows: 6 })
  mesh.addBall(onTrunk(0, 24, 17.4), [4.4, 6.6, 2], rune, { segments: 6, rows: 4 })
  addEyes(mesh, onTrunk(0, 47.5, 3), { apart: 4.6, ahead: 10, size: 2.8, glow: rune })
}

/** Horns on the head and on the shoulders, and a plate on the forehead. */
function addCrest({ mesh, pose }: GolemBuild, metal: Material) {
  const { onTrunk } = jointsOf(pose)
  const addHorn = (line: readonly Vec[], radius: number) =>
    mesh.addTube(curve(line, 4), [radius, radius * 0.8, 0.3], metal, { segments: 10 })
  for (const side of [-1, 1]) {
    addHorn([onTrunk(side * 7, 54, 3), onTrunk(side * 15, 62, 4), onTrunk(side * 14, 74, 8)], 4.4)
    addHorn([onTrunk(side * 20, 42, 0), onTrunk(side * 28, 50, -2), onTrunk(side * 34, 60, -6)], 5.4)
  }
  mesh.addBall(onTrunk(0, 56, 8), [4, 5, 3], metal, { segments: 8, rows: 6 })
}
