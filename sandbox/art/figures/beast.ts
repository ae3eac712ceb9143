import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, turnX, turnY, type Vec } from '../solid/vector'
import { addBeastHead } from './beastHead'
import { GOLD } from './materials'
import { findJoint, stride } from './pose'

/** A creature on four legs, from a fox to a horse. Sizes are in pixels. */
export interface Beast {
  /** Height of the back above the ground. */
  height: number
  /** The distance from the chest to the rump. */
  length: number
  /** Half the width of the trunk. */
  halfWidth: number
  coat: string
  belly: string
  mane?: string
  /** Colour of the stripes or scales on the back. */
  stripes?: string
  neck: readonly [forward: number, up: number]
  /** `snout` is the length of the snout as a fraction of the head's size. Eyes with a colour glow. */
  head: { size: number; snout: number; ears: 'pointed' | 'round'; eye?: string }
  hasAntlers?: boolean
  tail: 'brush' | 'thin' | 'stub' | 'nine'
  hasHooves?: boolean
  /** The colour of the cloth under the saddle, for mounts. */
  saddleCloth?: string
  /** The colour of flames on the legs. */
  flames?: string
  /** A factor on the thickness of the legs. */
  legThickness?: number
  /** Colour of the legs and ears, if it differs from the coat. */
  limbColor?: string
  /** Adds patches around the eyes, in the colour of the legs. */
  hasEyePatches?: boolean
}

export interface BeastPose {
  /**
   * How far each foot is from its resting place, as a fraction of the beast's height: the two front feet, then the hind
   * feet, each pair beginning with the foot at +x.
   */
  feet: readonly [Vec, Vec, Vec, Vec]
  /** Pixels by which the trunk is raised. */
  lift: number
  /** Degrees by which the trunk rears up. */
  pitch: number
  /** Pixels by which the trunk moves forward. */
  ahead: number
  /** Degrees by which the neck bends forward. */
  nod: number
  /** How far the jaws are open, from 0 to 1. */
  jaw: number
  /** How far the tail swings to the side: 1 is the swing of a standing beast. */
  tail: number
}

const sineWave = (progress: number) => Math.sin(progress * Math.PI * 2)

export const beastPoses = {
  stand: (progress: number): BeastPose => ({
    feet: [
      [0, 0, 0.03],
      [0, 0, -0.05],
      [0, 0, -0.05],
      [0, 0, 0.05],
    ],
    lift: sineWave(progress) * 0.6,
    pitch: 0,
    ahead: 0,
    nod: sineWave(progress) * 3,
    jaw: 0,
    tail: sineWave(progress),
  }),
  walk: (progress: number): BeastPose =>
    walkingPose(progress, phase => [
      0,
      Math.max(0, Math.cos(phase * Math.PI * 2)) * 0.15,
      sineWave(phase) * 0.24,
    ]),
  /** The long steps of a mount under its rider. */
  trot: (progress: number): BeastPose =>
    walkingPose(progress, phase => [0, stride(phase).lift * 0.22, stride(phase).ahead * 0.37]),
  /** The beast draws back, leaps with open jaws and lands. */
  attack: (progress: number): BeastPose => {
    const leap = Math.sin(Math.min(1, progress * 1.35) * Math.PI)
    const back = progress < 0.3 ? 1 - progress / 0.3 : 0
    return {
      feet: [
        [0, leap * 0.42, leap * 0.34],
        [0, leap * 0.36, leap * 0.42],
        [0, 0, -leap * 0.1],
        [0, 0, -leap * 0.2],
      ],
      lift: leap * 5 - back * 3,
      pitch: leap * 24,
      ahead: leap * 13 - back * 5,
      nod: 10 - leap * 22,
      jaw: leap,
      tail: leap * 2 - back,
    }
  },
}

function walkingPose(progress: number, foot: (phase: number) => Vec): BeastPose {
  return {
    feet: [foot(progress), foot(progress + 0.5), foot(progress + 0.5), foot(progress)],
    lift: sineWave(progress * 2) * 1.6,
    pitch: sineWave(progress * 2 + 0.2) * 2,
    ahead: 0,
    nod: sineWave(progress * 2) * -4,
    jaw: 0,
    tail: sineWave(progress) * 1.6,
  }
}

