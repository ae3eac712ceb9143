import type { Canvas } from '@napi-rs/canvas'
import { packAtlas } from '../atlas'
import { Mesh, VERTEX_SIZE } from '../solid/Mesh'
import { render } from '../solid/render'
import { add, turnX, turnZ, type Vec } from '../solid/vector'
import { type Beast, type BeastPose, beastMesh, beastPoses } from './beast'
import type { Part } from './cast'
import { bambooMesh, dragonMesh, ghostMesh, golemMesh, sparrowMesh } from './creatures'
import { personMesh } from './human'
import { plainSwordsman } from './models'
import { ACTION, type Pose, playerActions, saddleAt } from './pose'
import { drawProp } from './props'
import { weaponMesh } from './weapons'
import { wingsMesh } from './wings'

/** Degrees by which the camera looks down on figures. It looks down on the map more steeply. */
const CAMERA_TILT = 22
/**
 * Frames from 200 on show a figure that faces down right, those from 400 on one that faces up right. The latter is
 * mirrored, so that the hand with the weapon is the one nearer to the viewer.
 */
const directions = [
  { first: 200, turn: 38, mirrored: false, unseenLeg: 0 },
  { first: 400, turn: 142, mirrored: true, unseenLeg: 1 },
] as const

type Direction = (typeof directions)[number]

/**
 * All layers of a player are drawn on canvases of this size. `foot` is how far below the middle a player stands,
 * `ridingFoot` how far his mount does.
 */
const PLAYER = { size: 420, scale: 1.06, foot: 20, ridingFoot: 40 }
const { stand, walk, attack, dead, rideStand, rideWalk } = ACTION
/** Weapons are not shown on a mount. */
const layerActions = {
  body: [stand, walk, rideStand, rideWalk, attack, dead],
  wings: [stand, walk, rideStand, rideWalk, attack, dead],
  weapon: [stand, walk, attack, dead],
  mount: [rideStand, rideWalk],
}

const isRiding = (action: number) => action === rideStand || action === rideWalk
const gaitOf = (action: number) => (action === rideWalk ? 'walk' : 'stand')
/** How far an action has come at a frame, from 0 to 1. */
const progressAt = (action: number, frame: number) => frame / playerActions[action]!.count

/** Turns a standing figure so that it lies on the ground, face down. */
const layDown = (place: Vec): Vec => turnX([place[0], place[1] - 52, place[2] - 9], 90)

function playerLayerMesh(
  part: Part,
  action: number,
  frame: number,
  { unseenLeg }: Direction = directions[0],
): Mesh {
  const pose = playerActions[action]!.pose(frame)
  if (pose.astride) pose.unseenLeg = unseenLeg
  const mesh = layerMesh(part, pose, action, frame)
  return action === dead ? mesh.deform(layDown) : mesh
}

function layerMesh(part: Part, pose: Pose, action: number, frame: number) {
  switch (part.layer) {
    case 'weapon':
      return weaponMesh(part.weapon, pose)
    case 'wings':
      return wingsMesh(part.wings, pose)
    case 'mount':
      return mountMesh(part, action, progressAt(action, frame))
    case 'body':
      return personMesh(part.outfit, pose)
    default:
      throw new Error(`A ${part.layer} is no layer of a player`)
  }
}

function mountMesh({ beast }: Extract<Part, { layer: 'mount' }>, action: number, progress: number) {
  const pose = action === rideWalk ? beastPoses.trot(progress) : beastPoses.stand(progress)
  const saddleHeight = saddleAt(gaitOf(action), progress)[1]
  // The mount's back follows the saddle exactly, or the rider would slide on it.
  return beastMesh(beast, { ...pose, pitch: 0, lift: saddleHeight - beast.height - 4 })
}

/** The parts of every mount that hide the rider's far leg: a trunk and a neck. */
function mountOccluder(action: number, frame: number) {
  const mesh = new Mesh()
  const saddle = saddleAt(gaitOf(action), progressAt(action, frame))
  const at = (y: number, z: number) => add(saddle, [0, y, z])
  // Only the shape counts: an occluder is never seen.
  const solid = { color: [0, 0, 0], shine: 0, light: 0 } as const
  mesh.sweep([at(-15, -26), at(-15, 27)], [11], solid, { front: [0, 1, 0] })
  mesh.sweep([at(-13, 24), at(-1, 35), at(11, 41)], [8, 5.5, 4.5], solid, { front: [0, 0.6, -1] })
  return mesh
}

/** The client draws a player's layers one over the other. So each layer leaves out what an earlier one should hide. */
function occluderFor(part: Part, action: number, frame: number, { first }: Direction) {
  if (part.layer === 'body' && isRiding(action)) return mountOccluder(action, frame)
  const isSeenFromBehind = first === 400 && action !== dead
  if (part.layer !== 'weapon' || !isSeenFromBehind) return undefined
  return playerLayerMesh({ layer: 'body', outfit: plainSwordsman }, action, frame)
}

function drawPlayerLayer(path: number, part: Part, actions: readonly number[]) {
  const frames = new Map<string, Canvas>()
  const { size, scale } = PLAYER
  for (const action of actions) {
    for (let frame = 0; frame < playerActions[action]!.count; frame++) {
      // On a mount the two directions need meshes of their own, since another leg is hidden.
      const sharedMesh = isRiding(action) ? null : playerLayerMesh(part, action, frame)
      for (const direction of directions) {
        const { first, turn, mirrored } = direction
        const mesh = sharedMesh ?? playerLayerMesh(part, action, frame, direction)
        const y = size / 2 + (isRiding(action) ? PLAYER.ridingFoot : PLAYER.foot)
        const occluder = occluderFor(part, action, frame, direction)
        const camera = { turn, tilt: CAMERA_TILT, x: size / 2, y, scale, mirrored }
        frames.set(`1_${path}_${action}_${first + frame}.png`, render(mesh, size, size, camera, { occluder }))
      }
    }
  }
  return frames
}

