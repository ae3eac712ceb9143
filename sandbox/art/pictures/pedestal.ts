import { Mesh, makeMaterial, type Pattern } from '../solid/Mesh'
import { render } from '../solid/render'
import type { Vec } from '../solid/vector'

const STONE = makeMaterial('#c9c2ae')
const SHADED_STONE = makeMaterial('#a49d8b')
const GOLD = makeMaterial('#e8b84e', 1)
const JADE = makeMaterial('#5fb39c', 0.6)

interface Step {
  /** The heights of the step's foot and top above the ground, in pixels. */
  from: number
  to: number
  radius: number
  wall: Pattern
  top: Pattern
}

function addRoundStep(mesh: Mesh, { from, to, radius, wall, top }: Step) {
  const look = { segments: 48 }
  const edge: Vec = [0, to, 0]
  mesh.addTube([[0, from, 0], edge], [radius, radius], wall, look)
  mesh.addTube([edge, [0, to + 0.5, 0]], [radius, 0], top, look)
}

/**
 * The pedestal for the statue of the city's king. The top of the pedestal is 68 pixels above its foot, and
 * the middle of the picture 38 pixels.
 */
export function pedestal() {
  const mesh = new Mesh()
  const slabs: Pattern = around => (Math.floor(around * 16) % 2 ? STONE : SHADED_STONE)
  addRoundStep(mesh, { from: 0, to: 14, radius: 80, wall: slabs, top: STONE })
  addRoundStep(mesh, { from: 14, to: 26, radius: 68, wall: STONE, top: SHADED_STONE })
  addRoundStep(mesh, { from: 26, to: 32, radius: 60, wall: GOLD, top: GOLD })
  addRoundStep(mesh, { from: 32, to: 72, radius: 54, wall: slabs, top: STONE })
  addRoundStep(mesh, {
    from: 72,
    to: 85,
    radius: 60,
    wall: around => (Math.floor(around * 24) % 3 ? GOLD : JADE),
    top: STONE,
  })
  addRoundStep(mesh, { from: 85, to: 85.5, radius: 50, wall: GOLD, top: GOLD })
  addRoundStep(mesh, { from: 85.5, to: 86, radius: 46, wall: STONE, top: STONE })
  return render(mesh, 180, 180, { turn: 0, tilt: 36.87, x: 90, y: 128 }, { ink: 0.5 })
}
