import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, lerp, multiply, normalize, subtract, turnX, turnY, type Vec } from '../solid/vector'
import { drawHead } from './head'
import { GOLD, JEWEL, SKIN } from './materials'
import { findJoint, type Pose } from './pose'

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
  woman?: boolean
  /** Height of the hem above the ground. */
  length?: number
  sleeves?: 'wide' | 'narrow'
  shoulders?: 'plates' | 'furs' | 'none'
  head?: 'crown' | 'pin' | 'helmet' | 'hat' | 'buns' | 'bald' | 'straw' | 'bull' | 'horns' | 'loops'
  /** How the hair is worn at the back. */
  hairstyle?: 'loose' | 'tail' | 'braid' | 'short'
  face?: 'calm' | 'keen' | 'merry' | 'gentle'
  plate?: string
  beard?: string
  cape?: string
  /** A factor on the width of the trunk. */
  stout?: number
}

function blendMaterials(from: Material, to: Material, part: number): Material {
  const at = (k: 0 | 1 | 2) => from.color[k] + (to.color[k] - from.color[k]) * part
  return { color: [at(0), at(1), at(2)], shine: from.shine, light: from.light }
}

/** The positions of the body's joints in a pose. */
export function jointsOf(pose: Pose) {
  const { pelvis, lean, twist } = pose
  const up = (x: number, y: number, z: number): Vec => add(pelvis, turnX(turnY([x, y, z], -twist), lean))
  const shoulders = [up(11.2, 32, 0), up(-11.2, 32, 0)] as const
  const hips = [add(pelvis, [5, 0, 0]), add(pelvis, [-5, 0, 0])] as const
  const elbows = shoulders.map((shoulder, side) =>
    findJoint(shoulder, pose.hands[side]!, 15.5, 15.5, side === 0 ? [0.8, -0.5, -0.6] : [-0.8, -0.5, -0.6]),
  ) as unknown as readonly [Vec, Vec]
  const knees = hips.map((hip, side) =>
    findJoint(
      hip,
      add(pose.feet[side]!, [0, 5, 0]),
      21,
      21,
      pose.astride ? [side === 0 ? 1 : -1, 0.2, 0.75] : [0, 0, 1],
    ),
  ) as unknown as readonly [Vec, Vec]
  return { up, shoulders, hips, elbows, knees, head: add(up(0, 48.5, 0.5), [0, 0, lean * 0.1]) }
}

export function personMesh(outfit: Outfit, pose: Pose): Mesh {
  const mesh = new Mesh()
  const joints = jointsOf(pose)
  drawLegs(mesh, outfit, pose, joints)
  drawSkirt(mesh, outfit, pose, joints)
  drawTrunk(mesh, outfit, pose, joints)
  drawArms(mesh, outfit, pose, joints)
  // Heads are drawn larger than life, so that faces can be recognised on a phone.
  const neck = joints.up(0, 38, 0)
  const from = mesh.vertexCount
  drawHead(mesh, outfit, pose, joints)
  mesh.deform(place => add(neck, multiply(subtract(place, neck), 1.16)), from)
  return mesh
}

export type Joints = ReturnType<typeof jointsOf>

function drawLegs(mesh: Mesh, outfit: Outfit, pose: Pose, { hips, knees }: Joints) {
  const boots = makeMaterial(outfit.boots, 0.25)
  const trousers = makeMaterial(outfit.lining)
  for (const side of [0, 1] as const) {
    if (side === pose.unseenLeg) continue
    const ankle = add(pose.feet[side], [0, 5, -1])
    mesh.sweep(
      curve([hips[side], knees[side], lerp(knees[side], ankle, 0.4)], 3),
      [5.4, [4.6, 4.8], 4],
      trousers,
    )
    const cuff = makeMaterial(outfit.trim, 0.6)
    mesh.sweep(
      curve([lerp(knees[side], ankle, 0.25), lerp(knees[side], ankle, 0.6), ankle], 3),
      [
        [5, 5.2],
        [4.4, 4.8],
        [3.9, 4.2],
      ],
      (_, along) => (along < 0.2 ? cuff : boots),
    )
    const toe = pose.astride ? 0 : Math.max(0, pose.feet[side][1]) * 2
    mesh.ball(add(pose.feet[side], [0, 3.2, 2.6]), [3.9, 3.2, 7.4], boots, {
      turn: [toe, 0, 0],
      segments: 12,
      rows: 8,
    })
  }
}

