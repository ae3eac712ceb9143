import { mixColors } from '../paint'
import { type Material, makeMaterial } from '../solid/Mesh'
import { add, curve, type Vec } from '../solid/vector'
import type { Site } from './Site'

const RED_LACQUER = makeMaterial('#a8382a', 0.25)
const DARK_RED_LACQUER = makeMaterial('#6f231c', 0.1)
const WALL = makeMaterial('#efe3c8')
const STONE = makeMaterial('#b9b19b')
const LIGHT_STONE = makeMaterial('#c8c0aa')
const DARK_STONE = makeMaterial('#8f8a7a')
const GOLD = makeMaterial('#e8b84e', 1)
const WINDOW_LIGHT = makeMaterial('#ffd98a', 0, 0.75)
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

/** Half the width and half the depth of something on the ground. */
interface Ground {
  halfWidth: number
  halfDepth: number
}

interface Roof extends Ground {
  /** The height of the roof's eaves. */
  y: number
  /** The height of the ridge above the eaves. */
  rise: number
  colors: RoofColors
}

/** Points along each of the four sides of a roof. */
const POINTS_PER_ROOF_SIDE = 14

/** Half the length of the ridge. */
const ridgeOf = ({ halfWidth, halfDepth }: Ground) =>
  Math.max(0, halfWidth - halfDepth) * 0.92 + halfWidth * 0.06

/**
 * A point on a hipped roof. `step` counts the points around the roof, `down` runs from 0 at the ridge to 1 at the
 * eaves, which sweep up towards each corner.
 */
function roofPoint(site: Site, roof: Roof, step: number, down: number): Vec {
  const { y, rise, halfWidth, halfDepth } = roof
  const ridge = ridgeOf(roof)
  const side = Math.floor(step / POINTS_PER_ROOF_SIDE) % 4
  const along = ((step % POINTS_PER_ROOF_SIDE) / POINTS_PER_ROOF_SIDE) * 2 - 1
  const nearCorner = Math.abs(along) ** 4
  const reachX = ridge + (halfWidth - ridge) * down
  const reachZ = halfDepth * down
  const sweep = down ** 3 * nearCorner
  const height = y + rise * (1 - down) ** 1.55 + sweep * rise * 0.34
  const outwards = 1 + sweep * 0.07
  const places: readonly (readonly [x: number, z: number])[] = [
    [along * reachX, reachZ],
    [reachX, -along * reachZ],
    [-along * reachX, -reachZ],
    [-reachX, along * reachZ],
  ]
  const [x, z] = places[side]!
  return site.at(x * outwards, height, z * outwards)
}

/** A hipped roof whose eaves sweep up at the corners. */
function addRoof(site: Site, roof: Roof) {
  const { mesh } = site
  const { y, rise, colors } = roof
  const tile = makeMaterial(colors.tile, 0.25)
  const shade = makeMaterial(colors.shade, 0.1)
  const pointCount = POINTS_PER_ROOF_SIDE * 4
  const rows = [0.02, 0.2, 0.4, 0.6, 0.8, 1].map(down =>
    Array.from({ length: pointCount }, (_, step) => roofPoint(site, roof, step, down)),
  )
  mesh.addSurface(rows, around => (Math.floor(around * pointCount) % 2 ? tile : shade), { closed: true })
  // Closes the eaves from below.
  const eaves = rows.at(-1)!
  const underside = eaves.map(([px, py, pz]): Vec => [px * 0.9, py - rise * 0.09, pz * 0.9])
  mesh.addSurface([eaves, underside], GOLD, { closed: true })
  for (let corner = 0; corner < 4; corner++) addHip(site, roof, corner, shade)
  addRidge(site, ridgeOf(roof), y + rise)
}

/** The edge between two sides of a roof, from the ridge to a corner, where it ends in a golden ball. */
function addHip(site: Site, roof: Roof, corner: number, material: Material) {
  const line = [0.04, 0.3, 0.6, 0.85, 1].map(down =>
    add(roofPoint(site, roof, corner * POINTS_PER_ROOF_SIDE, down), [0, 2, 0]),
  )
  site.mesh.addTube(curve(line, 3), [3.4, 3.6], material, { segments: 6 })
  site.mesh.addBall(add(line.at(-1)!, [0, 4, 0]), [4, 5, 4], GOLD, { segments: 7, rows: 5 })
}

