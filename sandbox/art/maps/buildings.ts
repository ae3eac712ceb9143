import { mix } from '../paint'
import { type Material, type Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, turnY, type Vec } from '../solid/vector'

/**
 * Converts a place in a building's own space into one of the mesh: x to the side, y up, z to the front, in map pixels.
 */
export type Site = (x: number, y: number, z: number) => Vec

export const siteAt =
  (turn: number): Site =>
  (x, y, z) =>
    turnY([x, y, z], turn)

const RED = makeMaterial('#a8382a', 0.25)
const DARK_RED = makeMaterial('#6f231c', 0.1)
const WALL = makeMaterial('#efe3c8')
const STONE = makeMaterial('#b9b19b')
const DARK_STONE = makeMaterial('#8f8a7a')
const GOLD = makeMaterial('#e8b84e', 1)
const LIGHT = makeMaterial('#ffd98a', 0, 0.75)
const WOOD = makeMaterial('#6b452c', 0.1)
const MORTAR = makeMaterial('#6a6150')

export interface RoofColors {
  tile: string
  shade: string
}

export const roofs = {
  jade: { tile: '#3f9c8a', shade: '#2b7668' },
  slate: { tile: '#6f8790', shade: '#526870' },
  gold: { tile: '#e0a23c', shade: '#b97a24' },
  cinnabar: { tile: '#b8523a', shade: '#8f3a2a' },
} satisfies Record<string, RoofColors>

function addBlock(mesh: Mesh, site: Site, center: Vec, half: Vec, material: Material) {
  const [x, y, z] = center
  const [w, h, d] = half
  const corner = (sx: number, sy: number, sz: number) => site(x + sx * w, y + sy * h, z + sz * d)
  const faces: readonly (readonly (readonly [number, number, number])[])[] = [
    [
      [-1, 1, 1],
      [1, 1, 1],
      [-1, -1, 1],
      [1, -1, 1],
    ],
    [
      [1, 1, -1],
      [-1, 1, -1],
      [1, -1, -1],
      [-1, -1, -1],
    ],
    [
      [-1, 1, -1],
      [1, 1, -1],
      [-1, 1, 1],
      [1, 1, 1],
    ],
    [
      [1, 1, 1],
      [1, 1, -1],
      [1, -1, 1],
      [1, -1, -1],
    ],
    [
      [-1, 1, -1],
      [-1, 1, 1],
      [-1, -1, -1],
      [-1, -1, 1],
    ],
  ]
  for (const [a, b, c, d2] of faces) {
    mesh.surface(
      [
        [corner(...a!), corner(...b!)],
        [corner(...c!), corner(...d2!)],
      ],
      material,
    )
  }
}

