import type { Canvas } from '@napi-rs/canvas'
import { packAtlas } from '../atlas'
import { Mesh } from '../solid/Mesh'
import { render } from '../solid/render'
import { add, turnX, turnZ, type Vec } from '../solid/vector'
import { beastMesh, beastPoses } from './beast'
import type { Part } from './cast'
import { bambooMesh, dragonMesh, ghostMesh, golemMesh, sparrowMesh } from './creatures'
import { person } from './human'
import { plainSwordsman } from './models'
import { type Pose, playerActions, saddleAt } from './pose'
import { drawProp } from './props'
import { weaponMesh } from './weapons'
import { wingsMesh } from './wings'

/** From where figures are seen; the world is painted from the same height. */
const TILT = 22
/** Numbers from 200 face down right, from 400 up right. Turned away, the leading hand is the nearer one. */
const directions = [
  { first: 200, turn: 38, mirrored: false, unseenLeg: 0 },
  { first: 400, turn: 142, mirrored: true, unseenLeg: 1 },
] as const

type Direction = (typeof directions)[number]

/** All players' layers share one canvas, in which a person of this scale stands. */
const PLAYER = { size: 420, scale: 1.06, foot: 20, ridingFoot: 40 }
const layerActions = {
  body: [6, 2, 8, 7, 3, 5],
  wings: [6, 2, 8, 7, 3, 5],
  weapon: [6, 2, 3, 5],
  mount: [8, 7],
}

const DEAD = 5
const isRiding = (action: number) => action === 8 || action === 7

/** On the ground, face down. */
const layDown = (place: Vec): Vec => turnX([place[0], place[1] - 52, place[2] - 9], 90)

function playerLayer(
  part: Part,
  action: number,
  frame: number,
  { unseenLeg }: Direction = directions[0],
): Mesh {
  const pose = playerActions[action]!.pose(frame)
  if (pose.astride) pose.unseenLeg = unseenLeg
  const mesh = layerMesh(part, pose, action, frame)
  return action === DEAD ? mesh.bend(layDown) : mesh
}

function layerMesh(part: Part, pose: Pose, action: number, frame: number) {
  switch (part.layer) {
    case 'weapon':
      return weaponMesh(part.weapon, pose)
    case 'wings':
      return wingsMesh(part.wings, pose)
    case 'mount':
      return mountMesh(part, action === 7, frame / playerActions[action]!.count)
    case 'body':
      return person(part.outfit, pose)
    default:
      throw new Error(`A ${part.layer} is no layer of a player`)
  }
}

function mountMesh({ beast }: Extract<Part, { layer: 'mount' }>, walking: boolean, part: number) {
  const pose = walking ? beastPoses.trot(part) : beastPoses.stand(part)
  // The back follows the saddle exactly, or the rider would slide.
  return beastMesh(beast, { ...pose, pitch: 0, lift: saddleAt(walking, part)[1] - beast.height - 4 })
}

/** What of the mount hides the rider's far leg: a trunk and a neck that every mount has. */
function mountShadow(action: number, frame: number) {
  const mesh = new Mesh()
  const saddle = saddleAt(action === 7, frame / playerActions[action]!.count)
  const at = (y: number, z: number) => add(saddle, [0, y, z])
  const solid = { color: [0, 0, 0], shine: 0, light: 0 } as const
  mesh.sweep([at(-15, -26), at(-15, 27)], [[11, 11]], solid, { front: [0, 1, 0] })
  mesh.sweep(
    [at(-13, 24), at(-1, 35), at(11, 41)],
    [
      [8, 8],
      [5.5, 5.5],
      [4.5, 4.5],
    ],
    solid,
    { front: [0, 0.6, -1] },
  )
  return mesh
}

/** Layers are drawn one over the other, so each leaves out what an earlier one should hide. */
function shadowFor(part: Part, action: number, frame: number, { first }: Direction) {
  if (part.layer === 'body' && isRiding(action)) return mountShadow(action, frame)
  if (part.layer === 'weapon' && first === 400 && action !== DEAD)
    return playerLayer({ layer: 'body', outfit: plainSwordsman }, action, frame)
  return undefined
}

function drawPlayerLayer(path: number, part: Part, actions: readonly number[]) {
  const frames = new Map<string, Canvas>()
  const { size, scale } = PLAYER
  for (const action of actions) {
    for (let frame = 0; frame < playerActions[action]!.count; frame++) {
      const onFoot = isRiding(action) ? null : playerLayer(part, action, frame)
      for (const direction of directions) {
        const { first, turn, mirrored } = direction
        const mesh = onFoot ?? playerLayer(part, action, frame, direction)
        const y = size / 2 + (isRiding(action) ? PLAYER.ridingFoot : PLAYER.foot)
        const hidden = shadowFor(part, action, frame, direction)
        const camera = { turn, tilt: TILT, x: size / 2, y, scale, mirrored }
        frames.set(`1_${path}_${action}_${first + frame}.png`, render(mesh, size, size, camera, { hidden }))
      }
    }
  }
  return frames
}

