import { blendMaterials, type Material, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, type Vec } from '../solid/vector'
import type { PersonBuild } from './human'
import { type Side, signOf } from './joints'
import { GOLD } from './materials'

/** Where the robe is tied. */
const waistOf = ({ joints }: PersonBuild) => joints.onTrunk(0, 10, 0)

/** On a mount the robe lies over the thighs and hangs down on both sides. */
export function addRidingRobe(build: PersonBuild) {
  const { mesh, pose, robe, hem, trim } = build
  for (const side of [0, 1] as const) if (side !== pose.hiddenLeg) addThighCover(build, side)
  const back = [
    waistOf(build),
    add(pose.pelvis, [0, 1, -3]),
    add(pose.pelvis, [0, -10, -11 - pose.trailing * 0.3]),
  ]
  const radii = [
    [8.6, 7],
    [12, 9],
    [13, 5],
  ] as const
  mesh.addTube(curve(back, 4), radii, (_, along) => (along > 0.9 ? trim : blendMaterials(robe, hem, along)))
}

/** The part of the robe that lies over one thigh and hangs down from the knee. */
function addThighCover({ mesh, pose, joints, robe, hem, trim }: PersonBuild, side: Side) {
  const outwards = signOf(side)
  const hip = add(pose.pelvis, [outwards * 3, 3, 1])
  const knee = add(joints.knees[side], [outwards * 1.5, 0.5, 0])
  const line = [hip, lerp(hip, knee, 0.55), knee, add(knee, [outwards * 2, -11, -3])]
  const radii = [[8, 7], [8.4, 8], [8.5, 7.6], 8] as const
  mesh.addTube(curve(line, 3), radii, (_, along) => (along > 0.88 ? trim : blendMaterials(robe, hem, along)))
}

/** The lower edge of the robe, which follows the feet: its middle, and half its width and depth. */
function hemOf({ outfit, pose: { pelvis, feet, trailing } }: PersonBuild) {
  const height = outfit.hemHeight ?? 12
  const feetZ = (feet[0][2] + feet[1][2]) / 2
  const stepHalf = Math.abs(feet[0][2] - feet[1][2]) / 2
  // A long robe is wider at its hem.
  const flare = (1 - height / 60) * 7
  const middle: Vec = [pelvis[0], height, feetZ * 0.7 - trailing * 0.5]
  return { middle, flare, stepHalf, radii: [13.5 + flare, 12 + flare * 0.8 + stepHalf * 0.55] as const }
}

/** The robe from the waist down. It is open in front, where the lining shows. */
export function addRobeSkirt(build: PersonBuild) {
  const { mesh, pose, girth } = build
  const { pelvis } = pose
  const { middle, flare, stepHalf, radii: hemRadii } = hemOf(build)
  const line = [waistOf(build), add(pelvis, [0, 2, 0]), lerp(pelvis, middle, 0.55), middle]
  const radii = [
    [8.4 * girth, 7 * girth],
    [11 * girth, 9.4 * girth],
    [12.5 + flare * 0.5, 11 + stepHalf * 0.35],
    hemRadii,
  ] as const
  const fold = (angle: number, along: number) =>
    1 + Math.sin(angle * 8 + 1) * 0.07 * along + Math.cos(angle * 3) * 0.04 * along
  mesh.addTube(curve(line, 4), radii, skirtPattern(build), { segments: 30, fold })
}

/** The skirt has a border at its hem and on both sides of the opening. */
function skirtPattern({ robe, hem, trim, lining }: PersonBuild) {
  return (around: number, along: number) => {
    const fromFront = Math.min(around, 1 - around)
    const isOpen = along > 0.3
    if (isOpen && fromFront < 0.035) return lining
    const isBorder = along > 0.9 || (isOpen && fromFront < 0.068)
    return isBorder ? trim : blendMaterials(robe, hem, along ** 1.4)
  }
}

/** The two ends of the sash, which hang down from its knot. */
export function addSashEnds(build: PersonBuild) {
  const { mesh, outfit, pose, girth } = build
  const knot = add(waistOf(build), [4.5, -2, 7.6 * girth])
  const sash = makeMaterial(outfit.sash)
  const addEnd = (x: number, length: number) => {
    const tip = add(knot, [x + 1.5, -length, 3.5 - pose.trailing * 0.35])
    const middle = add(lerp(knot, tip, 0.5), [0, 0, 3.5])
    const line = curve([add(knot, [x * 0.3, 0, 0]), middle, tip], 4)
    const leftEdge = line.map(point => add(point, [-1.5, 0, 0]))
    const rightEdge = line.map(point => add(point, [1.5, 0, 0]))
    mesh.addSheet(leftEdge, rightEdge, (_, along) => (along > 0.84 ? GOLD : sash), 2)
  }
  addEnd(0, 27)
  addEnd(3, 22)
}

/** A cape from the shoulders to above the ground, or over the back of a mount. */
export function addCape(build: PersonBuild, material: Material) {
  const { mesh, pose, joints } = build
  const { pelvis, trailing } = pose
  const { middle, radii } = hemOf(build)
  // The folds of the robe stand out a little, and must not show through the cape.
  const behindRobe = middle[2] - radii[1] * 1.65
  const edgeOn = (side: -1 | 1) => {
    const shoulder = joints.onTrunk(side * 9, 33, -4)
    const back = add(joints.onTrunk(side * 13, 14, -10), [0, 0, -trailing * 0.35])
    const end: Vec = pose.isAstride
      ? add(pelvis, [side * 13, -3, -24 - trailing * 0.4])
      : [side * 16, 14 + trailing * 0.5, Math.min(pelvis[2] - 12 - trailing * 1.2, behindRobe)]
    return curve([shoulder, back, end], 5)
  }
  mesh.addSheet(edgeOn(-1), edgeOn(1), (_, along) => (along > 0.92 ? GOLD : material), 10)
}