/** The golden beam on top of a roof. Both its ends curl upwards. */
function addRidge(site: Site, half: number, y: number) {
  const beam = [site.at(-half - 4, y + 2, 0), site.at(half + 4, y + 2, 0)]
  site.mesh.addTube(beam, [5], GOLD, { segments: 8 })
  for (const side of [-1, 1]) {
    const curl = [
      site.at(side * half, y, 0),
      site.at(side * (half + 9), y + 8, 0),
      site.at(side * (half + 4), y + 19, 0),
    ]
    site.mesh.addTube(curve(curl, 3), [5, 4.5, 1], GOLD, { segments: 7 })
  }
}

interface Columns {
  z: number
  bottom: number
  top: number
  thick: number
}

/** Red posts on stone feet, one at each of the given places from left to right. */
function addColumns(site: Site, xs: readonly number[], { z, bottom, top, thick }: Columns) {
  for (const x of xs) {
    const foot = site.at(x, bottom, z)
    site.mesh.addTube([foot, site.at(x, top, z)], [thick], RED_LACQUER, { segments: 8 })
    site.mesh.addTube([foot, site.at(x, bottom + 6, z)], [thick * 1.5], STONE, { segments: 8 })
  }
}

interface Opening {
  x: number
  y: number
  z: number
  halfWidth: number
  halfHeight: number
}

/** A lit window behind a lattice. */
function addWindow(site: Site, { x, y, z, halfWidth, halfHeight }: Opening) {
  const latticeZ = z + 1.5
  site.addBlock([x, y, z], [halfWidth, halfHeight, 1], WINDOW_LIGHT)
  for (let bar = -1; bar <= 1; bar++) {
    const barX = x + (bar * halfWidth * 2) / 3
    site.addBlock([barX, y, latticeZ], [1.1, halfHeight, 0.8], DARK_RED_LACQUER)
  }
  for (const height of [-0.33, 0.33])
    site.addBlock([x, y + halfHeight * height, latticeZ], [halfWidth, 1.1, 0.8], DARK_RED_LACQUER)
  site.addBlock([x, y + halfHeight, latticeZ], [halfWidth + 1.5, 1.6, 1.2], DARK_RED_LACQUER)
}

/** Steps that lead up to a platform, whose front is at z. */
function addSteps(site: Site, z: number, halfWidth: number, height: number) {
  const count = Math.max(2, Math.round(height / 9))
  for (let i = 0; i < count; i++) {
    const top = (height * (count - i)) / count
    site.addBlock([0, top / 2, z + i * 9 + 4], [halfWidth, top / 2, 5], i % 2 ? STONE : LIGHT_STONE)
  }
}

interface House extends Ground {
  wallHeight: number
  roof: RoofColors
}

/** The height of the stone plinth below a house. */
const PLINTH_HEIGHT = 14

