import { type Random, seededRandom } from '../../seededRandom'
import { type Material, type Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, multiply, subtract, type Vec } from '../solid/vector'
import type { Site } from './Site'

const BARK = makeMaterial('#5e4433')

export interface Foliage {
  light: string
  deep: string
}

export const foliage = {
  green: { light: '#8fbf5a', deep: '#4d8a44' },
  blossom: { light: '#ffc9d0', deep: '#ee8fa6' },
  maple: { light: '#f0943c', deep: '#c94f2c' },
  willow: { light: '#b4cf6a', deep: '#7fa548' },
} satisfies Record<string, Foliage>

/** A lump with a rough surface, such as leaves or stone. */
function addLump(
  mesh: Mesh,
  center: Vec,
  radii: Vec,
  material: Material,
  random: Random,
  { roughness = 0.12, segments = 12 } = {},
) {
  const waves = Array.from({ length: 5 }, () => ({
    shift: [random() * 6, random() * 6, random() * 6] as const,
    frequency: 2 + random() * 4,
  }))
  const shape = (point: Vec) => {
    let size = 1
    for (const { shift, frequency } of waves) {
      const wave = (axis: 0 | 1 | 2) => Math.sin((point[axis] / radii[axis]) * frequency + shift[axis])
      size += wave(0) * wave(1) * wave(2) * roughness
    }
    return multiply(point, size)
  }
  mesh.addBall(center, radii, material, { segments, rows: Math.round(segments * 0.6), shape })
}

/** A point at a distance from the middle, in a direction around it. */
const pointAround = (angle: number, distance: number, height: number): Vec => [
  Math.cos(angle) * distance,
  height,
  Math.sin(angle) * distance,
]

/** A tree with a round crown: nine lumps of leaves below, and smaller ones on top of them. */
export function addTree(site: Site, size: number, leaves: Foliage, seed: number) {
  const random = seededRandom(seed)
  const crown = site.at(0, size * 0.98, 0)
  const trunk = [
    site.at(0, -3, 0),
    site.at(size * 0.04, size * 0.3, 0),
    site.at(-size * 0.05, size * 0.72, 0),
  ]
  site.mesh.addTube(curve(trunk, 4), [size * 0.12, size * 0.07, size * 0.05], BARK, { segments: 8 })
  const light = makeMaterial(leaves.light)
  const deep = makeMaterial(leaves.deep)
  for (let i = 0; i < 15; i++) {
    const isLower = i < 9
    const distance = size * (isLower ? 0.36 : 0.17) * (0.8 + random() * 0.4)
    const height = isLower ? (random() - 0.6) * size * 0.22 : size * (0.16 + random() * 0.16)
    const radius = size * (0.2 + random() * 0.1)
    const center = add(crown, pointAround(i * 2.4, distance, height))
    const material = height > 0 ? light : deep
    addLump(site.mesh, center, [radius, radius * 0.8, radius], material, random, { roughness: 0.16 })
  }
}

/** A pine whose branches grow in flat layers. */
export function addPine(site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  const lean = (random() - 0.5) * size * 0.3
  const trunk = curve(
    [site.at(0, -3, 0), site.at(lean * 0.2, size * 0.5, 0), site.at(lean, size * 1.12, 0)],
    5,
  )
  site.mesh.addTube(trunk, [size * 0.09, size * 0.06, size * 0.03], BARK, { segments: 8 })
  for (let layer = 0; layer < 5; layer++) {
    const stem = trunk[Math.min(trunk.length - 1, 4 + layer * 2)]!
    addPineLayer(site.mesh, stem, size, layer, random)
  }
}

const LIGHT_PINE = makeMaterial('#6fa468')
const DARK_PINE = makeMaterial('#3c7352')

/** Four flat branches around the stem. The higher the layer, the shorter they are. */
function addPineLayer(mesh: Mesh, stem: Vec, size: number, layer: number, random: Random) {
  const reach = size * (0.42 - layer * 0.06)
  for (let i = 0; i < 4; i++) {
    const center = add(stem, pointAround(layer * 1.3 + i * 1.6, reach * 0.6, size * 0.03))
    const material = (i + layer) % 3 ? DARK_PINE : LIGHT_PINE
    const radii: Vec = [reach * 0.6, size * 0.07, reach * 0.6]
    addLump(mesh, center, radii, material, random, { roughness: 0.2 })
  }
}

const bambooLeaves = [makeMaterial('#8fc25a'), makeMaterial('#6aa548'), makeMaterial('#b9d980')]

/** A group of bamboo stalks. */
export function addBamboo(site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < 7; i++) {
    const stalk = addStalk(site, size, random)
    for (let leaf = 0; leaf < 15; leaf++) addBambooLeaf(site.mesh, stalk, size, leaf, random)
  }
}

/** Adds a leaning stalk with dark nodes, and returns its line. */
function addStalk(site: Site, size: number, random: Random) {
  const stalkColor = makeMaterial('#9cc060', 0.3)
  const nodeColor = makeMaterial('#6f9a42', 0.2)
  const x = (random() - 0.5) * size * 0.5
  const z = (random() - 0.5) * size * 0.5
  const lean = (random() - 0.5) * size * 0.3
  const height = size * (0.9 + random() * 0.5)
  const line = curve(
    [site.at(x, -3, z), site.at(x + lean * 0.3, height * 0.55, z), site.at(x + lean, height, z)],
    5,
  )
  site.mesh.addTube(
    line,
    [size * 0.026, size * 0.02, size * 0.01],
    (_, along) => (Math.floor(along * 22) % 4 === 0 ? nodeColor : stalkColor),
    { segments: 6 },
  )
  return line
}

