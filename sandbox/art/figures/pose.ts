import { add, cross, length, lerp, multiply, normalize, subtract, type Vec } from '../solid/vector'

/**
 * The pose of a person at one moment. Pairs begin with the side of the weapon hand (+x). Bodies, weapons, wings and
 * clothes are built on the same pose, so the layers always fit together.
 */
export interface Pose {
  pelvis: Vec
  /** Degrees by which the trunk bends forward, and by which it turns away from the weapon hand. */
  lean: number
  twist: number
  hands: readonly [Vec, Vec]
  feet: readonly [Vec, Vec]
  /** The directions in which a sword and an open fan point. */
  blade: Vec
  fan: Vec
  /** How far loose cloth and hair trail behind, in pixels at their ends. */
  trailing: number
  /** The beat of the wings: 1 is raised, -1 lowered. */
  wingBeat: number
  /** Degrees by which the wings are swept back. */
  wingSweep?: number
  isAstride?: boolean
  /** The leg that the mount hides: 0 is on the side of the weapon hand, 1 on the other. */
  hiddenLeg?: 0 | 1
}

/** The numbers of actions in the client's animation table. Monsters, pets and NPCs use some of them, too. */
export const ACTION = { stand: 6, walk: 2, attack: 3, dead: 5, rideStand: 8, rideWalk: 7 } as const

type Gait = 'stand' | 'walk'

const SADDLE_HEIGHT = 78

const sineWave = (progress: number) => Math.sin(progress * Math.PI * 2)

function standingPose(progress: number): Pose {
  const breath = sineWave(progress)
  return {
    pelvis: [0, 45 + breath * 0.35, 0],
    lean: 1,
    twist: -8,
    hands: [
      [19, 47 + breath * 0.9, 7],
      [-16.5, 46 + breath * 0.7, 3],
    ],
    feet: [
      [6.5, 0, 4.5],
      [-6.5, 0, -3],
    ],
    blade: normalize([0.42, -0.5 + breath * 0.02, 0.52]),
    fan: normalize([0.6, 0.7 + breath * 0.03, 0.3]),
    trailing: 2 + breath * 1.2,
    wingBeat: breath * 0.35 + 0.25,
  }
}

/** The fraction of a running cycle in which a foot is on the ground. */
const STANCE_FRACTION = 1 / 3

/**
 * How far ahead a foot is, from 1 to -1, and how high, from 0 to 1. On the ground it moves back evenly, so that it does
 * not seem to slide.
 */
export function stride(phase: number) {
  const progress = phase - Math.floor(phase)
  if (progress < STANCE_FRACTION) return { ahead: 1 - (2 * progress) / STANCE_FRACTION, lift: 0 }
  const swing = (progress - STANCE_FRACTION) / (1 - STANCE_FRACTION)
  return { ahead: -Math.cos(swing * Math.PI), lift: Math.sin(swing * Math.PI) }
}

function walkingPose(progress: number): Pose {
  const leading = stride(progress)
  const other = stride(progress + 0.5)
  const foot = (x: number, { ahead, lift }: ReturnType<typeof stride>): Vec => [x, lift * 13, ahead * 30]
  // The body is lowest when a foot is on the ground and highest between two steps.
  const bob = (1 - Math.cos((progress - STANCE_FRACTION / 2) * Math.PI * 4)) * 2.2
  const swing = (leading.ahead - other.ahead) / 2
  return {
    pelvis: [0, 39.5 + bob, 2],
    lean: 15,
    twist: swing * 10,
    hands: [
      [17, 52 + bob, 7 - swing * 12],
      [-16, 53 + bob, 5 + swing * 15],
    ],
    feet: [foot(5, leading), foot(-5, other)],
    blade: normalize([0.78, -0.42 + swing * 0.06, -0.12]),
    fan: normalize([0.55, 0.5, -0.5 + swing * 0.1]),
    trailing: 12 + Math.abs(swing) * 3,
    wingBeat: Math.cos(progress * Math.PI * 2),
  }
}