/** A town house: plinth, white walls between red posts, lit windows, tiled roof. */
export function addHouse(site: Site, { halfWidth, halfDepth, wallHeight, roof }: House) {
  const wallTop = PLINTH_HEIGHT + wallHeight
  site.addBlock([0, PLINTH_HEIGHT / 2, 0], [halfWidth + 10, PLINTH_HEIGHT / 2, halfDepth + 10], STONE)
  site.addBlock([0, PLINTH_HEIGHT + wallHeight / 2, 0], [halfWidth, wallHeight / 2, halfDepth], WALL)
  site.addBlock([0, 22, 0], [halfWidth + 0.6, 8, halfDepth + 0.6], DARK_STONE)
  // An odd number, so that the door is in the middle.
  const bays = Math.max(3, Math.round(halfWidth / 26) | 1)
  const halfBay = halfWidth / bays
  for (let bay = 0; bay < bays; bay++) {
    const x = ((bay + 0.5) / bays) * 2 * halfWidth - halfWidth
    const isDoor = bay === (bays - 1) / 2
    if (isDoor) addDoor(site, { x, z: halfDepth, halfWidth: halfBay, wallHeight })
    else
      addWindow(site, {
        x,
        y: PLINTH_HEIGHT + wallHeight * 0.52,
        z: halfDepth + 0.8,
        halfWidth: halfBay - 5,
        halfHeight: wallHeight * 0.24,
      })
  }
  const posts = Array.from({ length: bays + 1 }, (_, i) => (i / bays) * 2 * halfWidth - halfWidth)
  addColumns(site, posts, { z: halfDepth + 2, bottom: 12, top: wallTop, thick: 3.6 })
  for (const x of [-halfWidth, halfWidth])
    addColumns(site, [x], { z: -halfDepth, bottom: 12, top: wallTop, thick: 3.6 })
  addRoof(site, {
    y: wallTop - 2,
    halfWidth: halfWidth + 26,
    halfDepth: halfDepth + 26,
    rise: halfDepth * 0.72 + 14,
    colors: roof,
  })
  addSteps(site, halfDepth + 10, halfBay + 6, PLINTH_HEIGHT)
}

interface Door {
  x: number
  z: number
  halfWidth: number
  wallHeight: number
}

/** A door with two wings in a red frame. */
function addDoor(site: Site, { x, z, halfWidth, wallHeight }: Door) {
  const frameHalf = wallHeight * 0.36
  site.addBlock([x, PLINTH_HEIGHT + frameHalf, z + 0.8], [halfWidth - 3, frameHalf, 1.2], DARK_RED_LACQUER)
  for (const side of [-1, 1]) {
    const wingX = x + side * halfWidth * 0.42
    const wingY = PLINTH_HEIGHT + wallHeight * 0.34
    site.addBlock([wingX, wingY, z + 2], [halfWidth * 0.34, wallHeight * 0.3, 1], WOOD)
  }
}

/** The hall of the city: a terrace, a colonnade and two roofs. */
export function addHall(site: Site, { halfWidth, halfDepth }: Ground, roof: RoofColors) {
  const floor = 34
  addTerrace(site, { halfWidth, halfDepth }, floor)
  addLowerStorey(site, { halfWidth, halfDepth }, floor)
  addRoof(site, {
    y: floor + 86,
    halfWidth: halfWidth + 52,
    halfDepth: halfDepth + 50,
    rise: 46,
    colors: roof,
  })
  addUpperStorey(site, { halfWidth, halfDepth }, floor + 134)
  addRoof(site, {
    y: floor + 150,
    halfWidth: halfWidth * 0.74 + 26,
    halfDepth: halfDepth * 0.62 + 26,
    rise: 60,
    colors: roof,
  })
}

function addTerrace(site: Site, { halfWidth, halfDepth }: Ground, height: number) {
  site.addBlock([0, height / 2, 0], [halfWidth + 46, height / 2, halfDepth + 40], DARK_STONE)
  site.addBlock([0, height - 2, 0], [halfWidth + 48, 4, halfDepth + 42], STONE)
  addSteps(site, halfDepth + 40, halfWidth * 0.36, height)
  // Posts along the front edge, on both sides of the steps.
  for (const place of [-4, -3, -2, 2, 3, 4])
    site.addBlock([(place / 4) * (halfWidth + 42), height + 8, halfDepth + 38], [3, 9, 3], STONE)
}

function addLowerStorey(site: Site, { halfWidth, halfDepth }: Ground, floor: number) {
  site.addBlock([0, floor + 44, -6], [halfWidth, 46, halfDepth - 10], RED_LACQUER)
  for (let bay = -3; bay <= 3; bay++)
    addWindow(site, {
      x: (bay / 3.5) * halfWidth,
      y: floor + 40,
      z: halfDepth - 15,
      halfWidth: halfWidth / 8.4,
      halfHeight: 30,
    })
  const columns = [-1, -0.66, -0.33, 0.33, 0.66, 1].map(fraction => fraction * (halfWidth + 12))
  addColumns(site, columns, { z: halfDepth + 16, bottom: floor, top: floor + 88, thick: 7 })
}

