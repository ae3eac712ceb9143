import type { Canvas } from '@napi-rs/canvas'
import { packAtlas } from '../atlas'
import { render } from '../solid/render'
import type { FigureLook } from './cast'
import { drawCreature, scaleFor } from './creatureFigure'
import { personMesh } from './human'
import { drawPlayerLayer } from './playerFigure'
import { ACTION, playerActions } from './pose'
import { addProp } from './props'
import { CAMERA_TILT } from './view'

const NPC_FRAME_COUNT = 4

/** NPCs only stand, and face the viewer. */
function drawNpc(path: number, { outfit, prop, height }: Extract<FigureLook, { layer: 'npc' }>) {
  const frames = new Map<string, Canvas>()
  const { pose: poseAt, count } = playerActions[ACTION.stand]!
  const scale = scaleFor(personMesh(outfit, poseAt(0)), height)
  const size = Math.ceil(height * 1.2) * 2
  const camera = { turn: 30, tilt: CAMERA_TILT, x: size / 2, y: size / 2 + 20, scale }
  for (let frame = 0; frame < NPC_FRAME_COUNT; frame++) {
    const pose = poseAt((frame / NPC_FRAME_COUNT) * count)
    const mesh = personMesh(outfit, pose)
    addProp(mesh, prop, pose)
    frames.set(`3_${path}_00${frame}.png`, render(mesh, size, size, camera))
  }
  return frames
}

/** The frames of a figure, and the folder from which the client loads them. */
function drawFigure(path: number, look: FigureLook) {
  switch (look.layer) {
    case 'npc':
      return { folder: 'npc', frames: drawNpc(path, look) }
    case 'monster':
    case 'pet':
      return { folder: 'monster', frames: drawCreature(path, look) }
    default:
      return { folder: 'player', frames: drawPlayerLayer(path, look) }
  }
}

/** Draws the atlas of one figure, or of one layer of a player. */
export function makeFigure(path: number, look: FigureLook) {
  const { folder, frames } = drawFigure(path, look)
  return packAtlas(`imgs/${folder}/${path}.png`, frames, { kind: 'figure', trim: true })
}
