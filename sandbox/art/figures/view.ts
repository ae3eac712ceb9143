/** Degrees by which the camera looks down on figures. It looks down on the map more steeply. */
export const CAMERA_TILT = 22

/** A direction in which figures look, with the view from which they are drawn. */
export interface Direction {
  /** The number of the direction's first frame. */
  firstFrame: number
  /** Degrees by which the figure is turned: at 0 it faces the viewer, at 90 it faces right. */
  turn: number
  /** Whether the figure is mirrored, so that its weapon hand is the one nearer to the viewer. */
  mirrored: boolean
  isFromBehind: boolean
}

/** Down right and up right. The client mirrors the frames for the left. */
export const directions: readonly Direction[] = [
  { firstFrame: 200, turn: 38, mirrored: false, isFromBehind: false },
  { firstFrame: 400, turn: 142, mirrored: true, isFromBehind: true },
]