function addUpperStorey(site: Site, { halfWidth, halfDepth }: Ground, y: number) {
  site.addBlock([0, y, 0], [halfWidth * 0.62, 20, halfDepth * 0.5], DARK_RED_LACQUER)
  for (let bay = -2; bay <= 2; bay++)
    addWindow(site, {
      x: (bay / 2.6) * halfWidth * 0.6,
      y,
      z: halfDepth * 0.5 + 1,
      halfWidth: halfWidth / 11,
      halfHeight: 12,
    })
}

/** An open pavilion on posts, with one or more roofs. `half` is half its width and depth. */
export function addPavilion(site: Site, half: number, roof: RoofColors, roofCount = 1) {
  site.addBlock([0, 8, 0], [half + 12, 8, half + 12], STONE)
  addSteps(site, half + 12, half * 0.4, 16)
  site.addBlock([0, 17, 0], [half, 2, half], makeMaterial('#d5cbb0'))
  const postPlaces = [-half + 6, half - 6]
  for (const z of postPlaces) addColumns(site, postPlaces, { z, bottom: 16, top: 84, thick: 4.6 })
  for (const z of postPlaces) site.addBlock([0, 30, z], [half - 6, 2, 2], RED_LACQUER)
  let y = 80
  let reach = half + 24
  for (let tier = 0; tier < roofCount; tier++) {
    addRoof(site, { y, halfWidth: reach, halfDepth: reach, rise: 44, colors: roof })
    y += 46
    reach *= 0.72
    const isTop = tier === roofCount - 1
    if (!isTop) site.addBlock([0, y, 0], [reach * 0.62, 14, reach * 0.62], DARK_RED_LACQUER)
    y += 12
  }
  site.mesh.addBall(site.at(0, y + 4, 0), [8, 11, 8], GOLD, { segments: 12, rows: 8 })
}

/** A piece of the city wall with battlements, along the x axis. */
export function addRampart(site: Site, halfLength: number) {
  const brick = makeMaterial('#9c937e')
  site.addBlock([0, 42, 0], [halfLength, 42, 20], brick)
  for (let course = 1; course < 5; course++)
    site.addBlock([0, course * 16, 20.4], [halfLength, 0.8, 0.5], DARK_STONE)
  site.addBlock([0, 86, 0], [halfLength, 3, 23], STONE)
  for (let x = -halfLength + 12; x < halfLength; x += 32) site.addBlock([x, 97, 18], [9, 9, 4], brick)
}

/** The size of the gate tower's stone base, through which the road runs. */
const GATE = { halfWidth: 130, halfDepth: 44, height: 112 }
/** The passage through the gate: half its width, and the height at which its straight sides end and the arch begins. */
const ARCH = { half: 44, springHeight: 42 }

/** A tower over a gate in the city wall. The road runs through it along the z axis. */
export function addGateTower(site: Site) {
  const { halfWidth, halfDepth, height } = GATE
  addGateBase(site)
  addMasonry(site)
  addArchway(site)
  site.addBlock([0, height + 4, 0], [halfWidth + 6, 4, halfDepth + 6], STONE)
  site.addBlock([0, 148, 0], [84, 28, 28], RED_LACQUER)
  for (let bay = -2; bay <= 2; bay++)
    addWindow(site, { x: bay * 32, y: 148, z: 29, halfWidth: 12, halfHeight: 17 })
  addColumns(site, [-104, -62, -21, 21, 62, 104], { z: 40, bottom: 120, top: 178, thick: 4.4 })
  addRoof(site, { y: 176, halfWidth: 136, halfDepth: 66, rise: 54, colors: roofs.jade })
}

/** Two piers and the wall above the arch. */
function addGateBase(site: Site) {
  const { halfWidth, halfDepth, height } = GATE
  const halfPier = (halfWidth - ARCH.half) / 2
  for (const side of [-1, 1])
    site.addBlock([side * (halfWidth - halfPier), height / 2, 0], [halfPier, height / 2, halfDepth], MORTAR)
  const crown = (ARCH.springHeight + ARCH.half + height) / 2
  site.addBlock([0, crown, 0], [ARCH.half, height - crown, halfDepth], MORTAR)
}

