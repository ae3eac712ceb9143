import { add, turnX, turnY, type Vec } from '../solid/vector'
import { findJoint, type Pose } from './pose'

/** Lengths of bones, in pixels. Both bones of an arm and of a leg are equally long. */
const ARM_BONE_LENGTH = 15.5
const LEG_BONE_LENGTH = 21

/** The two sides of the body: 0 is that of the weapon hand (+x), 1 the other one (-x). */
export type Side = 0 | 1

/** The sign of x on a side of the body: 1 on that of the weapon hand, -1 on the other one. */
export const signOf = (side: Side) => (side === 0 ? 1 : -1)

/** The positions of the body's joints in a pose. Pairs begin with the side of the weapon hand. */
export function jointsOf(pose: Pose) {
  const { pelvis, lean, twist } = pose
  /** Converts a point of the upright trunk, relative to the pelvis, to its position in the pose. */
  const onTrunk = (x: number, y: number, z: number): Vec => add(pelvis, turnX(turnY([x, y, z], -twist), lean))
  const shoulders = [onTrunk(11.2, 32, 0), onTrunk(-11.2, 32, 0)] as const
  const hips = [add(pelvis, [5, 0, 0]), add(pelvis, [-5, 0, 0])] as const
  const elbowOf = (side: Side) =>
    findJoint(shoulders[side], pose.hands[side], ARM_BONE_LENGTH, ARM_BONE_LENGTH, [
      signOf(side) * 0.8,
      -0.5,
      -0.6,
    ])
  const kneeOf = (side: Side) => {
    const ankle = add(pose.feet[side], [0, 5, 0])
    const bend: Vec = pose.isAstride ? [signOf(side), 0.2, 0.75] : [0, 0, 1]
    return findJoint(hips[side], ankle, LEG_BONE_LENGTH, LEG_BONE_LENGTH, bend)
  }
  return {
    onTrunk,
    shoulders,
    hips,
    elbows: [elbowOf(0), elbowOf(1)] as const,
    knees: [kneeOf(0), kneeOf(1)] as const,
    head: add(onTrunk(0, 48.5, 0.5), [0, 0, lean * 0.1]),
  }
}

export type Joints = ReturnType<typeof jointsOf>
