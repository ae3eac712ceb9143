import type { Canvas } from '@napi-rs/canvas'
import type { Mesh } from '../solid/Mesh'
import { render } from '../solid/render'
import { add, turnZ } from '../solid/vector'
import { bambooMesh } from './bambooSpirit'
import { type Beast, type BeastPose, beastMesh, beastPoses } from './beast'
import type { Creature } from './cast'
import { dragonMesh, sparrowMesh } from './flyers'
import { ghostMesh } from './ghost'
import { golemMesh } from './golem'
import { personMesh } from './human'
import { layDown } from './playerFigure'
import { ACTION, playerActions } from './pose'
import { addProp } from './props'
import { CAMERA_TILT, type Direction, directions } from './view'

const { stand, walk, attack, dead } = ACTION

/** The number of frames of each action. */
const frameCounts = {
  monster: { [stand]: 4, [walk]: 4, [attack]: 4, [dead]: 1 },
  pet: { [stand]: 6, [walk]: 6, [attack]: 6 },
} as const

/** Draws all frames of a monster or a pet. */
export function drawCreature(path: number, creature: Creature) {
  const frames = new Map<string, Canvas>()
  const scale = scaleOf(creature)
  for (const [action, count] of Object.entries(frameCounts[creature.layer])) {
    for (let frame = 0; frame < count; frame++) {
      const mesh = creatureMesh(creature, Number(action), frame / count)
      for (const direction of directions) {
        const name = `8_${path}_${action}_${direction.firstFrame + frame}.png`
        frames.set(name, renderCreature(creature, mesh, scale, direction))
      }
    }
  }
  return frames
}

/** One frame of the creature, standing. */
export function standingCreature(creature: Creature) {
  const mesh = creatureMesh(creature, stand, 0)
  return renderCreature(creature, mesh, scaleFor(mesh, creature.height), directions[0]!)
}

const scaleOf = (creature: Creature) => scaleFor(creatureMesh(creature, stand, 0), creature.height)

function renderCreature(creature: Creature, mesh: Mesh, scale: number, { turn, mirrored }: Direction) {
  const size = Math.ceil((creature.height * 2.6 + 60) / 2) * 2
  const y = size / 2 + (creature.footOffset ?? 20)
  return render(mesh, size, size, { turn, tilt: CAMERA_TILT, x: size / 2, y, scale, mirrored })
}

/** The scale at which a standing figure has the given height in its picture. */
export function scaleFor(mesh: Mesh, height: number) {
  const angle = (CAMERA_TILT * Math.PI) / 180
  let top = 0
  for (let i = 0; i < mesh.vertexCount; i++) {
    const [, y, z] = mesh.placeOf(i)
    top = Math.max(top, y * Math.cos(angle) - z * Math.sin(angle) * 0.5)
  }
  return height / top
}

function creatureMesh(creature: Creature, action: number, progress: number): Mesh {
  if ('beast' in creature) return beastActionMesh(creature.beast, action, progress)
  if ('flyer' in creature) {
    const lunge = action === attack ? Math.sin(progress * Math.PI) : 0
    return flyerMeshes[creature.flyer]({ progress, lunge })
  }
  const mesh = uprightMesh(creature, action, progress)
  return action === dead ? mesh.deform(layDown) : mesh
}

const flyerMeshes = { dragon: dragonMesh, sparrow: sparrowMesh }
const spiritMeshes = { bamboo: bambooMesh, golem: golemMesh, ghost: ghostMesh }

/** Creatures with a human body attack with these frames of the player's first stroke. */
const HUMAN_STRIKE_FRAMES = [1, 4, 6, 9]

/** A person or a spirit, which move like a player. */
function uprightMesh(
  creature: Extract<Creature, { outfit: unknown } | { spirit: unknown }>,
  action: number,
  progress: number,
) {
  const { pose: poseAt, count } = playerActions[action]!
  const frame = action === attack ? HUMAN_STRIKE_FRAMES[Math.round(progress * 4)]! : progress * count
  const pose = poseAt(frame)
  if ('spirit' in creature) return spiritMeshes[creature.spirit](pose, creature.rock)
  const mesh = personMesh(creature.outfit, pose)
  addProp(mesh, creature.prop, pose)
  return mesh
}

const beastActions: Readonly<Record<number, (progress: number) => BeastPose>> = {
  [stand]: beastPoses.stand,
  [walk]: beastPoses.walk,
  [attack]: beastPoses.attack,
}

function beastActionMesh(beast: Beast, action: number, progress: number) {
  if (action !== dead) return beastMesh(beast, beastActions[action]!(progress))
  // A dead beast lies on its side.
  const { height, halfWidth } = beast
  return beastMesh(beast, beastPoses.stand(0)).deform(([x, y, z]) =>
    add(turnZ([x, y - height + halfWidth, z], 90), [0, halfWidth * 0.8, 0]),
  )
}