/** A hipped roof whose eaves sweep up at the corners. */
export function addRoof(
  mesh: Mesh,
  site: Site,
  y: number,
  half: readonly [number, number],
  rise: number,
  colors: RoofColors,
) {
  const [w, d] = half
  const [tile, shade] = [makeMaterial(colors.tile, 0.25), makeMaterial(colors.shade, 0.1)]
  const ridge = Math.max(0, w - d) * 0.92 + w * 0.06
  const side = 14
  const around = (part: number, ring: number): Vec => {
    // Goes around the rectangle side by side. The eaves rise towards each corner.
    const edge = Math.floor(part / side) % 4
    const along = (part % side) / side
    const at = along * 2 - 1
    const corner = Math.abs(at) ** 4
    const [rw, rd] = [ridge + (w - ridge) * ring, d * ring]
    const lift = ring ** 3 * corner * rise * 0.34
    const height = y + rise * (1 - ring) ** 1.55 + lift
    const out = 1 + ring ** 3 * corner * 0.07
    const places: readonly (readonly [number, number])[] = [
      [at * rw, rd],
      [rw, -at * rd],
      [-at * rw, -rd],
      [-rw, at * rd],
    ]
    const [px, pz] = places[edge]!
    return site(px * out, height, pz * out)
  }
  const rows = [0.02, 0.2, 0.4, 0.6, 0.8, 1].map(ring =>
    Array.from({ length: side * 4 }, (_, part) => around(part, ring)),
  )
  mesh.surface(rows, part => (Math.floor(part * side * 4) % 2 ? tile : shade), { closed: true })
  // Closes the eaves from below.
  const under = rows.at(-1)!.map(([px, py, pz]): Vec => [px * 0.9, py - rise * 0.09, pz * 0.9])
  mesh.surface([rows.at(-1)!, under], GOLD, { closed: true })
  for (let corner = 0; corner < 4; corner++) {
    const hip = [0.04, 0.3, 0.6, 0.85, 1].map(ring => add(around(corner * side, ring), [0, 2, 0]))
    mesh.sweep(curve(hip, 3), [3.4, 3.6], shade, { segments: 6 })
    mesh.ball(add(hip.at(-1)!, [0, 4, 0]), [4, 5, 4], GOLD, { segments: 7, rows: 5 })
  }
  mesh.sweep([site(-ridge - 4, y + rise + 2, 0), site(ridge + 4, y + rise + 2, 0)], [5], GOLD, {
    segments: 8,
  })
  for (const end of [-1, 1]) {
    mesh.sweep(
      curve(
        [
          site(end * ridge, y + rise, 0),
          site(end * (ridge + 9), y + rise + 8, 0),
          site(end * (ridge + 4), y + rise + 19, 0),
        ],
        3,
      ),
      [5, 4.5, 1],
      GOLD,
      { segments: 7 },
    )
  }
}

function addColumns(
  mesh: Mesh,
  site: Site,
  xs: readonly number[],
  z: number,
  from: number,
  to: number,
  thick = 5,
) {
  for (const x of xs) {
    mesh.sweep([site(x, from, z), site(x, to, z)], [thick], RED, { segments: 8 })
    mesh.sweep([site(x, from, z), site(x, from + 6, z)], [thick * 1.5], STONE, { segments: 8 })
  }
}

function addWindow(mesh: Mesh, site: Site, x: number, y: number, z: number, w: number, h: number) {
  addBlock(mesh, site, [x, y, z], [w, h, 1], LIGHT)
  for (let bar = -1; bar <= 1; bar++)
    addBlock(mesh, site, [x + (bar * w * 2) / 3, y, z + 1.5], [1.1, h, 0.8], DARK_RED)
  for (const bar of [-0.33, 0.33]) addBlock(mesh, site, [x, y + h * bar, z + 1.5], [w, 1.1, 0.8], DARK_RED)
  addBlock(mesh, site, [x, y + h, z + 1.5], [w + 1.5, 1.6, 1.2], DARK_RED)
}

function addSteps(mesh: Mesh, site: Site, z: number, width: number, height: number) {
  const count = Math.max(2, Math.round(height / 9))
  for (let i = 0; i < count; i++) {
    const rise = (height * (count - i)) / count
    addBlock(
      mesh,
      site,
      [0, rise / 2, z + i * 9 + 4],
      [width, rise / 2, 5],
      i % 2 ? STONE : makeMaterial('#c8c0aa'),
    )
  }
}

/** A town house: plinth, white walls between red posts, lit windows, tiled roof. */
export function house(
  mesh: Mesh,
  site: Site,
  [w, d]: readonly [number, number],
  colors: RoofColors,
  wall = 62,
) {
  addBlock(mesh, site, [0, 7, 0], [w + 10, 7, d + 10], STONE)
  addBlock(mesh, site, [0, 14 + wall / 2, 0], [w, wall / 2, d], WALL)
  addBlock(mesh, site, [0, 22, 0], [w + 0.6, 8, d + 0.6], DARK_STONE)
  const bays = Math.max(3, Math.round(w / 26) | 1)
  for (let bay = 0; bay < bays; bay++) {
    const x = ((bay + 0.5) / bays) * 2 * w - w
    if (bay === (bays - 1) / 2) {
      addBlock(mesh, site, [x, 14 + wall * 0.36, d + 0.8], [w / bays - 3, wall * 0.36, 1.2], DARK_RED)
      for (const leaf of [-1, 1])
        addBlock(
          mesh,
          site,
          [x + leaf * (w / bays) * 0.42, 14 + wall * 0.34, d + 2],
          [(w / bays) * 0.34, wall * 0.3, 1],
          WOOD,
        )
    } else addWindow(mesh, site, x, 14 + wall * 0.52, d + 0.8, w / bays - 5, wall * 0.24)
  }
  addColumns(
    mesh,
    site,
    Array.from({ length: bays + 1 }, (_, i) => (i / bays) * 2 * w - w),
    d + 2,
    12,
    14 + wall,
    3.6,
  )
  for (const end of [-1, 1]) addColumns(mesh, site, [end * w], -d, 12, 14 + wall, 3.6)
  addRoof(mesh, site, 12 + wall, [w + 26, d + 26], d * 0.72 + 14, colors)
  addSteps(mesh, site, d + 10, w / bays + 6, 14)
}

