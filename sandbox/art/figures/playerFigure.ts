import type { Canvas } from '@napi-rs/canvas'
import { Mesh } from '../solid/Mesh'
import { render } from '../solid/render'
import { add, turnX, type Vec } from '../solid/vector'
import { type Beast, beastMesh, beastPoses } from './beast'
import type { FigureLook } from './cast'
import { personMesh } from './human'
import { plainSwordsman } from './models'
import { ACTION, playerActions, saddleAt } from './pose'
import { CAMERA_TILT, type Direction, directions } from './view'
import { weaponMesh } from './weapons'
import { wingsMesh } from './wings'

/** What one layer of a player looks like: the body, the weapon, the wings or the mount. */
type LayerLook = Extract<FigureLook, { layer: 'body' | 'weapon' | 'wings' | 'mount' }>

/** All layers are drawn on canvases of this size, so that they fit together. */
const CANVAS_SIZE = 420
const FIGURE_SCALE = 1.06
/** How far below the middle of the picture a player stands, and how far a mount does. */
const PLAYER_FOOT_OFFSET = 20
const MOUNT_FOOT_OFFSET = 40

const { stand, walk, attack, dead, rideStand, rideWalk } = ACTION
/** The actions in which each layer is drawn. Weapons are not shown on a mount. */
const layerActions: Readonly<Record<LayerLook['layer'], readonly number[]>> = {
  body: [stand, walk, rideStand, rideWalk, attack, dead],
  wings: [stand, walk, rideStand, rideWalk, attack, dead],
  weapon: [stand, walk, attack, dead],
  mount: [rideStand, rideWalk],
}

/** One picture of an action, in one direction. */
interface Moment {
  action: number
  frame: number
  direction: Direction
}

const isRiding = ({ action }: Moment) => action === rideStand || action === rideWalk

/** How far the action has come, from 0 to 1. */
const progressOf = ({ action, frame }: Moment) => frame / playerActions[action]!.count

/** Turns a standing figure so that it lies on the ground, face down. */
export const layDown = ([x, y, z]: Vec): Vec => turnX([x, y - 52, z - 9], 90)

/** Draws all frames of one layer. */
export function drawPlayerLayer(path: number, look: LayerLook) {
  const frames = new Map<string, Canvas>()
  for (const action of layerActions[look.layer]) {
    for (let frame = 0; frame < playerActions[action]!.count; frame++) {
      for (const direction of directions) {
        const name = `1_${path}_${action}_${direction.firstFrame + frame}.png`
        frames.set(name, drawLayer(look, { action, frame, direction }))
      }
    }
  }
  return frames
}

function drawLayer(look: LayerLook, moment: Moment) {
  const { turn, mirrored } = moment.direction
  const y = CANVAS_SIZE / 2 + (isRiding(moment) ? MOUNT_FOOT_OFFSET : PLAYER_FOOT_OFFSET)
  const camera = { turn, tilt: CAMERA_TILT, x: CANVAS_SIZE / 2, y, scale: FIGURE_SCALE, mirrored }
  return render(layerMesh(look, moment), CANVAS_SIZE, CANVAS_SIZE, camera, {
    occluder: occluderFor(look, moment),
  })
}

function layerMesh(look: LayerLook, moment: Moment) {
  const mesh = standingLayerMesh(look, moment)
  return moment.action === dead ? mesh.deform(layDown) : mesh
}

function standingLayerMesh(look: LayerLook, moment: Moment) {
  switch (look.layer) {
    case 'body':
      return personMesh(look.outfit, poseAt(moment))
    case 'weapon':
      return weaponMesh(look.weapon, poseAt(moment))
    case 'wings':
      return wingsMesh(look.wings, poseAt(moment))
    case 'mount':
      return mountMesh(look.beast, moment)
  }
}

function poseAt(moment: Moment) {
  const pose = playerActions[moment.action]!.pose(moment.frame)
  // The mount hides the leg that is farther from the viewer.
  if (pose.isAstride) pose.hiddenLeg = moment.direction.isFromBehind ? 1 : 0
  return pose
}

const saddleOf = (moment: Moment) =>
  saddleAt(moment.action === rideWalk ? 'walk' : 'stand', progressOf(moment))

function mountMesh(beast: Beast, moment: Moment) {
  const progress = progressOf(moment)
  const pose = moment.action === rideWalk ? beastPoses.trot(progress) : beastPoses.stand(progress)
  const saddleHeight = saddleOf(moment)[1]
  // The mount's back follows the saddle exactly, or the rider would slide on it.
  return beastMesh(beast, { ...pose, pitch: 0, lift: saddleHeight - beast.height - 4 })
}

/** The client draws a player's layers one over the other. So each layer leaves out what an earlier one should hide. */
function occluderFor({ layer }: LayerLook, moment: Moment) {
  if (layer === 'body' && isRiding(moment)) return mountOccluder(moment)
  const isBehindBody = layer === 'weapon' && moment.direction.isFromBehind && moment.action !== dead
  return isBehindBody ? layerMesh({ layer: 'body', outfit: plainSwordsman }, moment) : undefined
}

/** The parts of every mount that hide the rider's far leg: a trunk and a neck. */
function mountOccluder(moment: Moment) {
  const mesh = new Mesh()
  const saddle = saddleOf(moment)
  const at = (y: number, z: number) => add(saddle, [0, y, z])
  // Only the shape counts: an occluder is never seen.
  const material = { color: [0, 0, 0], shine: 0, light: 0 } as const
  const trunk = [at(-15, -26), at(-15, 27)]
  const neck = [at(-13, 24), at(-1, 35), at(11, 41)]
  mesh.addTube(trunk, [11], material, { front: [0, 1, 0] })
  mesh.addTube(neck, [8, 5.5, 4.5], material, { front: [0, 0.6, -1] })
  return mesh
}
