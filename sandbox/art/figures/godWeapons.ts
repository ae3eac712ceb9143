import { Mesh, type Stuff, stuff } from '../solid/Mesh'
import { curve, type Vec } from '../solid/vector'
import { axeBlades } from './props'

const GOLD = stuff('#f0b840', 1.3)
const STEEL = stuff('#d5e4ee', 1.4, 0.1)
const FLAT: Vec = [0, 0, 1]

/** A ring of gold around a shaft. */
function band(mesh: Mesh, bottom: number, height: number, radius: number) {
  mesh.sweep(
    [
      [0, bottom, 0],
      [0, bottom + height, 0],
    ],
    [[radius, radius]],
    GOLD,
    { segments: 14 },
  )
}

function rod(mesh: Mesh, bottom: number, top: number, radius: number, colour: string) {
  mesh.sweep(
    [
      [0, bottom, 0],
      [0, top, 0],
    ],
    [[radius, radius]],
    stuff(colour, 0.6),
    { segments: 14 },
  )
}

/** Black iron between golden ends. */
function cudgel(mesh: Mesh, glowing: Stuff) {
  rod(mesh, -8, 226, 5.4, '#4a2620')
  for (const bottom of [-10, 176]) band(mesh, bottom, 52, 7.4)
  for (const y of [-12, 40, 176, 226]) band(mesh, y, 5, 9)
  for (const y of [62, 104, 146]) {
    mesh.sweep(
      [
        [0, y, 0],
        [0, y + 6, 0],
      ],
      [[6.4, 6.4]],
      glowing,
      { segments: 12 },
    )
  }
}

/** Broad towards its point, with a bent back. */
function blade(mesh: Mesh, glowing: Stuff) {
  rod(mesh, -6, 44, 4, '#6b4028')
  mesh.ball([0, -10, 0], [7, 7, 7], GOLD, { segments: 12, rows: 8 })
  mesh.ball([0, 48, 0], [17, 4, 9], GOLD, { segments: 16, rows: 8 })
  const back: Vec[] = [
    [0, 50, 0],
    [5, 110, 0],
    [6, 168, 0],
    [-20, 228, 0],
  ]
  mesh.sweep(
    curve(back, 6),
    [
      [9, 2.6],
      [15, 2.6],
      [20, 2.2],
      [0.4, 0.4],
    ],
    STEEL,
    { segments: 10, front: FLAT },
  )
  mesh.sweep(
    curve(
      back.map(([x, y]): Vec => [x + 2, y * 0.94 + 4, 0]),
      6,
    ),
    [
      [3, 3.8],
      [5, 3.8],
      [5, 3.4],
      [0.4, 0.4],
    ],
    glowing,
    { segments: 6, front: FLAT },
  )
}

function axe(mesh: Mesh, glowing: Stuff) {
  rod(mesh, -10, 168, 3.4, '#6b4028')
  for (const y of [-8, 40, 110, 150]) band(mesh, y, 6, 5)
  axeBlades(mesh, (up, aside) => [aside, 140 + up, 0], 48)
  for (const side of [-1, 1]) mesh.ball([side * 18, 140, 0], [6, 9, 4], glowing, { segments: 12, rows: 8 })
}

const kinds = { cudgel, blade, axe }

export type GodWeaponKind = keyof typeof kinds

/** The three god weapons, upright. */
export function godWeapon(kind: GodWeaponKind, colour: string) {
  const mesh = new Mesh()
  kinds[kind](mesh, stuff(colour, 1.2, 0.5))
  return mesh
}
