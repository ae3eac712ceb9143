import { Mesh, makeMaterial, type Pattern } from '../solid/Mesh'
import { render } from '../solid/render'
import type { Vec } from '../solid/vector'

const STONE = makeMaterial('#c9c2ae')
const SHADED = makeMaterial('#a49d8b')
const GOLD = makeMaterial('#e8b84e', 1)
const JADE = makeMaterial('#5fb39c', 0.6)

/** A round step of the pedestal: its wall and its top. */
function step(mesh: Mesh, bottom: number, top: number, radius: number, wall: Pattern, cover: Pattern) {
  const look = { segments: 48 }
  const rim = [radius, radius] as const
  const edge: Vec = [0, top, 0]
  mesh.addTube([[0, bottom, 0], edge], [rim, rim], wall, look)
  mesh.addTube([edge, [0, top + 0.5, 0]], [rim, 0], cover, look)
}

/**
 * The pedestal for the statue of the city's king. Its top is 68 pixels above its foot, the middle of the picture 38.
 */
export function pedestal() {
  const mesh = new Mesh()
  const slabs: Pattern = around => (Math.floor(around * 16) % 2 ? STONE : SHADED)
  step(mesh, 0, 14, 80, slabs, STONE)
  step(mesh, 14, 26, 68, STONE, SHADED)
  step(mesh, 26, 32, 60, GOLD, GOLD)
  step(mesh, 32, 72, 54, slabs, STONE)
  step(mesh, 72, 85, 60, around => (Math.floor(around * 24) % 3 ? GOLD : JADE), STONE)
  step(mesh, 85, 85.5, 50, GOLD, GOLD)
  step(mesh, 85.5, 86, 46, STONE, STONE)
  return render(mesh, 180, 180, { turn: 0, tilt: 36.87, x: 90, y: 128 }, { ink: 0.5 })
}