/** The saddle rises and falls with the mount's steps. Rider and mount both use this place, so they move together. */
export function saddleAt(gait: Gait, progress: number): Vec {
  if (gait === 'stand') return [0, SADDLE_HEIGHT + sineWave(progress) * 0.6, -2]
  return [0, SADDLE_HEIGHT + sineWave(progress * 2) * 2.2, -2]
}

function ridingPose(gait: Gait, progress: number): Pose {
  const isWalking = gait === 'walk'
  // The mount makes two steps while the animation plays once.
  const swing = sineWave(progress * (isWalking ? 2 : 1))
  const fromSaddle = (x: number, y: number, z: number) => add(saddleAt(gait, progress), [x, y, z])
  const reinsY = 19 + swing * 0.7
  return {
    pelvis: fromSaddle(0, 4, 0),
    lean: isWalking ? 12 : 3,
    twist: 0,
    hands: [fromSaddle(5, reinsY, 19), fromSaddle(-5, reinsY, 19)],
    feet: [fromSaddle(15, -27, 7), fromSaddle(-15, -27, 7)],
    blade: [0, -1, 0],
    fan: [0, 1, 0],
    trailing: isWalking ? 13 + swing * 2 : 2 + swing,
    wingBeat: isWalking ? Math.cos(progress * Math.PI * 2) : swing * 0.35 + 0.25,
    isAstride: true,
  }
}

/** A key frame of the attack, which consists of three strokes. */
interface KeyFrame {
  /** The frame of the attack in which this pose is reached. It may be a fraction. */
  at: number
  /** The hand with the weapon. */
  hand: Vec
  blade: Vec
  lean: number
  twist: number
  /** How far the front foot has stepped forward. */
  step: number
}

// Poses of the first stroke, which the third stroke repeats.
const raisedPose = { hand: [16, 103, 14], blade: [0.2, 0.95, 0.25], lean: 3, twist: 4, step: 8 } as const
const hitPose = { hand: [15, 82, 29], blade: [0.18, 0.25, 0.95], lean: 14, twist: -14, step: 15 } as const
const afterHit = { hand: [15, 55, 28], blade: [0.22, -0.42, 0.88], lean: 20, twist: -22, step: 18 } as const
const lowPose = { hand: [15, 50, 25], blade: [0.26, -0.52, 0.8], lean: 19, twist: -22, step: 18 } as const

/**
 * Three strokes, which hit in the frames 5, 14 and 24. A player attacks every 54 ticks, so each attack shows the next
 * stroke.
 */
const attackKeyFrames: readonly KeyFrame[] = [
  { at: 0, hand: [18, 66, 12], blade: [0.2, 0.7, 0.6], lean: 2, twist: -6, step: 5 },
  { at: 1, hand: [17, 92, -8], blade: [0.25, 0.75, -0.5], lean: -5, twist: 14, step: 3 },
  { at: 2.4, hand: [16, 97, -13], blade: [0.25, 0.35, -0.9], lean: -8, twist: 20, step: 2 },
  { at: 4, ...raisedPose },
  { at: 5, ...hitPose },
  { at: 6, ...afterHit },
  { at: 7.5, ...lowPose },
  { at: 9, hand: [19, 54, 12], blade: [0.4, -0.3, 0.6], lean: 7, twist: -10, step: 10 },
  { at: 10.5, hand: [25, 52, 2], blade: [0.85, -0.3, -0.3], lean: 6, twist: 12, step: 6 },
  { at: 12, hand: [26, 47, -2], blade: [0.8, -0.1, -0.55], lean: 10, twist: 20, step: 5 },
  { at: 13, hand: [21, 47, 16], blade: [0.35, -0.5, 0.8], lean: 15, twist: 0, step: 14 },
  { at: 14, hand: [17, 74, 30], blade: [0.2, 0.2, 0.97], lean: 10, twist: -14, step: 17 },
  { at: 15, hand: [15, 100, 22], blade: [0.15, 0.85, 0.5], lean: 1, twist: -20, step: 17 },
  { at: 16, hand: [15, 109, 8], blade: [0.2, 0.97, -0.2], lean: -5, twist: -18, step: 16 },
  { at: 21, hand: [15, 107, 5], blade: [0.22, 0.95, -0.28], lean: -4, twist: -16, step: 12 },
  { at: 23, ...raisedPose },
  { at: 24, ...hitPose },
  { at: 25, ...afterHit },
  { at: 26.5, ...lowPose },
  { at: 28, hand: [18, 66, 12], blade: [0.2, 0.7, 0.6], lean: 2, twist: -6, step: 5 },
]

