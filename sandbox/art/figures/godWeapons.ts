import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { curve, type Vec } from '../solid/vector'
import { addAxeBlades } from './props'

const GOLD = makeMaterial('#f0b840', 1.3)
const STEEL = makeMaterial('#d5e4ee', 1.4, 0.1)
const FRONT: Vec = [0, 0, 1]

/** A ring of gold around a shaft. */
function addGoldBand(mesh: Mesh, bottom: number, height: number, radius: number) {
  mesh.sweep(
    [
      [0, bottom, 0],
      [0, bottom + height, 0],
    ],
    [radius],
    GOLD,
    { segments: 14 },
  )
}

function addRod(mesh: Mesh, bottom: number, top: number, radius: number, colour: string) {
  mesh.sweep(
    [
      [0, bottom, 0],
      [0, top, 0],
    ],
    [radius],
    makeMaterial(colour, 0.6),
    { segments: 14 },
  )
}

/** A staff of black iron with golden ends. */
function cudgel(mesh: Mesh, glowing: Material) {
  addRod(mesh, -8, 226, 5.4, '#4a2620')
  for (const bottom of [-10, 176]) addGoldBand(mesh, bottom, 52, 7.4)
  for (const y of [-12, 40, 176, 226]) addGoldBand(mesh, y, 5, 9)
  for (const y of [62, 104, 146]) {
    mesh.sweep(
      [
        [0, y, 0],
        [0, y + 6, 0],
      ],
      [6.4],
      glowing,
      { segments: 12 },
    )
  }
}

/** A sabre that is widest near its point, with a curved back. */
function blade(mesh: Mesh, glowing: Material) {
  addRod(mesh, -6, 44, 4, '#6b4028')
  mesh.ball([0, -10, 0], 7, GOLD, { segments: 12, rows: 8 })
  mesh.ball([0, 48, 0], [17, 4, 9], GOLD, { segments: 16, rows: 8 })
  const back: Vec[] = [
    [0, 50, 0],
    [5, 110, 0],
    [6, 168, 0],
    [-20, 228, 0],
  ]
  mesh.sweep(curve(back, 6), [[9, 2.6], [15, 2.6], [20, 2.2], 0.4], STEEL, { segments: 10, front: FRONT })
  mesh.sweep(
    curve(
      back.map(([x, y]): Vec => [x + 2, y * 0.94 + 4, 0]),
      6,
    ),
    [[3, 3.8], [5, 3.8], [5, 3.4], 0.4],
    glowing,
    { segments: 6, front: FRONT },
  )
}

function axe(mesh: Mesh, glowing: Material) {
  addRod(mesh, -10, 168, 3.4, '#6b4028')
  for (const y of [-8, 40, 110, 150]) addGoldBand(mesh, y, 6, 5)
  addAxeBlades(mesh, (up, aside) => [aside, 140 + up, 0], 48)
  for (const side of [-1, 1]) mesh.ball([side * 18, 140, 0], [6, 9, 4], glowing, { segments: 12, rows: 8 })
}

const builders = { cudgel, blade, axe }

export type GodWeaponKind = keyof typeof builders

/** One of the three god weapons, standing upright. */
export function godWeaponMesh(kind: GodWeaponKind, colour: string) {
  const mesh = new Mesh()
  builders[kind](mesh, makeMaterial(colour, 1.2, 0.5))
  return mesh
}