/** How many pictures a creature's actions have, by the action's number. */
const creatureActions = {
  monster: { 6: 4, 2: 4, 3: 4, 5: 1 },
  pet: { 6: 6, 2: 6, 3: 6 },
} as const

type Creature = Extract<Part, { layer: 'monster' | 'pet' }>

/** The moments of the player's stroke that make a short one. */
const strike = [1, 4, 6, 9]

const spirits = { bamboo: bambooMesh, golem: golemMesh, ghost: ghostMesh }

function creatureMesh(part: Creature, action: number, moment: number): Mesh {
  const lunge = action === 3 ? Math.sin(moment * Math.PI) : 0
  if ('beast' in part) {
    if (action === DEAD) {
      const { height, thick } = part.beast
      return beastMesh(part.beast, beastPoses.stand(0)).bend(place =>
        add(turnZ([place[0], place[1] - height + thick, place[2]], 90), [0, thick * 0.8, 0]),
      )
    }
    const pose = action === 6 ? beastPoses.stand : action === 2 ? beastPoses.walk : beastPoses.attack
    return beastMesh(part.beast, pose(moment))
  }
  if ('flyer' in part) return part.flyer === 'dragon' ? dragonMesh(moment, lunge) : sparrowMesh(moment, lunge)
  const of = playerActions[action]!
  const pose = of.pose(action === 3 ? strike[Math.round(moment * 4)]! : moment * of.count)
  const mesh = 'outfit' in part ? person(part.outfit, pose) : spirits[part.spirit](pose, part.rock)
  if ('prop' in part) drawProp(mesh, part.prop, pose)
  return action === DEAD ? mesh.bend(layDown) : mesh
}

/** The scale at which a standing figure is as high as it should be. */
function scaleFor(mesh: Mesh, height: number) {
  const angle = (TILT * Math.PI) / 180
  let top = 0
  for (let i = 0; i < mesh.vertexCount; i++) {
    const [y, z] = [mesh.vertices[i * 12 + 1]!, mesh.vertices[i * 12 + 2]!]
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
  const scale = scaleFor(creatureMesh(part, 6, 0), part.height)
  const size = Math.ceil((part.height * 2.6 + 60) / 2) * 2
  return (mesh: Mesh, { turn, mirrored }: Direction) =>
    render(mesh, size, size, {
      turn,
      tilt: TILT,
      x: size / 2,
      y: size / 2 + (part.foot ?? 20),
      scale,
      mirrored,
    })
}

/** One picture of it, as it stands in the world. */
export function standingCreature(part: Creature) {
  return creaturePainter(part)(creatureMesh(part, 6, 0), directions[0])
}

function drawTownsman(path: number, { outfit, prop, height }: Extract<Part, { layer: 'npc' }>) {
  const frames = new Map<string, Canvas>()
  const built = (frame: number) => {
    const pose = playerActions[6]!.pose((frame / 4) * 6)
    const mesh = person(outfit, pose)
    drawProp(mesh, prop, pose)
    return mesh
  }
  const scale = scaleFor(person(outfit, playerActions[6]!.pose(0)), height)
  const size = Math.ceil(height * 1.2) * 2
  for (let frame = 0; frame < 4; frame++) {
    const camera = { turn: 30, tilt: TILT, x: size / 2, y: size / 2 + 20, scale }
    frames.set(`3_${path}_00${frame}.png`, render(built(frame), size, size, camera))
  }
  return frames
}

function figureFrames(path: number, part: Part) {
  if (part.layer === 'npc') return drawTownsman(path, part)
  if (part.layer === 'monster' || part.layer === 'pet') return drawCreature(path, part)
  return drawPlayerLayer(path, part, layerActions[part.layer])
}

/** The atlas of one figure or of one layer of a player. */
export function makeFigure(path: number, part: Part) {
  const { layer } = part
  // Pets' rows are of the monsters' kind, and so are their folders.
  const folder = layer === 'npc' ? 'npc' : layer === 'monster' || layer === 'pet' ? 'monster' : 'player'
  return packAtlas(`imgs/${folder}/${path}.png`, figureFrames(path, part), { form: 'figure', trim: true })
}