const masonryTones = ['#c9bb98', '#b5a88a', '#d3c7a6', '#bfb08e', '#aa9d80'].map(tone => makeMaterial(tone))
const COURSE_HEIGHT = 14
const STONE_LENGTH = 30

/** The front of the gate: stones in rows, with an opening for the arch. */
function addMasonry(site: Site) {
  for (let row = 0; row * COURSE_HEIGHT < GATE.height; row++) {
    const bottom = row * COURSE_HEIGHT
    const aboveSpring = Math.max(0, bottom - ARCH.springHeight)
    const openingHalf = aboveSpring < ARCH.half ? Math.sqrt(ARCH.half ** 2 - aboveSpring ** 2) : 0
    for (const side of [-1, 1] as const) addCourse(site, row, side, openingHalf)
  }
}

/** One row of stones on one side of the opening, laid from the outer edge inwards. */
function addCourse(site: Site, row: number, side: -1 | 1, openingHalf: number) {
  const z = GATE.halfDepth + 0.5
  const bottom = row * COURSE_HEIGHT + 1
  const top = (row + 1) * COURSE_HEIGHT - 1
  // Every other row begins with half a stone.
  const firstStone = row % 2 ? 0.5 : 1
  let outer = GATE.halfWidth
  for (let stone = 0; outer > openingHalf; stone++) {
    const inner = Math.max(openingHalf, GATE.halfWidth - (stone + firstStone) * STONE_LENGTH)
    const left = (side < 0 ? -outer : inner) + 1
    const right = (side < 0 ? -inner : outer) - 1
    const tone = masonryTones[(row * 3 + stone * 2 + side + 1) % masonryTones.length]!
    const face = [
      [site.at(left, top, z), site.at(right, top, z)],
      [site.at(left, bottom, z), site.at(right, bottom, z)],
    ]
    site.mesh.addSurface(face, tone)
    outer = inner
  }
}

const archStone = (index: number) => makeMaterial(index % 2 ? '#e6dbbd' : '#d6caa9')
/** The width of the stones around the passage. */
const ARCH_THICKNESS = 13

/** The stones around the passage, and the passage itself, which leads into the dark. */
function addArchway(site: Site) {
  addArchStones(site)
  addJambs(site)
  const { halfDepth } = GATE
  const road = Array.from({ length: 9 }, (_, i) => {
    const z = halfDepth - i * halfDepth * 0.4
    return [site.at(ARCH.half, 0.5, z), site.at(-ARCH.half, 0.5, z)]
  })
  site.mesh.addSurface(road, (_, along) =>
    makeMaterial(mixColors('#a2977a', '#2c2820', Math.min(1, along * 1.8))),
  )
}

/** The half circle above the passage, with a golden keystone. */
function addArchStones(site: Site) {
  const count = 9
  const { half, springHeight: spring } = ARCH
  const pointAt = (fraction: number, radius: number) =>
    site.at(
      -Math.cos(fraction * Math.PI) * radius,
      spring + Math.sin(fraction * Math.PI) * radius,
      GATE.halfDepth + 2,
    )
  for (let i = 0; i < count; i++) {
    const from = i / count
    const to = (i + 1) / count
    const isKeystone = i === (count - 1) / 2
    const face = [
      [pointAt(from, half + ARCH_THICKNESS), pointAt(to, half + ARCH_THICKNESS)],
      [pointAt(from, half), pointAt(to, half)],
    ]
    site.mesh.addSurface(face, isKeystone ? GOLD : archStone(i))
  }
}

/** The stones on both sides of the passage, below the arch. */
function addJambs(site: Site) {
  const count = 3
  const halfHeight = ARCH.springHeight / count / 2
  for (const side of [-1, 1]) {
    for (let i = 0; i < count; i++) {
      const x = side * (ARCH.half + ARCH_THICKNESS / 2)
      const y = (i * 2 + 1) * halfHeight
      site.addBlock([x, y, GATE.halfDepth + 1], [ARCH_THICKNESS / 2, halfHeight, 1], archStone(i))
    }
  }
}

