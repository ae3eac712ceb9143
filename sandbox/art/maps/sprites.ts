import type { Canvas } from '@napi-rs/canvas'
import type { SceneryKind } from '../../content/maps/MapPlan'
import { Mesh, VERTEX_SIZE } from '../solid/Mesh'
import { render } from '../solid/render'
import * as build from './buildings'
import * as grow from './nature'

/**
 * Degrees by which the camera looks down on the map, more than on figures: ground looks 0.6 times as deep as it is
 * wide.
 */
const CAMERA_TILT = 36.87

const cloths = ['#b8402e', '#3f6f9a', '#c9973a']
const roofColors = [build.roofs.jade, build.roofs.slate, build.roofs.cinnabar]

type Builder = (mesh: Mesh, site: build.Site, form: number) => void

const builders: Readonly<Record<SceneryKind, Builder>> = {
  hall: (mesh, site) => build.hall(mesh, site, [178, 92], build.roofs.jade),
  house: (mesh, site, form) => build.house(mesh, site, [88, 56], roofColors[form]!),
  shop: (mesh, site, form) => build.house(mesh, site, [70, 46], roofColors[form]!, 54),
  pavilion: (mesh, site) => build.pavilion(mesh, site, 52, build.roofs.gold),
  pagoda: (mesh, site) => build.pavilion(mesh, site, 56, build.roofs.jade, 3),
  gateTower: (mesh, site) => build.gateTower(mesh, site),
  rampart: (mesh, site) => build.rampart(mesh, site, 162),
  forge: (mesh, site) => build.forge(mesh, site),
  stall: (mesh, site, form) => build.stall(mesh, site, cloths[form]!),
  lantern: (mesh, site) => build.lantern(mesh, site),
  banner: (mesh, site, form) => build.banner(mesh, site, cloths[form]!),
  fence: (mesh, site) => build.fence(mesh, site, 60),
  tree: (mesh, site, form) => grow.tree(mesh, site, 104 + form * 14, grow.foliage.green, form + 1),
  blossom: (mesh, site, form) => grow.tree(mesh, site, 92 + form * 10, grow.foliage.blossom, form + 4),
  maple: (mesh, site, form) => grow.tree(mesh, site, 100 + form * 16, grow.foliage.maple, form + 7),
  willow: (mesh, site, form) => grow.tree(mesh, site, 96 + form * 12, grow.foliage.willow, form + 11),
  pine: (mesh, site, form) => grow.pineTree(mesh, site, 122 + form * 18, form + 1),
  bamboo: (mesh, site, form) => grow.bamboo(mesh, site, 136 + form * 16, form + 1),
  rock: (mesh, site, form) => grow.rock(mesh, site, 62 + form * 12, form + 1),
  crag: (mesh, site, form) => grow.crag(mesh, site, 128 + form * 26, form + 1),
  bush: (mesh, site, form) =>
    grow.bush(mesh, site, 30 + form * 8, form === 1 ? grow.foliage.blossom : grow.foliage.green, form + 1),
  crystals: (mesh, site, form) =>
    grow.crystals(mesh, site, 70 + form * 12, ['#6fe8ff', '#b78cff', '#7dffc8'][form]!, form + 1),
  stalagmite: (mesh, site, form) => grow.stalagmite(mesh, site, 74 + form * 22, form + 1),
}

/** The picture of a thing, drawn once and copied onto the map. (x, y) is the place of its foot in the picture. */
export interface Stamp {
  picture: Canvas
  x: number
  y: number
}

const stamps = new Map<string, Stamp>()

export function meshOf(kind: SceneryKind, form: number) {
  const mesh = new Mesh()
  builders[kind](mesh, build.siteAt(0), form)
  return mesh
}

export function stampOf(kind: SceneryKind, form: number, scale: number): Stamp {
  const key = `${kind} ${form} ${scale}`
  const known = stamps.get(key)
  if (known) return known
  const mesh = meshOf(kind, form)
  let [half, high, low] = [10, 10, 10]
  for (let i = 0; i < mesh.vertexCount; i++) {
    const [x, y, z] = [
      mesh.vertices[i * VERTEX_SIZE]!,
      mesh.vertices[i * VERTEX_SIZE + 1]!,
      mesh.vertices[i * VERTEX_SIZE + 2]!,
    ]
    half = Math.max(half, Math.abs(x))
    high = Math.max(high, y * 0.8 - z * 0.6)
    low = Math.max(low, z * 0.6 - y * 0.8)
  }
  const [x, y] = [Math.ceil(half * scale) + 3, Math.ceil(high * scale) + 3]
  const picture = render(
    mesh,
    x * 2,
    y + Math.ceil(low * scale) + 3,
    { turn: 0, tilt: CAMERA_TILT, x, y, scale },
    { ink: 0.5 },
  )
  const stamp = { picture, x, y }
  stamps.set(key, stamp)
  return stamp
}
