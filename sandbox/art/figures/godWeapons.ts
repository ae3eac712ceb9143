import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { curve, type Vec, verticalLine } from '../solid/vector'
import { addAxeBlades } from './props'

const GOLD = makeMaterial('#f0b840', 1.3)
const STEEL = makeMaterial('#d5e4ee', 1.4, 0.1)
const IRON = makeMaterial('#4a2620', 0.6)
const WOOD = makeMaterial('#6b4028', 0.6)

function addRod(mesh: Mesh, bottom: number, top: number, radius: number, material: Material) {
  mesh.addTube(verticalLine(bottom, top), [radius], material, { segments: 14 })
}

/** A staff of black iron with golden ends and three glowing bands. */
function buildCudgel(mesh: Mesh, glowing: Material) {
  addRod(mesh, -8, 226, 5.4, IRON)
  for (const y of [-10, 176]) addRod(mesh, y, y + 52, 7.4, GOLD)
  for (const y of [-12, 40, 176, 226]) addRod(mesh, y, y + 5, 9, GOLD)
  for (const y of [62, 104, 146]) mesh.addTube(verticalLine(y, y + 6), [6.4], glowing, { segments: 12 })
}

/** A sabre that is widest near its point, with a curved back and a glowing groove. */
function buildBlade(mesh: Mesh, glowing: Material) {
  addRod(mesh, -6, 44, 4, WOOD)
  const pommel: Vec = [0, -10, 0]
  const guard: Vec = [0, 48, 0]
  mesh.addBall(pommel, 7, GOLD, { segments: 12, rows: 8 })
  mesh.addBall(guard, [17, 4, 9], GOLD, { segments: 16, rows: 8 })
  const back: readonly Vec[] = [
    [0, 50, 0],
    [5, 110, 0],
    [6, 168, 0],
    [-20, 228, 0],
  ]
  mesh.addTube(curve(back, 6), [[9, 2.6], [15, 2.6], [20, 2.2], 0.4], STEEL, { segments: 10 })
  const groove = back.map(([x, y]): Vec => [x + 2, y * 0.94 + 4, 0])
  mesh.addTube(curve(groove, 6), [[3, 3.8], [5, 3.8], [5, 3.4], 0.4], glowing, { segments: 6 })
}

/** An axe with two blades and a glowing jewel on each. */
function buildAxe(mesh: Mesh, glowing: Material) {
  const headHeight = 140
  addRod(mesh, -10, 168, 3.4, WOOD)
  for (const y of [-8, 40, 110, 150]) addRod(mesh, y, y + 6, 5, GOLD)
  addAxeBlades(mesh, (up, aside) => [aside, headHeight + up, 0], 48)
  for (const side of [-1, 1])
    mesh.addBall([side * 18, headHeight, 0], [6, 9, 4], glowing, { segments: 12, rows: 8 })
}

const builders = { cudgel: buildCudgel, blade: buildBlade, axe: buildAxe }

export type GodWeaponKind = keyof typeof builders

/** One of the three god weapons, standing upright. Its glowing parts have the given colour. */
export function godWeaponMesh(kind: GodWeaponKind, color: string) {
  const mesh = new Mesh()
  builders[kind](mesh, makeMaterial(color, 1.2, 0.5))
  return mesh
}
