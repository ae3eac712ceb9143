import { blendMaterials, type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, multiply, subtract, turnY, type Vec } from '../solid/vector'
import { addHead } from './head'
import { type Joints, jointsOf, type Side, signOf } from './joints'
import { GOLD, JEWEL, SKIN } from './materials'
import type { Pose } from './pose'
import { addCape, addRidingRobe, addRobeSkirt, addSashEnds } from './robe'

/** What a person wears and looks like. `robe`, `lining`, `trim` and the like are colours. */
export interface Outfit {
  robe: string
  /** The robe's colour at the hem, if it changes from top to bottom. */
  hem?: string
  lining: string
  trim: string
  sash: string
  boots: string
  hair: string
  skin?: string
  isWoman?: boolean
  /** Height of the hem above the ground. */
  hemHeight?: number
  sleeves?: 'wide' | 'narrow'
  shoulders?: 'plates' | 'furs'
  /** What is worn on the head, or another shape of the head. */
  head?: 'crown' | 'pin' | 'helmet' | 'buns' | 'bald' | 'straw' | 'bull' | 'horns' | 'loops'
  /** How the hair is worn at the back. */
  hairstyle?: 'loose' | 'tail' | 'braid' | 'short'
  face?: 'calm' | 'keen' | 'merry' | 'gentle'
  armour?: string
  beard?: string
  cape?: string
  /** A factor on the width of the trunk. */
  girth?: number
}

/** A person while it is built. */
export interface PersonBuild {
  mesh: Mesh
  outfit: Outfit
  pose: Pose
  joints: Joints
  robe: Material
  hem: Material
  lining: Material
  trim: Material
  girth: number
}

const SIDES: readonly Side[] = [0, 1]

export function personMesh(outfit: Outfit, pose: Pose): Mesh {
  const mesh = new Mesh()
  const build: PersonBuild = {
    mesh,
    outfit,
    pose,
    joints: jointsOf(pose),
    robe: makeMaterial(outfit.robe),
    hem: makeMaterial(outfit.hem ?? outfit.robe),
    lining: makeMaterial(outfit.lining),
    trim: makeMaterial(outfit.trim, 0.8),
    girth: outfit.girth ?? 1,
  }
  for (const side of SIDES) if (side !== pose.hiddenLeg) addLeg(build, side)
  if (pose.isAstride) addRidingRobe(build)
  else {
    addRobeSkirt(build)
    addSashEnds(build)
  }
  addTrunk(build)
  if (outfit.shoulders) for (const side of SIDES) addShoulderPiece(build, side)
  if (outfit.cape) addCape(build, makeMaterial(outfit.cape))
  for (const side of SIDES) addArm(build, side)
  addEnlargedHead(build)
  return mesh
}

/** Heads are drawn larger than life, so that faces can be recognised on a phone. */
function addEnlargedHead(build: PersonBuild) {
  const { mesh, joints } = build
  const neck = joints.onTrunk(0, 38, 0)
  const firstVertex = mesh.vertexCount
  addHead(build)
  mesh.deform(place => add(neck, multiply(subtract(place, neck), 1.16)), firstVertex)
}

function addLeg(build: PersonBuild, side: Side) {
  const { mesh, pose, joints, lining } = build
  const hip = joints.hips[side]
  const knee = joints.knees[side]
  const ankle = add(pose.feet[side], [0, 5, -1])
  const trousers = [hip, knee, lerp(knee, ankle, 0.4)]
  mesh.addTube(curve(trousers, 3), [5.4, [4.6, 4.8], 4], lining)
  addBoot(build, side, ankle)
}

/** A boot that ends in a cuff below the knee. */
function addBoot({ mesh, outfit, pose, joints }: PersonBuild, side: Side, ankle: Vec) {
  const leather = makeMaterial(outfit.boots, 0.25)
  const cuff = makeMaterial(outfit.trim, 0.6)
  const knee = joints.knees[side]
  const shaft = [lerp(knee, ankle, 0.25), lerp(knee, ankle, 0.6), ankle]
  const shaftRadii = [
    [5, 5.2],
    [4.4, 4.8],
    [3.9, 4.2],
  ] as const
  mesh.addTube(curve(shaft, 3), shaftRadii, (_, along) => (along < 0.2 ? cuff : leather))
  const foot = pose.feet[side]
  // The toe of a raised foot points down.
  const toeTurn = pose.isAstride ? 0 : Math.max(0, foot[1]) * 2
  const footLook = { turn: [toeTurn, 0, 0] as const, segments: 12, rows: 8 }
  mesh.addBall(add(foot, [0, 3.2, 2.6]), [3.9, 3.2, 7.4], leather, footLook)
}

function addTrunk(build: PersonBuild) {
  const { mesh, outfit, pose, joints } = build
  const front = turnY([0, 0, 1], -pose.twist)
  addChest(build, front)
  addCollars(build, front)
  addSash(build, front)
  const neck = [joints.onTrunk(0, 35, 0), joints.onTrunk(0, 41, 0.4)]
  mesh.addTube(neck, [3.6, 3.4], makeMaterial(outfit.skin ?? SKIN, 0, 0.3), { segments: 10 })
}

