import type { Part } from '../figures/cast'
import type { Hero } from '../figures/heroes'
import { bones, type Outfit, person } from '../figures/human'
import { standingCreature } from '../figures/makeFigure'
import { type Pose, playerActions } from '../figures/pose'
import { weaponMesh } from '../figures/weapons'
import { wingsMesh } from '../figures/wings'
import { fade, glow, picture, ramp, withPen } from '../paint'
import { render } from '../solid/render'

const portraitPose: Pose = {
  ...playerActions[6]!.pose(0),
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

/** A hero as large as the window, for the choice of a career. */
export function hero({ outfit, weapon, wings, light }: Hero) {
  const [width, height] = [740, 600]
  return picture(width, height, pen => {
    pen.fillStyle = glow(pen, 370, 290, 290, [fade(light, 0.5), fade(light, 0.16), fade(light, 0)])
    pen.fillRect(0, 0, width, height)
    const camera = { turn: 26, tilt: 8, x: 370, y: 560, scale: 3.85 }
    withPen(pen, () => {
      pen.translate(camera.x, camera.y)
      pen.scale(1, 0.22)
      pen.fillStyle = glow(pen, 0, 0, 130, [fade('#02080a', 0.6), fade('#02080a', 0.4), fade('#02080a', 0)])
      pen.fillRect(-130, -130, 260, 260)
    })
    const look = { detail: 3, ink: 0.6 }
    for (const mesh of [
      wingsMesh(wings, portraitPose),
      weaponMesh(weapon, portraitPose),
      person(outfit, portraitPose),
    ]) {
      pen.drawImage(render(mesh, width, height, camera, look), 0, 0)
    }
  })
}

/** The face of a career, for the round frames beside names. */
export const head = (outfit: Outfit, size: number) => bust(outfit, size, 37)

/** Who speaks is shown with his shoulders and his hat. */
export const speaker = (outfit: Outfit, size: number) => bust(outfit, size, 54)

/** As much of somebody as fits into that height. */
function bust(outfit: Outfit, size: number, height: number) {
  const pose = playerActions[6]!.pose(0)
  const [x, y] = bones(pose).head
  const scale = size / height
  const camera = { turn: 24, tilt: 6, x: size / 2 - x * scale, y: size * 0.6 + y * scale, scale }
  return render(person(outfit, pose), size, size, camera, { detail: 4, ink: 0.5 })
}

const SMALL = 100

type Monster = Extract<Part, { layer: 'monster' | 'pet' }>

/** Monsters look out of their frames as they stand in the world. */
export function monsterHead(part: Monster, size = SMALL) {
  const frame = standingCreature(part)
  const top = frame.height / 2 + (part.foot ?? 20) - part.height
  // Those on four legs carry their heads in front, lower than tails and horns.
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
    if (size === SMALL) return
    // Who speaks stands in no frame: his back fades away instead of ending at the picture's edge.
    pen.globalCompositeOperation = 'destination-out'
    pen.fillStyle = ramp(pen, 0, 0, size / 4, 0, ['#000000', '#00000000'])
    pen.fillRect(0, 0, size / 4, size)
  })
}