/** The hall of the city: a terrace, a colonnade and two roofs. */
export function hall(mesh: Mesh, site: Site, [w, d]: readonly [number, number], colors: RoofColors) {
  const base = 34
  addBlock(mesh, site, [0, base / 2, 0], [w + 46, base / 2, d + 40], DARK_STONE)
  addBlock(mesh, site, [0, base - 2, 0], [w + 48, 4, d + 42], STONE)
  addSteps(mesh, site, d + 40, w * 0.36, base)
  for (let i = -4; i <= 4; i++) {
    if (Math.abs(i) < 2) continue
    addBlock(mesh, site, [(i / 4) * (w + 42), base + 8, d + 38], [3, 9, 3], STONE)
  }
  addBlock(mesh, site, [0, base + 44, -6], [w, 46, d - 10], RED)
  for (let bay = -3; bay <= 3; bay++) addWindow(mesh, site, (bay / 3.5) * w, base + 40, d - 15, w / 8.4, 30)
  addColumns(
    mesh,
    site,
    [-1, -0.66, -0.33, 0.33, 0.66, 1].map(part => part * (w + 12)),
    d + 16,
    base,
    base + 88,
    7,
  )
  addRoof(mesh, site, base + 86, [w + 52, d + 50], 46, colors)
  addBlock(mesh, site, [0, base + 134, 0], [w * 0.62, 20, d * 0.5], DARK_RED)
  for (let bay = -2; bay <= 2; bay++)
    addWindow(mesh, site, (bay / 2.6) * w * 0.6, base + 134, d * 0.5 + 1, w / 11, 12)
  addRoof(mesh, site, base + 150, [w * 0.74 + 26, d * 0.62 + 26], 60, colors)
  addBlock(mesh, site, [0, base + 80, d + 22], [34, 13, 2], GOLD)
  addBlock(mesh, site, [0, base + 80, d + 24], [30, 10, 1.5], makeMaterial('#123f3a'))
}

/** An open pavilion on posts. */
export function pavilion(mesh: Mesh, site: Site, size: number, colors: RoofColors, tiers = 1) {
  addBlock(mesh, site, [0, 8, 0], [size + 12, 8, size + 12], STONE)
  addSteps(mesh, site, size + 12, size * 0.4, 16)
  addBlock(mesh, site, [0, 17, 0], [size, 2, size], makeMaterial('#d5cbb0'))
  for (const z of [-size + 6, size - 6]) addColumns(mesh, site, [-size + 6, size - 6], z, 16, 84, 4.6)
  for (const z of [-size + 6, size - 6]) addBlock(mesh, site, [0, 30, z], [size - 6, 2, 2], RED)
  let [y, reach] = [80, size + 24]
  for (let tier = 0; tier < tiers; tier++) {
    addRoof(mesh, site, y, [reach, reach], 44, colors)
    y += 46
    reach *= 0.72
    if (tier + 1 < tiers) addBlock(mesh, site, [0, y, 0], [reach * 0.62, 14, reach * 0.62], DARK_RED)
    y += 12
  }
  mesh.ball(site(0, y + 4, 0), [8, 11, 8], GOLD, { segments: 12, rows: 8 })
}