/** The robe from the hips to the neck. Armour covers the chest. */
function addChest({ mesh, outfit, joints, robe, girth }: PersonBuild, front: Vec) {
  const { onTrunk } = joints
  const armour = outfit.armour ? makeMaterial(outfit.armour, 0.9) : null
  const chest = outfit.isWoman ? 9.6 : 11.2
  const waist = outfit.isWoman ? 7 : 8
  const fromHipsToNeck = [
    onTrunk(0, 3, 0),
    onTrunk(0, 12, 0),
    onTrunk(0, 24, 0.6),
    onTrunk(0, 32, 0),
    onTrunk(0, 37, 0),
  ]
  const radii = [
    [9.6 * girth, 8 * girth],
    [waist * girth, 6.4 * girth],
    [chest * girth, 8 * girth],
    [chest - 0.4, 6.2],
    4.6,
  ] as const
  const pattern = (_around: number, along: number) => {
    const isChest = along > 0.25 && along < 0.86
    return armour && isChest ? armour : robe
  }
  mesh.addTube(curve(fromHipsToNeck, 4), radii, pattern, { segments: 24, front })
}

/** The sash, with a golden buckle and a jewel on it. */
function addSash({ mesh, outfit, joints, girth }: PersonBuild, front: Vec) {
  const { onTrunk } = joints
  const sash = [onTrunk(0, 7.6, 0), onTrunk(0, 13, 0)]
  const sashRadii = [
    [9.3 * girth, 7.9 * girth],
    [8.7 * girth, 7.5 * girth],
  ] as const
  mesh.addTube(sash, sashRadii, makeMaterial(outfit.sash, 0.2), { segments: 20, front })
  mesh.addBall(onTrunk(0, 10.4, 8 * girth), [3.1, 2.7, 1.6], GOLD, { segments: 10, rows: 6 })
  mesh.addBall(onTrunk(0, 10.4, 9.2 * girth), [1.5, 1.4, 1], JEWEL, { segments: 8, rows: 5 })
}

/** Two collars cross over the chest: a light one, and the robe's own above it. */
function addCollars({ mesh, joints, lining, trim, girth }: PersonBuild, front: Vec) {
  const { onTrunk } = joints
  const addCollar = (material: Material, width: number, lift: number) => {
    const bust = 7.6 * girth + lift
    for (const side of [1, -1]) {
      const line = [
        onTrunk(side * 4.8, 37, -1.5),
        onTrunk(side * (5.2 + lift), 33.5, 4 + lift),
        onTrunk(side * (3.4 + lift * 1.6), 27, bust),
        onTrunk(side * (0.4 + lift), 19, bust),
        onTrunk(side * -2.6, 12.5, 6.7 * girth + lift),
      ]
      mesh.addTube(curve(line, 3), [[width, 1]], material, { segments: 8, front })
    }
  }
  addCollar(lining, 2.5, 0)
  addCollar(trim, 1.7, 0.9)
}

/** Two plates of metal or two pieces of fur, the upper one over the lower one. */
function addShoulderPiece({ mesh, outfit, joints }: PersonBuild, side: Side) {
  const isMetal = outfit.shoulders === 'plates'
  const material = isMetal ? makeMaterial(outfit.armour ?? outfit.trim, 1) : makeMaterial('#efe6d2')
  const outwards = signOf(side)
  const addLayer = (drop: number, size: number) =>
    mesh.addDome(
      add(joints.shoulders[side], [outwards * (1.6 + drop * 0.35), 1.6 - drop, 0]),
      [size, 3.8, size],
      () => 0.6,
      (_, along) => (along > 0.8 ? GOLD : material),
      { turn: [0, 0, outwards * -24], segments: 18, rows: 8 },
    )
  addLayer(3.4, 5.4)
  addLayer(0.6, 6.2)
}

const sleeveShapes = {
  wide: {
    radii: [5, [4.8, 5.2], [5, 6.4], [5.2, 10.5]],
    /** Where the sleeve ends on the lower arm, and where its border begins, from 0 to 1. */
    end: 0.82,
    border: 0.9,
  },
  narrow: { radii: [5.2, [4.6, 4.8], [4.1, 4.2], 3.5], end: 0.85, border: 0.8 },
} as const

function addArm(build: PersonBuild, side: Side) {
  const { mesh, outfit, pose, joints, robe } = build
  const hand = pose.hands[side]
  addSleeve(build, side)
  mesh.addBall(joints.shoulders[side], [5.2, 5, 5.2], robe, { segments: 12, rows: 8 })
  if (outfit.sleeves !== 'wide' && outfit.armour) {
    const elbow = joints.elbows[side]
    const bracer = [lerp(elbow, hand, 0.22), lerp(elbow, hand, 0.82)]
    mesh.addTube(bracer, [4.4, 3.9], makeMaterial(outfit.armour, 1), { segments: 12 })
  }
  const skin = makeMaterial(outfit.skin ?? SKIN, 0, 0.3)
  mesh.addBall(hand, [2.9, 3.1, 2.9], skin, { segments: 10, rows: 7 })
}

function addSleeve({ mesh, outfit, pose, joints, robe, hem, trim }: PersonBuild, side: Side) {
  const shoulder = joints.shoulders[side]
  const elbow = joints.elbows[side]
  const isWide = outfit.sleeves === 'wide'
  const { radii, end, border } = sleeveShapes[isWide ? 'wide' : 'narrow']
  // Wide sleeves hang down and trail behind.
  const droop: Vec = isWide ? [0, -5, -pose.trailing * 0.22] : [0, 0, 0]
  const sleeveEnd = add(lerp(elbow, pose.hands[side], end), droop)
  const line = [shoulder, lerp(shoulder, elbow, 0.6), elbow, sleeveEnd]
  const pattern = (_around: number, along: number) =>
    along > border ? trim : blendMaterials(robe, hem, along ** 2 * 0.8)
  mesh.addTube(curve(line, 4), radii, pattern, { segments: 16, front: [0, -1, 0] })
}
