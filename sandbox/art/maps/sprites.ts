import type { Canvas } from '@napi-rs/canvas'
import type { SceneryKind } from '../../content/maps/MapPlan'
import { Mesh } from '../solid/Mesh'
import { render } from '../solid/render'
import * as build from './buildings'
import * as grow from './nature'
import { Site } from './Site'

/**
 * Degrees by which the camera looks down on the map. A square on the ground looks 0.6 times as high as it is wide.
 * Figures are seen less steeply.
 */
const CAMERA_TILT = 36.87

/** The colours of awnings and flags, of roofs and of crystals, by the variant of the scenery. */
const cloths = ['#b8402e', '#3f6f9a', '#c9973a']
const roofColors = [build.roofs.jade, build.roofs.slate, build.roofs.cinnabar]
const crystalColors = ['#6fe8ff', '#b78cff', '#7dffc8']

/** Builds one of the variants of a kind of scenery. */
type Builder = (site: Site, variant: number) => void

const builders: Readonly<Record<SceneryKind, Builder>> = {
  hall: site => build.addHall(site, { halfWidth: 178, halfDepth: 92 }, build.roofs.jade),
  house: (site, variant) =>
    build.addHouse(site, { halfWidth: 88, halfDepth: 56, wallHeight: 62, roof: roofColors[variant]! }),
  shop: (site, variant) =>
    build.addHouse(site, { halfWidth: 70, halfDepth: 46, wallHeight: 54, roof: roofColors[variant]! }),
  pavilion: site => build.addPavilion(site, 52, build.roofs.gold),
  pagoda: site => build.addPavilion(site, 56, build.roofs.jade, 3),
  gateTower: build.addGateTower,
  rampart: site => build.addRampart(site, 162),
  forge: build.addForge,
  stall: (site, variant) => build.addStall(site, cloths[variant]!),
  lantern: build.addLantern,
  banner: (site, variant) => build.addBanner(site, cloths[variant]!),
  fence: site => build.addFence(site, 60),
  tree: (site, variant) => grow.addTree(site, 104 + variant * 14, grow.foliage.green, variant + 1),
  blossom: (site, variant) => grow.addTree(site, 92 + variant * 10, grow.foliage.blossom, variant + 4),
  maple: (site, variant) => grow.addTree(site, 100 + variant * 16, grow.foliage.maple, variant + 7),
  willow: (site, variant) => grow.addTree(site, 96 + variant * 12, grow.foliage.willow, variant + 11),
  pine: (site, variant) => grow.addPine(site, 122 + variant * 18, variant + 1),
  bamboo: (site, variant) => grow.addBamboo(site, 136 + variant * 16, variant + 1),
  rock: (site, variant) => grow.addRock(site, 62 + variant * 12, variant + 1),
  crag: (site, variant) => grow.addCrag(site, 128 + variant * 26, variant + 1),
  bush: (site, variant) => {
    const leaves = variant === 1 ? grow.foliage.blossom : grow.foliage.green
    grow.addBush(site, 30 + variant * 8, leaves, variant + 1)
  },
  crystals: (site, variant) =>
    grow.addCrystals(site, 70 + variant * 12, crystalColors[variant]!, variant + 1),
  stalagmite: (site, variant) => grow.addStalagmites(site, 74 + variant * 22, variant + 1),
}

/** A picture of scenery, drawn once and copied onto the map. (x, y) is the place of its foot in the picture. */
export interface Stamp {
  picture: Canvas
  x: number
  y: number
}

const stampCache = new Map<string, Stamp>()

export function meshOf(kind: SceneryKind, variant: number) {
  const mesh = new Mesh()
  builders[kind](new Site(mesh), variant)
  return mesh
}

export function stampOf(kind: SceneryKind, variant: number, scale: number): Stamp {
  const key = `${kind} ${variant} ${scale}`
  const known = stampCache.get(key)
  if (known) return known
  const stamp = drawStamp(meshOf(kind, variant), scale)
  stampCache.set(key, stamp)
  return stamp
}

function drawStamp(mesh: Mesh, scale: number): Stamp {
  const { half, above, below } = extentOf(mesh)
  const margin = 3
  const x = Math.ceil(half * scale) + margin
  const y = Math.ceil(above * scale) + margin
  const height = y + Math.ceil(below * scale) + margin
  const camera = { turn: 0, tilt: CAMERA_TILT, x, y, scale }
  return { picture: render(mesh, x * 2, height, camera, { ink: 0.5 }), x, y }
}

/** How far a mesh reaches from its foot in the picture: to both sides, up and down. */
function extentOf(mesh: Mesh) {
  let half = 10
  let above = 10
  let below = 10
  for (let i = 0; i < mesh.vertexCount; i++) {
    const [x, y, z] = mesh.placeOf(i)
    half = Math.max(half, Math.abs(x))
    // Cosine and sine of the camera's tilt.
    above = Math.max(above, y * 0.8 - z * 0.6)
    below = Math.max(below, z * 0.6 - y * 0.8)
  }
  return { half, above, below }
}