/** A piece of the city wall with battlements, along the x axis. */
export function rampart(mesh: Mesh, site: Site, half: number) {
  const brick = makeMaterial('#9c937e')
  addBlock(mesh, site, [0, 42, 0], [half, 42, 20], brick)
  for (let course = 1; course < 5; course++)
    addBlock(mesh, site, [0, course * 16, 20.4], [half, 0.8, 0.5], DARK_STONE)
  addBlock(mesh, site, [0, 86, 0], [half, 3, 23], STONE)
  for (let x = -half + 12; x < half; x += 32) addBlock(mesh, site, [x, 97, 18], [9, 9, 4], brick)
}

/** A tower over a gate in the city wall. The road runs through it along the z axis. */
export function gateTower(mesh: Mesh, site: Site) {
  const [half, deep, high] = [130, 44, 112]
  const arch = { half: 44, spring: 42 }
  const pier = (half - arch.half) / 2
  for (const side of [-1, 1])
    addBlock(mesh, site, [side * (half - pier), high / 2, 0], [pier, high / 2, deep], MORTAR)
  const crown = (arch.spring + arch.half + high) / 2
  addBlock(mesh, site, [0, crown, 0], [arch.half, high - crown, deep], MORTAR)
  addMasonry(mesh, site, [half, high], deep + 0.5, arch)
  addArchway(mesh, site, deep, arch)
  addBlock(mesh, site, [0, high + 4, 0], [half + 6, 4, deep + 6], STONE)
  addBlock(mesh, site, [0, 148, 0], [84, 28, 28], RED)
  for (let bay = -2; bay <= 2; bay++) addWindow(mesh, site, bay * 32, 148, 29, 12, 17)
  addColumns(mesh, site, [-104, -62, -21, 21, 62, 104], 40, 120, 178, 4.4)
  addRoof(mesh, site, 176, [136, 66], 54, roofs.jade)
}

interface Arch {
  half: number
  /** The height at which the straight sides end and the arch begins. */
  spring: number
}

/** A wall of stones in rows, with an opening for an arch. */
function addMasonry(
  mesh: Mesh,
  site: Site,
  [half, high]: readonly [number, number],
  z: number,
  { half: opening, spring }: Arch,
) {
  const [course, length] = [14, 30]
  const tones = ['#c9bb98', '#b5a88a', '#d3c7a6', '#bfb08e', '#aa9d80'].map(tone => makeMaterial(tone))
  for (let row = 0; row * course < high; row++) {
    const [low, top] = [row * course, (row + 1) * course]
    const rise = Math.max(0, low - spring)
    const edge = rise < opening ? Math.sqrt(opening ** 2 - rise ** 2) : 0
    for (const side of [-1, 1]) {
      let to = half
      for (let stone = 0; to > edge; stone++) {
        const from = Math.max(edge, half - (stone + (row % 2 ? 0.5 : 1)) * length)
        const [left, right] = side < 0 ? [-to, -from] : [from, to]
        mesh.surface(
          [
            [site(left + 1, top - 1, z), site(right - 1, top - 1, z)],
            [site(left + 1, low + 1, z), site(right - 1, low + 1, z)],
          ],
          tones[(row * 3 + stone * 2 + side + 1) % tones.length]!,
        )
        to = from
      }
    }
  }
}

/** The stones around a passage, and the passage itself, which leads into the dark. */
function addArchway(mesh: Mesh, site: Site, deep: number, { half, spring }: Arch) {
  const [stones, thick, jambs] = [9, 13, 3]
  const stone = (i: number) => makeMaterial(i % 2 ? '#e6dbbd' : '#d6caa9')
  const at = (part: number, reach: number) =>
    site(-Math.cos(part * Math.PI) * reach, spring + Math.sin(part * Math.PI) * reach, deep + 2)
  for (let i = 0; i < stones; i++) {
    const [from, to] = [i / stones, (i + 1) / stones]
    mesh.surface(
      [
        [at(from, half + thick), at(to, half + thick)],
        [at(from, half), at(to, half)],
      ],
      i === (stones - 1) / 2 ? GOLD : stone(i),
    )
  }
  const jamb = spring / jambs / 2
  for (const side of [-1, 1])
    for (let i = 0; i < jambs; i++)
      addBlock(
        mesh,
        site,
        [side * (half + thick / 2), (i * 2 + 1) * jamb, deep + 1],
        [thick / 2, jamb, 1],
        stone(i),
      )
  const rows = Array.from({ length: 9 }, (_, i) => deep - i * deep * 0.4)
  mesh.surface(
    rows.map(z => [site(half, 0.5, z), site(-half, 0.5, z)]),
    (_, along) => makeMaterial(mix('#a2977a', '#2c2820', Math.min(1, along * 1.8))),
  )
}