function drawSkirt(mesh: Mesh, outfit: Outfit, pose: Pose, { up, knees }: Joints) {
  const robe = makeMaterial(outfit.robe)
  const hem = makeMaterial(outfit.hem ?? outfit.robe)
  const trim = makeMaterial(outfit.trim, 0.8)
  const lining = makeMaterial(outfit.lining)
  const stout = outfit.stout ?? 1
  const waist = up(0, 10, 0)
  if (pose.astride) {
    // On a mount the robe lies over the thighs and hangs down on both sides.
    for (const side of [0, 1] as const) {
      if (side === pose.unseenLeg) continue
      const out = side === 0 ? 1 : -1
      const from = add(pose.pelvis, [out * 3, 3, 1])
      const knee = add(knees[side], [out * 1.5, 0.5, 0])
      mesh.sweep(
        curve([from, lerp(from, knee, 0.55), knee, add(knee, [out * 2, -11, -3])], 3),
        [[8, 7], [8.4, 8], [8.5, 7.6], 8],
        (_, along) => (along > 0.88 ? trim : blendMaterials(robe, hem, along)),
      )
    }
    mesh.sweep(
      curve([waist, add(pose.pelvis, [0, 1, -3]), add(pose.pelvis, [0, -10, -11 - pose.trail * 0.3])], 4),
      [
        [8.6, 7],
        [12, 9],
        [13, 5],
      ],
      (_, along) => (along > 0.9 ? trim : blendMaterials(robe, hem, along)),
    )
    return
  }
  const low = outfit.length ?? 12
  const middle = (pose.feet[0][2] + pose.feet[1][2]) / 2
  const spread = Math.abs(pose.feet[0][2] - pose.feet[1][2]) / 2
  const back = -pose.trail * 0.5
  const end: Vec = [pose.pelvis[0], low, middle * 0.7 + back]
  const path = curve([waist, add(pose.pelvis, [0, 2, 0]), lerp(pose.pelvis, end, 0.55), end], 4)
  const wide = (1 - low / 60) * 7
  mesh.sweep(
    path,
    [
      [8.4 * stout, 7 * stout],
      [11 * stout, 9.4 * stout],
      [12.5 + wide * 0.5, 11 + spread * 0.35],
      [13.5 + wide, 12 + wide * 0.8 + spread * 0.55],
    ],
    (around, along) => {
      const front = Math.min(around, 1 - around)
      if (along > 0.3 && front < 0.035) return lining
      if (along > 0.9) return trim
      if (along > 0.3 && front < 0.068) return trim
      return blendMaterials(robe, hem, along ** 1.4)
    },
    {
      segments: 30,
      fold: (angle, along) => 1 + Math.sin(angle * 8 + 1) * 0.07 * along + Math.cos(angle * 3) * 0.04 * along,
    },
  )
  // The ends of the sash.
  const knot = add(waist, [4.5, -2, 7.6 * stout])
  for (const [x, drop] of [
    [0, 27],
    [3, 22],
  ] as const) {
    const tip = add(knot, [x + 1.5, -drop, 3.5 - pose.trail * 0.35])
    const line = curve([add(knot, [x * 0.3, 0, 0]), add(lerp(knot, tip, 0.5), [0, 0, 3.5]), tip], 4)
    mesh.sheet(
      line.map(point => add(point, [-1.5, 0, 0])),
      line.map(point => add(point, [1.5, 0, 0])),
      (_, along) => (along > 0.84 ? GOLD : makeMaterial(outfit.sash)),
      2,
    )
  }
}