/** The number of frames of each action. */
const creatureActions = {
  monster: { [stand]: 4, [walk]: 4, [attack]: 4, [dead]: 1 },
  pet: { [stand]: 6, [walk]: 6, [attack]: 6 },
} as const

type Creature = Extract<Part, { layer: 'monster' | 'pet' }>

/** Creatures with a human body attack with these frames of the player's first stroke. */
const HUMAN_STRIKE_FRAMES = [1, 4, 6, 9]

const spiritMeshes = { bamboo: bambooMesh, golem: golemMesh, ghost: ghostMesh }

function creatureMesh(part: Creature, action: number, progress: number): Mesh {
  if ('beast' in part) return beastActionMesh(part.beast, action, progress)
  if ('flyer' in part) {
    const lunge = action === attack ? Math.sin(progress * Math.PI) : 0
    return part.flyer === 'dragon' ? dragonMesh(progress, lunge) : sparrowMesh(progress, lunge)
  }
  const { pose: poseAt, count } = playerActions[action]!
  const pose = poseAt(action === attack ? HUMAN_STRIKE_FRAMES[Math.round(progress * 4)]! : progress * count)
  const mesh = 'outfit' in part ? personMesh(part.outfit, pose) : spiritMeshes[part.spirit](pose, part.rock)
  if ('prop' in part) drawProp(mesh, part.prop, pose)
  return action === dead ? mesh.deform(layDown) : mesh
}

const beastActions: Readonly<Record<number, (progress: number) => BeastPose>> = {
  [stand]: beastPoses.stand,
  [walk]: beastPoses.walk,
  [attack]: beastPoses.attack,
}

function beastActionMesh(beast: Beast, action: number, progress: number) {
  if (action !== dead) return beastMesh(beast, beastActions[action]!(progress))
  // A dead beast lies on its side.
  const { height, thick } = beast
  return beastMesh(beast, beastPoses.stand(0)).deform(place =>
    add(turnZ([place[0], place[1] - height + thick, place[2]], 90), [0, thick * 0.8, 0]),
  )
}

/** The scale at which a standing figure has the given height in its picture. */
function scaleFor(mesh: Mesh, height: number) {
  const angle = (CAMERA_TILT * Math.PI) / 180
  let top = 0
  for (let i = 0; i < mesh.vertexCount; i++) {
    const y = mesh.vertices[i * VERTEX_SIZE + 1]!
    const z = mesh.vertices[i * VERTEX_SIZE + 2]!
    top = Math.max(top, y * Math.cos(angle) - z * Math.sin(angle) * 0.5)
  }
  return height / top
}

function drawCreature(path: number, part: Creature) {
  const frames = new Map<string, Canvas>()
  const draw = creaturePainter(part)
  for (const [action, count] of Object.entries(creatureActions[part.layer])) {
    for (let frame = 0; frame < count; frame++) {
      const mesh = creatureMesh(part, Number(action), frame / count)
      for (const direction of directions) {
        frames.set(`8_${path}_${action}_${direction.first + frame}.png`, draw(mesh, direction))
      }
    }
  }
  return frames
}

function creaturePainter(part: Creature) {
  const scale = scaleFor(creatureMesh(part, stand, 0), part.height)
  const size = Math.ceil((part.height * 2.6 + 60) / 2) * 2
  return (mesh: Mesh, { turn, mirrored }: Direction) =>
    render(mesh, size, size, {
      turn,
      tilt: CAMERA_TILT,
      x: size / 2,
      y: size / 2 + (part.foot ?? 20),
      scale,
      mirrored,
    })
}

/** One frame of the creature, standing. */
export function standingCreature(part: Creature) {
  return creaturePainter(part)(creatureMesh(part, stand, 0), directions[0])
}

const NPC_FRAMES = 4

function drawNpc(path: number, { outfit, prop, height }: Extract<Part, { layer: 'npc' }>) {
  const frames = new Map<string, Canvas>()
  const { pose: poseAt, count } = playerActions[stand]!
  const scale = scaleFor(personMesh(outfit, poseAt(0)), height)
  const size = Math.ceil(height * 1.2) * 2
  const camera = { turn: 30, tilt: CAMERA_TILT, x: size / 2, y: size / 2 + 20, scale }
  for (let frame = 0; frame < NPC_FRAMES; frame++) {
    const pose = poseAt((frame / NPC_FRAMES) * count)
    const mesh = personMesh(outfit, pose)
    drawProp(mesh, prop, pose)
    frames.set(`3_${path}_00${frame}.png`, render(mesh, size, size, camera))
  }
  return frames
}

function figureFrames(path: number, part: Part) {
  if (part.layer === 'npc') return drawNpc(path, part)
  if (part.layer === 'monster' || part.layer === 'pet') return drawCreature(path, part)
  return drawPlayerLayer(path, part, layerActions[part.layer])
}

function folderOf({ layer }: Part) {
  if (layer === 'npc') return 'npc'
  // The client loads pets from the monsters' folder.
  if (layer === 'monster' || layer === 'pet') return 'monster'
  return 'player'
}

/** Draws the atlas of one figure, or of one layer of a player. */
export function makeFigure(path: number, part: Part) {
  return packAtlas(`imgs/${folderOf(part)}/${path}.png`, figureFrames(path, part), {
    kind: 'figure',
    trim: true,
  })
}