/** A market stall under coloured cloth. */
export function stall(mesh: Mesh, site: Site, cloth: string) {
  for (const x of [-34, 34])
    for (const z of [-18, 18])
      mesh.sweep([site(x, 0, z), site(x, z > 0 ? 54 : 66, z)], [2], WOOD, { segments: 6 })
  const [a, b] = [makeMaterial(cloth), makeMaterial('#f4ecd8')]
  const row = (y: number, z: number) => Array.from({ length: 9 }, (_, i) => site(-42 + i * 10.5, y, z))
  mesh.surface([row(70, -24), row(63, 0), row(52, 26), row(43, 28)], part =>
    Math.floor(part * 8) % 2 ? a : b,
  )
  addBlock(mesh, site, [0, 13, 6], [34, 13, 12], WOOD)
  const goods = ['#d8553a', '#e8b84e', '#7fae4e', '#c0699a']
  for (let i = 0; i < 12; i++)
    mesh.ball(site(-28 + (i % 6) * 11, 28, i < 6 ? 2 : 12), [5, 4.4, 5], makeMaterial(goods[i % 4]!), {
      segments: 8,
      rows: 5,
    })
}

export function lantern(mesh: Mesh, site: Site) {
  addBlock(mesh, site, [0, 4, 0], [9, 4, 9], DARK_STONE)
  mesh.sweep([site(0, 8, 0), site(0, 40, 0)], [4.4, 3.6], STONE, { segments: 8 })
  addBlock(mesh, site, [0, 43, 0], [9, 3, 9], STONE)
  addBlock(mesh, site, [0, 53, 0], [6.5, 7, 6.5], makeMaterial('#ffcf70', 0, 1))
  addRoof(mesh, site, 60, [14, 14], 12, roofs.slate)
}

export function banner(mesh: Mesh, site: Site, cloth: string) {
  mesh.sweep([site(0, 0, 0), site(0, 128, 0)], [2.6, 2], WOOD, { segments: 7 })
  mesh.ball(site(0, 131, 0), [4.5, 5, 4.5], GOLD, { segments: 8, rows: 6 })
  const edge = (x: number) => [124, 100, 76, 52].map((y, i) => site(x, y, Math.sin(i * 1.2 + x * 0.08) * 4))
  mesh.sheet(
    edge(2),
    edge(33),
    (around, along) => (around < 0.16 || around > 0.84 || along > 0.8 ? GOLD : makeMaterial(cloth)),
    6,
  )
}

export function fence(mesh: Mesh, site: Site, half: number) {
  for (const y of [14, 27]) mesh.sweep([site(-half, y, 0), site(half, y, 0)], [1.8], WOOD, { segments: 5 })
  for (let x = -half; x <= half + 1; x += half / 3)
    mesh.sweep([site(x, 0, 0), site(x, 34, 0)], [2.6], WOOD, { segments: 6 })
}

/** The hearth of the forge, in the open air. */
export function forge(mesh: Mesh, site: Site) {
  addBlock(mesh, site, [0, 16, 0], [34, 16, 24], DARK_STONE)
  addBlock(mesh, site, [0, 33, 0], [30, 2, 20], makeMaterial('#ff7a2e', 0, 1))
  addBlock(mesh, site, [-22, 60, -12], [14, 34, 12], STONE)
  addBlock(mesh, site, [62, 12, 16], [12, 12, 8], WOOD)
  addBlock(mesh, site, [62, 29, 16], [17, 5, 8], makeMaterial('#5a646a', 1))
}