function drawTrunk(mesh: Mesh, outfit: Outfit, pose: Pose, { up, shoulders }: Joints) {
  const robe = makeMaterial(outfit.robe)
  const trim = makeMaterial(outfit.trim, 0.8)
  const lining = makeMaterial(outfit.lining)
  const stout = outfit.stout ?? 1
  const chest = outfit.woman ? 9.6 : 11.2
  const front = turnY([0, 0, 1], -pose.twist)
  const plate = outfit.plate ? makeMaterial(outfit.plate, 0.9) : null
  mesh.sweep(
    curve([up(0, 3, 0), up(0, 12, 0), up(0, 24, 0.6), up(0, 32, 0), up(0, 37, 0)], 4),
    [
      [9.6 * stout, 8 * stout],
      [(outfit.woman ? 7 : 8) * stout, 6.4 * stout],
      [chest * stout, 8 * stout],
      [chest - 0.4, 6.2],
      4.6,
    ],
    (_, along) => (plate && along > 0.25 && along < 0.86 ? plate : robe),
    { segments: 24, front },
  )
  // Two collars cross over the chest: a light one, and the robe's own above it.
  for (const [material, size, lift] of [
    [lining, 2.5, 0],
    [trim, 1.7, 0.9],
  ] as const) {
    for (const out of [1, -1]) {
      const bust = 7.6 * stout + lift
      const line = [
        up(out * 4.8, 37, -1.5),
        up(out * (5.2 + lift), 33.5, 4 + lift),
        up(out * (3.4 + lift * 1.6), 27, bust),
        up(out * (0.4 + lift), 19, bust),
        up(out * -2.6, 12.5, 6.7 * stout + lift),
      ]
      mesh.sweep(
        curve(line, 3),
        [
          [size, 1],
          [size, 1],
          [size, 1],
        ],
        material,
        { segments: 8, front },
      )
    }
  }
  mesh.sweep(
    [up(0, 7.6, 0), up(0, 13, 0)],
    [
      [9.3 * stout, 7.9 * stout],
      [8.7 * stout, 7.5 * stout],
    ],
    makeMaterial(outfit.sash, 0.2),
    { segments: 20, front },
  )
  mesh.ball(up(0, 10.4, 8 * stout), [3.1, 2.7, 1.6], GOLD, { segments: 10, rows: 6 })
  mesh.ball(up(0, 10.4, 9.2 * stout), [1.5, 1.4, 1], JEWEL, { segments: 8, rows: 5 })
  mesh.sweep([up(0, 35, 0), up(0, 41, 0.4)], [3.6, 3.4], makeMaterial(outfit.skin ?? SKIN, 0, 0.3), {
    segments: 10,
  })

  if (outfit.shoulders === 'plates' || outfit.shoulders === 'furs') {
    const metal =
      outfit.shoulders === 'plates' ? makeMaterial(outfit.plate ?? outfit.trim, 1) : makeMaterial('#efe6d2')
    shoulders.forEach((shoulder, side) => {
      const out = side === 0 ? 1 : -1
      for (const [drop, size] of [
        [3.4, 5.4],
        [0.6, 6.2],
      ] as const) {
        mesh.dome(
          add(shoulder, [out * (1.6 + drop * 0.35), 1.6 - drop, 0]),
          [size, 3.8, size],
          () => 0.6,
          (_, along) => (along > 0.8 ? GOLD : metal),
          { turn: [0, 0, out * -24], segments: 18, rows: 8 },
        )
      }
    })
  }
  if (outfit.cape) {
    const cape = makeMaterial(outfit.cape)
    const hem = 14
    const sides = [-1, 1].map(out =>
      curve(
        [
          up(out * 9, 33, -4),
          add(up(out * 13, 14, -10), [0, 0, -pose.trail * 0.35]),
          pose.astride
            ? add(pose.pelvis, [out * 13, -3, -24 - pose.trail * 0.4])
            : [out * 16, hem + pose.trail * 0.5, pose.pelvis[2] - 12 - pose.trail * 1.2],
        ],
        5,
      ),
    )
    mesh.sheet(sides[0]!, sides[1]!, (_, along) => (along > 0.92 ? GOLD : cape), 10)
  }
}

function drawArms(mesh: Mesh, outfit: Outfit, pose: Pose, { shoulders, elbows }: Joints) {
  const robe = makeMaterial(outfit.robe)
  const hem = makeMaterial(outfit.hem ?? outfit.robe)
  const trim = makeMaterial(outfit.trim, 0.8)
  const wide = outfit.sleeves === 'wide'
  for (const side of [0, 1] as const) {
    const [shoulder, elbow, hand] = [shoulders[side], elbows[side], pose.hands[side]]
    const droop: Vec = wide ? [0, -5, -pose.trail * 0.22] : [0, 0, 0]
    const wrist = add(lerp(elbow, hand, wide ? 0.82 : 0.85), droop)
    const front = normalize(subtract([0, -1, 0], multiply([0, 1, 0], 0)))
    mesh.sweep(
      curve([shoulder, lerp(shoulder, elbow, 0.6), elbow, wrist], 4),
      wide ? [5, [4.8, 5.2], [5, 6.4], [5.2, 10.5]] : [5.2, [4.6, 4.8], [4.1, 4.2], 3.5],
      (_, along) => (along > (wide ? 0.9 : 0.8) ? trim : blendMaterials(robe, hem, along ** 2 * 0.8)),
      { segments: 16, front },
    )
    mesh.ball(shoulder, [5.2, 5, 5.2], robe, { segments: 12, rows: 8 })
    if (!wide && outfit.plate) {
      mesh.sweep(
        [lerp(elbow, hand, 0.22), lerp(elbow, hand, 0.82)],
        [4.4, 3.9],
        makeMaterial(outfit.plate, 1),
        { segments: 12 },
      )
    }
    mesh.ball(hand, [2.9, 3.1, 2.9], makeMaterial(outfit.skin ?? SKIN, 0, 0.3), { segments: 10, rows: 7 })
  }
}