/** A leaf that hangs from a random place on a stalk, above its foot. */
function addBambooLeaf(mesh: Mesh, stalk: readonly Vec[], size: number, index: number, random: Random) {
  const root = stalk[3 + Math.floor(random() * (stalk.length - 3))]!
  const angle = random() * 6.3
  const length = size * (0.14 + random() * 0.12)
  const tip = add(root, pointAround(angle, length, -length * (0.15 + random() * 0.5)))
  const middle = add(multiply(add(root, tip), 0.5), [0, 2, 0])
  const radii = [0.6, [size * 0.035, 1], 0.2] as const
  mesh.addTube([root, middle, tip], radii, bambooLeaves[index % 3]!, { segments: 5, front: [0, 1, 0] })
}

/** The colours of rocks: lit stone, darker stone and moss. */
interface RockColors {
  stone: string
  deep: string
  moss: string
}

function rockMaterials({ stone, deep, moss }: RockColors) {
  return { stone: makeMaterial(stone), deep: makeMaterial(deep), moss: makeMaterial(moss) }
}

/** A rock between two smaller ones, with moss on top. */
export function addRock(site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  const { mesh } = site
  const { stone, deep, moss } = rockMaterials({ stone: '#a3a08f', deep: '#8a8b80', moss: '#7f9a58' })
  const scaled = (x: number, y: number, z: number): Vec => [size * x, size * y, size * z]
  const place = (x: number, y: number, z: number) => site.at(size * x, size * y, size * z)
  addLump(mesh, place(0, 0.32, 0), scaled(0.62, 0.6, 0.5), stone, random, { roughness: 0.18, segments: 9 })
  const small = { roughness: 0.18, segments: 8 }
  addLump(mesh, place(0.5, 0.16, 0.16), scaled(0.36, 0.34, 0.34), deep, random, small)
  addLump(mesh, place(-0.48, 0.1, 0.2), scaled(0.3, 0.24, 0.28), deep, random, small)
  mesh.addBall(place(-0.05, 0.8, 0), scaled(0.4, 0.14, 0.32), moss, { segments: 9, rows: 5 })
}

/** A wall of rock at the edge of a valley: six pillars with moss on top. */
export function addCrag(site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  const { stone, deep, moss } = rockMaterials({ stone: '#9a9a8c', deep: '#7c8078', moss: '#7fa05a' })
  for (let i = 0; i < 6; i++) addPillar(site, size, { rock: i % 2 ? stone : deep, moss }, random)
}

/** Adds an upright rock with an irregular outline, and moss on its top. */
function addPillar(
  site: Site,
  size: number,
  { rock, moss }: { rock: Material; moss: Material },
  random: Random,
) {
  const x = (random() - 0.5) * size * 0.95
  const z = (random() - 0.5) * size * 0.5
  const height = size * (0.6 + random() * 0.8)
  const half = size * (0.2 + random() * 0.12)
  const bend = (random() - 0.5) * 10
  const line = curve([site.at(x, -6, z), site.at(x + bend, height * 0.5, z), site.at(x, height, z)], 4)
  const radii = [
    [half * 1.15, half],
    [half, half * 0.9],
    [half * 0.6, half * 0.55],
  ] as const
  const edgeCount = 9
  const edges = Array.from({ length: edgeCount }, () => 0.82 + random() * 0.3)
  const fold = (angle: number) => edges[Math.round((angle / (2 * Math.PI)) * edgeCount) % edgeCount]!
  site.mesh.addTube(line, radii, rock, { segments: edgeCount, fold })
  const top = site.at(x, height, z)
  site.mesh.addBall(top, [half * 0.72, size * 0.07, half * 0.66], moss, { segments: 9, rows: 5 })
}

export function addBush(site: Site, size: number, leaves: Foliage, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < 5; i++) {
    const angle = i * 1.3
    const radius = size * (0.3 + random() * 0.14)
    const center = site.at(Math.cos(angle) * size * 0.3, radius * 0.7, Math.sin(angle) * size * 0.25)
    const material = makeMaterial(i % 2 ? leaves.light : leaves.deep)
    const look = { roughness: 0.18, segments: 10 }
    addLump(site.mesh, center, [radius, radius * 0.8, radius], material, random, look)
  }
}

/** Glowing crystals, which light the cave. */
export function addCrystals(site: Site, size: number, color: string, seed: number) {
  const random = seededRandom(seed)
  const glow = makeMaterial(color, 1, 0.7)
  for (let i = 0; i < 7; i++) {
    const angle = i * 0.9
    const lean = size * 0.3 * random()
    const height = size * (0.5 + random() * 0.7)
    const foot = site.at(Math.cos(angle) * size * 0.2, -2, Math.sin(angle) * size * 0.16)
    const tip = add(foot, pointAround(angle, lean, height))
    const shoulder = add(foot, multiply(subtract(tip, foot), 0.76))
    site.mesh.addTube([foot, shoulder, tip], [size * 0.09, size * 0.1, 0.2], glow, { segments: 6 })
  }
}

/** Four stalagmites in a row. */
export function addStalagmites(site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < 4; i++) {
    const x = (i - 1.5) * size * 0.26 + random() * 6
    const height = size * (0.5 + random() * 0.9)
    const line = [site.at(x, -4, i % 2 ? 6 : -6), site.at(x + 2, height * 0.5, 0), site.at(x, height, 0)]
    const stone = makeMaterial(i % 2 ? '#5f6f84' : '#75869a')
    site.mesh.addTube(line, [size * 0.19, size * 0.1, 0.4], stone, { segments: 8 })
  }
}