/** A market stall under coloured cloth. */
export function addStall(site: Site, cloth: string) {
  const { mesh } = site
  for (const x of [-34, 34]) {
    for (const z of [-18, 18]) {
      const height = z > 0 ? 54 : 66
      mesh.addTube([site.at(x, 0, z), site.at(x, height, z)], [2], WOOD, { segments: 6 })
    }
  }
  const clothColor = makeMaterial(cloth)
  const white = makeMaterial('#f4ecd8')
  const clothRow = (y: number, z: number) =>
    Array.from({ length: 9 }, (_, i) => site.at(-42 + i * 10.5, y, z))
  const awning = [clothRow(70, -24), clothRow(63, 0), clothRow(52, 26), clothRow(43, 28)]
  mesh.addSurface(awning, around => (Math.floor(around * 8) % 2 ? clothColor : white))
  // The counter, and fruit on it.
  site.addBlock([0, 13, 6], [34, 13, 12], WOOD)
  const fruits = ['#d8553a', '#e8b84e', '#7fae4e', '#c0699a'].map(color => makeMaterial(color))
  for (let i = 0; i < 12; i++) {
    const place = site.at(-28 + (i % 6) * 11, 28, i < 6 ? 2 : 12)
    mesh.addBall(place, [5, 4.4, 5], fruits[i % 4]!, { segments: 8, rows: 5 })
  }
}

/** A stone lantern with a small roof. */
export function addLantern(site: Site) {
  site.addBlock([0, 4, 0], [9, 4, 9], DARK_STONE)
  site.mesh.addTube([site.at(0, 8, 0), site.at(0, 40, 0)], [4.4, 3.6], STONE, { segments: 8 })
  site.addBlock([0, 43, 0], [9, 3, 9], STONE)
  site.addBlock([0, 53, 0], [6.5, 7, 6.5], makeMaterial('#ffcf70', 0, 1))
  addRoof(site, { y: 60, halfWidth: 14, halfDepth: 14, rise: 12, colors: roofs.slate })
}

/** A flag on a pole, with golden edges. */
export function addBanner(site: Site, cloth: string) {
  const { mesh } = site
  mesh.addTube([site.at(0, 0, 0), site.at(0, 128, 0)], [2.6, 2], WOOD, { segments: 7 })
  mesh.addBall(site.at(0, 131, 0), [4.5, 5, 4.5], GOLD, { segments: 8, rows: 6 })
  const wavyEdge = (x: number) =>
    [124, 100, 76, 52].map((y, i) => site.at(x, y, Math.sin(i * 1.2 + x * 0.08) * 4))
  const clothColor = makeMaterial(cloth)
  const pattern = (around: number, along: number) =>
    around < 0.16 || around > 0.84 || along > 0.8 ? GOLD : clothColor
  mesh.addSheet(wavyEdge(2), wavyEdge(33), pattern, 6)
}

export function addFence(site: Site, halfLength: number) {
  for (const y of [14, 27])
    site.mesh.addTube([site.at(-halfLength, y, 0), site.at(halfLength, y, 0)], [1.8], WOOD, { segments: 5 })
  for (let x = -halfLength; x <= halfLength + 1; x += halfLength / 3)
    site.mesh.addTube([site.at(x, 0, 0), site.at(x, 34, 0)], [2.6], WOOD, { segments: 6 })
}

/** The hearth of the forge, in the open air, with an anvil beside it. */
export function addForge(site: Site) {
  // The hearth, its embers and the chimney.
  site.addBlock([0, 16, 0], [34, 16, 24], DARK_STONE)
  site.addBlock([0, 33, 0], [30, 2, 20], makeMaterial('#ff7a2e', 0, 1))
  site.addBlock([-22, 60, -12], [14, 34, 12], STONE)
  // The block and the anvil on it.
  site.addBlock([62, 12, 16], [12, 12, 8], WOOD)
  site.addBlock([62, 29, 16], [17, 5, 8], makeMaterial('#5a646a', 1))
}
