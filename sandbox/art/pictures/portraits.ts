import type { Creature } from '../figures/cast'
import { standingCreature } from '../figures/creatureFigure'
import type { Hero } from '../figures/heroes'
import { type Outfit, personMesh } from '../figures/human'
import { jointsOf } from '../figures/joints'
import { ACTION, type Pose, playerActions } from '../figures/pose'
import { weaponMesh } from '../figures/weapons'
import { wingsMesh } from '../figures/wings'
import {
  drawGlow,
  horizontalGradient,
  type Pen,
  paintPicture,
  radialGradient,
  withOpacities,
  withSavedState,
} from '../paint'
import { insetRect } from '../shapes'
import { render } from '../solid/render'

const portraitPose: Pose = {
  ...playerActions[ACTION.stand]!.pose(0),
  twist: -14,
  hands: [
    [23, 62, 12],
    [-17, 50, 9],
  ],
  // High enough for straight legs: a bent knee would stick out through the robe.
  pelvis: [0, 48, 0],
  blade: [0.45, 0.82, 0.2],
  fan: [-0.5, 0.84, 0.2],
  trailing: 2,
  wingBeat: 0.6,
}

/** A hero in full size, for the choice of a career. */
export function hero({ outfit, weapon, wings, light }: Hero) {
  const [width, height] = [740, 600]
  const camera = { turn: 26, tilt: 8, x: 370, y: 560, scale: 3.85 }
  return paintPicture(width, height, pen => {
    drawGlow(pen, 370, 290, 290, withOpacities(light, 0.5, 0.16, 0))
    drawShadow(pen, camera.x, camera.y)
    const layers = [
      wingsMesh(wings, portraitPose),
      weaponMesh(weapon, portraitPose),
      personMesh(outfit, portraitPose),
    ]
    for (const mesh of layers) pen.drawImage(render(mesh, width, height, camera, { ink: 0.6 }), 0, 0)
  })
}

/** The hero's shadow on the ground: a circle that is seen from the side. */
function drawShadow(pen: Pen, x: number, y: number) {
  const radius = 130
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.scale(1, 0.22)
    pen.fillStyle = radialGradient(pen, 0, 0, radius, withOpacities('#02080a', 0.6, 0.4, 0))
    pen.fillRect(-radius, -radius, radius * 2, radius * 2)
  })
}

/** The face of a career's hero, for the round portraits beside names. */
export const heroFace = (outfit: Outfit, size: number) => bust(outfit, size, 37)

/** A speaker of the story, with shoulders and hat. */
export const speakerPortrait = (outfit: Outfit, size: number) => bust(outfit, size, 54)

/** The upper part of a person. `height` is how much of the person fits into the picture. */
function bust(outfit: Outfit, size: number, height: number) {
  const pose = playerActions[ACTION.stand]!.pose(0)
  const [headX, headY] = jointsOf(pose).head
  const scale = size / height
  const x = size / 2 - headX * scale
  const y = size * 0.6 + headY * scale
  const camera = { turn: 24, tilt: 6, x, y, scale }
  return render(personMesh(outfit, pose), size, size, camera, { detail: 4, ink: 0.5 })
}

/**
 * The square of a standing monster that its portrait shows, in fractions of the monster's height. (x, y) is the middle
 * of the square's upper edge, from the middle of the monster's top.
 */
const headAreas = {
  // Beasts on four legs have their heads in front, lower than their tails and horns.
  beast: { x: 0.32, y: 0.26, size: 0.5 },
  upright: { x: 0.05, y: 0, size: 0.6 },
}

/** The width of the edge that stays visible of the frame behind a portrait. */
const PORTRAIT_MARGIN = 4

/** A monster's portrait, which lies on a frame. */
export const monsterHead = (monster: Creature, size = 100) =>
  paintPicture(size, size, pen => {
    pen.clip(insetRect(pen, PORTRAIT_MARGIN, 6))
    drawHead(pen, monster, PORTRAIT_MARGIN)
  })

/** A monster that speaks in the story. */
export const monsterSpeaker = (monster: Creature, size: number) =>
  paintPicture(size, size, pen => {
    drawHead(pen, monster)
    fadeLeftEdge(pen)
  })

/** Fills a picture with the head of a monster, which is rendered in this size to be sharp. */
function drawHead(pen: Pen, monster: Creature, margin = 0) {
  const area = headAreas['beast' in monster ? 'beast' : 'upright']
  const side = pen.canvas.width - 2 * margin
  const height = side / area.size
  const footOffset = (height / monster.height) * (monster.footOffset ?? 20)
  const standing = standingCreature({ ...monster, height, footOffset })
  const left = standing.width / 2 + area.x * height - side / 2
  const top = standing.height / 2 + footOffset - height + area.y * height
  pen.drawImage(standing, margin - left, margin - top)
}

/** A speaker of the story has no frame: the monster's back fades out instead of ending at the picture's edge. */
function fadeLeftEdge(pen: Pen) {
  const { width, height } = pen.canvas
  pen.globalCompositeOperation = 'destination-out'
  pen.fillStyle = horizontalGradient(pen, 0, width / 4, ['#000000', '#00000000'])
  pen.fillRect(0, 0, width / 4, height)
}