/** Converts a point from the coordinates of a body part to those of the mesh. */
export type Place = (x: number, y: number, z: number) => Vec

/** A beast while it is built. */
export interface BeastBuild {
  mesh: Mesh
  beast: Beast
  pose: BeastPose
  /** Converts a point of the resting trunk, relative to its middle, to its position in the pose. */
  onTrunk: Place
  coat: Material
  belly: Material
  mane: Material
  /** The material of the legs and ears. */
  limbs: Material
}

export function beastMesh(beast: Beast, pose: BeastPose): Mesh {
  const { height, length, halfWidth } = beast
  // When the beast rears up, the trunk turns about the rump.
  const rumpZ = -length * 0.36
  const rump = add([0, height - halfWidth, rumpZ], [0, pose.lift, pose.ahead])
  const coat = makeMaterial(beast.coat, 0.12)
  const build: BeastBuild = {
    mesh: new Mesh(),
    beast,
    pose,
    onTrunk: (x, y, z) => add(rump, turnX([x, y, z - rumpZ], -pose.pitch)),
    coat,
    belly: makeMaterial(beast.belly),
    mane: makeMaterial(beast.mane ?? beast.coat, 0.15),
    limbs: beast.limbColor ? makeMaterial(beast.limbColor, 0.12) : coat,
  }
  addTrunk(build)
  pose.feet.forEach((offset, index) => {
    addLeg(build, offset, { isFront: index < 2, side: index % 2 === 0 ? 1 : -1 })
  })
  const head = addNeck(build)
  addBeastHead(build, head)
  addTail(build)
  if (beast.saddleCloth) addHarness(build, beast.saddleCloth)
  return build.mesh
}

/** The trunk, from the rump to the chest, with a light belly and marks on the back. */
function addTrunk(build: BeastBuild) {
  const { mesh, beast, onTrunk } = build
  const { length, halfWidth } = beast
  const spine = [
    onTrunk(0, 0, -length * 0.5),
    onTrunk(0, halfWidth * 0.14, -length * 0.3),
    onTrunk(0, -halfWidth * 0.06, 0),
    onTrunk(0, halfWidth * 0.1, length * 0.3),
    onTrunk(0, halfWidth * 0.2, length * 0.46),
  ]
  const radii = [
    [halfWidth * 0.5, halfWidth * 0.55],
    halfWidth,
    [halfWidth * 0.92, halfWidth * 0.95],
    [halfWidth * 1.02, halfWidth * 1.1],
    [halfWidth * 0.6, halfWidth * 0.7],
  ] as const
  mesh.addTube(curve(spine, 5), radii, coatPattern(build), { segments: 22, front: [0, 1, 0] })
}

function coatPattern({ beast, coat, belly }: BeastBuild) {
  const stripe = beast.stripes ? makeMaterial(beast.stripes, 0.15) : coat
  return (around: number, along: number) => {
    const fromBelly = Math.abs(around - 0.5)
    if (fromBelly < 0.13) return belly
    const isStripe = Math.floor(along * 20) % 2 === 0 && fromBelly > 0.2
    return isStripe ? stripe : coat
  }
}

interface LegPlace {
  isFront: boolean
  side: 1 | -1
}

