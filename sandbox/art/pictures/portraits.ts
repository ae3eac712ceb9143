import type { Part } from '../figures/cast'
import type { Hero } from '../figures/heroes'
import { jointsOf, type Outfit, personMesh } from '../figures/human'
import { standingCreature } from '../figures/makeFigure'
import { ACTION, type Pose, playerActions } from '../figures/pose'
import { weaponMesh } from '../figures/weapons'
import { wingsMesh } from '../figures/wings'
import { horizontalGradient, picture, radialGradient, withOpacities, withPen } from '../paint'
import { render } from '../solid/render'

const portraitPose: Pose = {
  ...playerActions[ACTION.stand]!.pose(0),
  twist: -14,
  hands: [
    [23, 62, 12],
    [-17, 50, 9],
  ],
  blade: [0.45, 0.82, 0.2],
  fan: [-0.5, 0.84, 0.2],
  trail: 5,
  wings: 0.6,
}

/** A hero in full size, for the choice of a career. */
export function hero({ outfit, weapon, wings, light }: Hero) {
  const [width, height] = [740, 600]
  return picture(width, height, pen => {
    pen.fillStyle = radialGradient(pen, 370, 290, 290, withOpacities(light, 0.5, 0.16, 0))
    pen.fillRect(0, 0, width, height)
    const camera = { turn: 26, tilt: 8, x: 370, y: 560, scale: 3.85 }
    withPen(pen, () => {
      pen.translate(camera.x, camera.y)
      pen.scale(1, 0.22)
      pen.fillStyle = radialGradient(pen, 0, 0, 130, withOpacities('#02080a', 0.6, 0.4, 0))
      pen.fillRect(-130, -130, 260, 260)
    })
    const look = { detail: 3, ink: 0.6 }
    for (const mesh of [
      wingsMesh(wings, portraitPose),
      weaponMesh(weapon, portraitPose),
      personMesh(outfit, portraitPose),
    ]) {
      pen.drawImage(render(mesh, width, height, camera, look), 0, 0)
    }
  })
}

/** The face of a career's hero, for the round portraits beside names. */
export const head = (outfit: Outfit, size: number) => bust(outfit, size, 37)

/** A speaker of the story, with shoulders and hat. */
export const speaker = (outfit: Outfit, size: number) => bust(outfit, size, 54)

/** The upper part of a person. `height` is how much of the person fits into the picture. */
function bust(outfit: Outfit, size: number, height: number) {
  const pose = playerActions[ACTION.stand]!.pose(0)
  const [x, y] = jointsOf(pose).head
  const scale = size / height
  const camera = { turn: 24, tilt: 6, x: size / 2 - x * scale, y: size * 0.6 + y * scale, scale }
  return render(personMesh(outfit, pose), size, size, camera, { detail: 4, ink: 0.5 })
}

const PORTRAIT_SIZE = 100

type Monster = Extract<Part, { layer: 'monster' | 'pet' }>

/** A monster's portrait, cut out of its standing picture. */
export function monsterHead(part: Monster, size = PORTRAIT_SIZE) {
  const frame = standingCreature(part)
  const top = frame.height / 2 + (part.foot ?? 20) - part.height
  // Beasts on four legs have their heads in front, lower than their tails and horns.
  const [x, y, reach] = 'beast' in part ? [0.32, 0.26, 0.5] : [0.05, 0, 0.6]
  const side = part.height * reach
  return picture(size, size, pen => {
    pen.drawImage(
      frame,
      frame.width / 2 + x * part.height - side / 2,
      top + y * part.height,
      side,
      side,
      0,
      0,
      size,
      size,
    )
    if (size === PORTRAIT_SIZE) return
    // A speaker of the story has no frame: the monster's back fades out instead of ending at the picture's edge.
    pen.globalCompositeOperation = 'destination-out'
    pen.fillStyle = horizontalGradient(pen, 0, size / 4, ['#000000', '#00000000'])
    pen.fillRect(0, 0, size / 4, size)
  })
}