const easeInOut = (fraction: number) => fraction * fraction * (3 - 2 * fraction)

export function attackPose(frame: number): Pose {
  const nextIndex = attackKeyFrames.findIndex(({ at }) => at > frame)
  const previous = attackKeyFrames[nextIndex - 1]!
  const next = attackKeyFrames[nextIndex]!
  const progress = easeInOut((frame - previous.at) / (next.at - previous.at))
  const interpolate = (from: number, to: number) => from + (to - from) * progress
  const lean = interpolate(previous.lean, next.lean)
  const step = interpolate(previous.step, next.step)
  const weaponHand = lerp(previous.hand, next.hand, progress)
  const otherHand: Vec = [-17 + step * 0.2, 60 + lean * 0.3, 4 - step * 0.7]
  const blade = normalize(lerp(previous.blade, next.blade, progress))
  return {
    pelvis: [0, 43.5 - step * 0.25, step * 0.35],
    lean,
    twist: interpolate(previous.twist, next.twist),
    hands: [weaponHand, otherHand],
    feet: [
      [7, 0, 3 + step],
      [-7, 0, -4 - step * 0.5],
    ],
    blade,
    fan: blade,
    trailing: 5 + step * 0.4,
    wingBeat: Math.cos((frame / 14) * Math.PI * 2) * 0.8,
  }
}

/** The pose of a dead player. The figure is built upright and laid on the ground afterwards. */
function deadPose(): Pose {
  return {
    pelvis: [0, 45, 0],
    lean: 0,
    twist: 0,
    hands: [
      [23, 96, 2],
      [-19, 40, 2],
    ],
    feet: [
      [8, 2, 0],
      [-7, 0, 2],
    ],
    blade: normalize([0.75, 0.6, 0]),
    fan: normalize([0.75, 0.6, 0]),
    trailing: 0,
    wingBeat: -0.7,
    // The wings lie flat on the ground.
    wingSweep: -4,
  }
}

/** The player's actions, with the number of frames and the pose in each frame. */
export const playerActions: Readonly<Record<number, { count: number; pose: (frame: number) => Pose }>> = {
  [ACTION.stand]: { count: 6, pose: frame => standingPose(frame / 6) },
  [ACTION.walk]: { count: 6, pose: frame => walkingPose(frame / 6) },
  [ACTION.rideStand]: { count: 4, pose: frame => ridingPose('stand', frame / 4) },
  [ACTION.rideWalk]: { count: 6, pose: frame => ridingPose('walk', frame / 6) },
  [ACTION.attack]: { count: 28, pose: attackPose },
  [ACTION.dead]: { count: 1, pose: deadPose },
}

/** The position of an elbow or a knee, from the lengths of its two bones and the direction in which it bends. */
export function findJoint(from: Vec, to: Vec, upper: number, lower: number, bend: Vec): Vec {
  const line = subtract(to, from)
  // A place out of reach is treated like one that is just within reach.
  const distance = Math.min(length(line), (upper + lower) * 0.999)
  const ahead = normalize(line)
  const sideways = normalize(cross(cross(ahead, bend), ahead))
  // The joint is the corner of a triangle whose three sides are known.
  const alongLine = (distance * distance + upper * upper - lower * lower) / (2 * distance)
  const besideLine = Math.sqrt(Math.max(0, upper * upper - alongLine * alongLine))
  return add(from, add(multiply(ahead, alongLine), multiply(sideways, besideLine)))
}