/** Adds a leg. `step` is how far its foot is from its resting place, as a fraction of the beast's height. */
function addLeg({ mesh, beast, pose, onTrunk, limbs }: BeastBuild, step: Vec, { isFront, side }: LegPlace) {
  const { height, length, halfWidth } = beast
  const radius = (beast.legThickness ?? 1) * halfWidth * 0.3
  const hip = onTrunk(side * halfWidth * 0.55, -halfWidth * 0.2, isFront ? length * 0.3 : -length * 0.32)
  const restingZ = isFront ? length * 0.32 : -length * 0.36
  const ahead = pose.ahead * (isFront ? 1 : 0.2)
  const foot: Vec = [side * halfWidth * 0.62, step[1] * height, restingZ + step[2] * height + ahead]
  const bone = (height - halfWidth) * 0.525
  // The knees of the front legs bend forward, those of the hind legs backwards.
  const bend: Vec = [0, 0, isFront ? 1 : -1]
  const knee = findJoint(hip, add(foot, [0, radius, 0]), bone, bone * 0.92, bend)
  const radii = [
    [radius * 2, radius * 2.5],
    [radius * 1.15, radius * 1.3],
    [radius * 0.95, radius],
  ] as const
  mesh.addTube(curve([hip, knee, lerp(knee, foot, 0.85)], 4), radii, limbs, { segments: 10 })
  // The upper end of a short, thick leg stands out from the body when the leg swings back, so it is rounded.
  const isShort = bone < radius * 3
  if (isShort) mesh.addBall(hip, [radius * 2, radius * 2.2, radius * 2.3], limbs, { segments: 12, rows: 8 })
  if (beast.flames) addFlame(mesh, knee, foot, radius, makeMaterial(beast.flames, 0, 0.8))
  const footMaterial = beast.hasHooves ? makeMaterial('#2b2622', 0.4) : limbs
  const footMiddle = add(foot, [0, radius * 0.8, radius * 0.5])
  mesh.addBall(footMiddle, [radius * 1.25, radius, radius * 1.6], footMaterial, { segments: 10, rows: 6 })
}

/** A flame that blows backwards from the lower leg. */
function addFlame(mesh: Mesh, knee: Vec, foot: Vec, legRadius: number, fire: Material) {
  const line = [
    lerp(knee, foot, 0.6),
    add(lerp(knee, foot, 0.7), [0, 3, -7]),
    add(lerp(knee, foot, 0.4), [0, 5, -13]),
  ]
  const radii = [[legRadius * 1.5, legRadius * 1.6], legRadius, 0.2] as const
  mesh.addTube(curve(line, 3), radii, fire, { segments: 7 })
}

/** Adds the neck and its mane, and returns the place of the head. */
function addNeck(build: BeastBuild) {
  const { mesh, beast, pose, onTrunk, coat } = build
  const { length, halfWidth } = beast
  const [forward, up] = beast.neck
  const root = onTrunk(0, halfWidth * 0.25, length * 0.4)
  const reach = turnX([0, up, forward], pose.nod - pose.pitch * 0.4)
  const head = add(root, reach)
  const middle = add(root, [0, reach[1] * 0.45, reach[2] * 0.62])
  const radii = [
    [halfWidth * 0.72, halfWidth * 0.95],
    [halfWidth * 0.52, halfWidth * 0.66],
    [halfWidth * 0.46, halfWidth * 0.52],
  ] as const
  mesh.addTube(curve([root, middle, head], 4), radii, coat, { segments: 14, front: [0, 0.6, -1] })
  if (beast.mane) addMane(build, root, head)
  return head
}

/** Seven tufts along the neck, which point to the left and to the right in turn. */
function addMane({ mesh, beast, pose, mane }: BeastBuild, neckRoot: Vec, head: Vec) {
  const { halfWidth } = beast
  const radii = [[halfWidth * 0.3, halfWidth * 0.2], [halfWidth * 0.34, halfWidth * 0.22], 0.3] as const
  for (let i = 0; i < 7; i++) {
    const fraction = i / 6
    const side = i % 2 ? 1 : -1
    const root = add(lerp(neckRoot, head, fraction), [
      0,
      halfWidth * 0.62 + fraction * halfWidth * 0.1,
      -halfWidth * 0.36,
    ])
    const tip = add(root, [side * halfWidth * 0.36, halfWidth * 0.1, -halfWidth * 0.75 - pose.tail * 1.2])
    mesh.addTube(curve([add(root, [0, -2, 4]), root, tip], 3), radii, mane, { segments: 8 })
  }
}

function addTail(build: BeastBuild) {
  const { mesh, beast, onTrunk, coat } = build
  const { length, halfWidth, tail } = beast
  const root = onTrunk(0, halfWidth * 0.4, -length * 0.48)
  switch (tail) {
    case 'brush':
      return addBrush(build, root, { turn: 0, rise: 0.75, length: halfWidth * 2.7, radius: halfWidth * 0.56 })
    case 'nine':
      // The nine tails of a fox spirit are shown as five thick ones.
      for (let i = -2; i <= 2; i++) {
        const rise = 0.95 - Math.abs(i) * 0.16
        addBrush(build, root, { turn: i * 27, rise, length: halfWidth * 3, radius: halfWidth * 0.5 })
      }
      return
    case 'stub':
      return mesh.addBall(root, [halfWidth * 0.3, halfWidth * 0.3, halfWidth * 0.34], coat, {
        segments: 8,
        rows: 6,
      })
    case 'thin':
      return addThinTail(build, root)
  }
}

interface Brush {
  /** Degrees by which the tail points to the side. */
  turn: number
  /** How far the tail rises, as a fraction of its length. */
  rise: number
  length: number
  radius: number
}

/** How far a tail swings to the side, in pixels. */
const swayOf = ({ beast, pose }: BeastBuild) => pose.tail * beast.halfWidth * 0.28

/** A bushy tail with a light tip. */
function addBrush(build: BeastBuild, root: Vec, { turn, rise, length, radius }: Brush) {
  const { mesh, belly, coat } = build
  const sway = swayOf(build)
  const pointAt = (along: number, height: number): Vec =>
    add(root, turnY([sway * along, height * length, -along * length], turn))
  const line = [root, pointAt(0.5, rise * 0.35), pointAt(0.95, rise * 0.8), pointAt(1.12, rise * 1.25)]
  const pattern = (_around: number, along: number) => (along > 0.74 ? belly : coat)
  mesh.addTube(curve(line, 5), [radius * 0.35, radius, radius * 0.95, 0.4], pattern, { segments: 12 })
}

/** A thin tail with a tuft at its tip. */
function addThinTail(build: BeastBuild, root: Vec) {
  const { mesh, coat, mane, beast } = build
  const { halfWidth } = beast
  const sway = swayOf(build)
  const middle = add(root, [sway * 0.4, -halfWidth * 0.7, -halfWidth * 1.3])
  const tip = add(root, [sway, halfWidth * 0.5, -halfWidth * 2.6])
  const radii = [halfWidth * 0.24, halfWidth * 0.17, halfWidth * 0.12]
  mesh.addTube(curve([root, middle, tip], 5), radii, coat, { segments: 8 })
  mesh.addBall(tip, [halfWidth * 0.3, halfWidth * 0.3, halfWidth * 0.55], mane, { segments: 8, rows: 6 })
}

/** Saddle, cloth and strap. */
function addHarness({ mesh, beast, onTrunk }: BeastBuild, clothColor: string) {
  const { halfWidth, length } = beast
  const cloth = makeMaterial(clothColor, 0.1)
  /** A line over the back from flank to flank, at a distance from the coat. */
  const overBack = (z: number, distance: number) =>
    Array.from({ length: 13 }, (_, i): Vec => {
      const angle = -1.9 + (i / 12) * 3.8
      const radius = halfWidth + distance
      return onTrunk(Math.sin(angle) * radius, Math.cos(angle) * radius - 0.6, z)
    })
  const rows = [-0.2, -0.1, 0, 0.1, 0.2].map(fraction => overBack(fraction * length, 1.6))
  mesh.addSurface(rows, (across, along) => {
    const isEdge = across < 0.09 || across > 0.91 || along < 0.25 || along > 0.75
    return isEdge ? GOLD : cloth
  })
  const leather = makeMaterial('#5a2e1e', 0.5)
  mesh.addBall(onTrunk(0, halfWidth + 1.6, 0), [halfWidth * 0.52, 2.6, length * 0.15], leather, {
    segments: 14,
    rows: 8,
  })
  mesh.addTube(overBack(length * 0.36, 0.9), [1.2], GOLD, { segments: 6 })
}
