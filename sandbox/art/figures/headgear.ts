import { makeMaterial } from '../solid/Mesh'
import { curve } from '../solid/vector'
import type { HeadBuild } from './head'
import { GOLD, JEWEL } from './materials'

const RED_PLUME = makeMaterial('#c8382c')

/** Adds what is worn on the head. Without anything else the hair is tied with a pin. */
export function addHeadgear(build: HeadBuild) {
  switch (build.outfit.head ?? 'pin') {
    case 'pin':
      return addPin(build)
    case 'crown':
      return addCrown(build)
    case 'helmet':
      return addHelmet(build)
    case 'horns':
      return addHorns(build)
    case 'loops':
      return addLoops(build)
    case 'buns':
      return addBuns(build)
    case 'straw':
      return addStrawHat(build)
  }
}

/** A topknot in a golden ring, with a pin that ends in a jewel. */
function addPin({ mesh, at, hair }: HeadBuild) {
  mesh.addBall(at(0, 17, -3), [5, 4.8, 5], hair, { segments: 14, rows: 9 })
  mesh.addTube([at(0, 12.6, -2.6), at(0, 15.4, -3)], [4.8, 4], GOLD, { segments: 14 })
  const pin = [at(-10.5, 16.4, -3), at(10.5, 17.6, -3)]
  mesh.addTube(pin, [0.8], GOLD, { segments: 6, front: [0, 1, 0] })
  mesh.addBall(at(10.8, 17.6, -3), 1.8, JEWEL, { segments: 8, rows: 6 })
}

/** Three golden points with a ruby in front of the topknot. */
function addCrown(build: HeadBuild) {
  const { mesh, at } = build
  addPin(build)
  const addPoint = (x: number, height: number) =>
    mesh.addTube([at(x, 14, 2.6), at(x * 1.15, 14 + height, 2)], [[1.9, 0.8], 0.2], GOLD, { segments: 6 })
  addPoint(-3.8, 5)
  addPoint(0, 8)
  addPoint(3.8, 5)
  const ruby = makeMaterial('#e0413a', 1.2, 0.2)
  mesh.addBall(at(0, 15.4, 3.4), [1.6, 1.9, 1], ruby, { segments: 8, rows: 6 })
}

const metalOf = ({ outfit }: HeadBuild) => makeMaterial(outfit.armour ?? '#9aa7ad', 1.1)

/** A helmet with a golden edge and a red plume. It is open in front of the face. */
function addHelmet(build: HeadBuild) {
  const { mesh, at } = build
  const metal = metalOf(build)
  const edgeAt = (angle: number) => {
    const besideFace = Math.max(0, Math.abs(angle) - 0.85)
    return Math.min(0.76, 0.33 + besideFace * 1.1)
  }
  const pattern = (_around: number, along: number) => (along > 0.88 ? GOLD : metal)
  mesh.addDome(at(0, 2, -0.8), [13.2, 14.2, 13.4], edgeAt, pattern, { rows: 16 })
  const plume = [at(0, 16, -1), at(0, 24, -5), at(0, 22, -15), at(0, 12, -20)]
  mesh.addTube(curve(plume, 4), [1.4, [2.4, 3], [2.4, 3.4], 0.3], RED_PLUME, { segments: 10 })
}

/** Two metal horns and a plate on the forehead. */
function addHorns(build: HeadBuild) {
  const { mesh, at } = build
  const metal = metalOf(build)
  for (const side of [-1, 1]) {
    const line = [at(side * 6, 10, 1), at(side * 13, 18, 1), at(side * 10, 31, 5)]
    mesh.addTube(curve(line, 5), [4.2, 3.8, 0.3], metal, { segments: 12 })
  }
  mesh.addBall(at(0, 10, 9.4), [3, 2.6, 1.6], metal, { segments: 10, rows: 7 })
}

/** Two loops of hair, with a flower and beads. */
function addLoops(build: HeadBuild) {
  const { mesh, at, hair } = build
  for (const side of [-1, 1]) {
    const loop = [at(side * 2, 11, -3), at(side * 4, 22, -4), at(side * 11, 21, -4), at(side * 8, 9, -3)]
    mesh.addTube(curve(loop, 6), [2.1], hair, { segments: 10 })
  }
  addFlower(build)
  for (const y of [6, 3, 0]) {
    const bead = at(12, y, 1.5)
    mesh.addBall(bead, [0.9, 1.1, 0.9], JEWEL, { segments: 6, rows: 5 })
  }
}

/** Five petals around a golden middle, between the loops. */
function addFlower({ mesh, at }: HeadBuild) {
  const petal = makeMaterial('#f7a8bc', 0.3)
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * 2 * Math.PI
    const place = at(Math.sin(angle) * 2.6, 12.4 + Math.cos(angle) * 2.6, 7)
    mesh.addBall(place, [2, 2, 1], petal, { segments: 8, rows: 6 })
  }
  mesh.addBall(at(0, 12.4, 8), [1.4, 1.4, 1], GOLD, { segments: 8, rows: 6 })
}

/** Two buns, tied with ribbons in the colour of the sash. */
function addBuns({ mesh, outfit, at, hair }: HeadBuild) {
  const ribbon = makeMaterial(outfit.sash, 0.3)
  for (const side of [-1, 1]) {
    mesh.addBall(at(side * 9, 13, -2), 5, hair, { segments: 12, rows: 8 })
    mesh.addTube([at(side * 7, 10, -1.6), at(side * 8, 11.6, -1.8)], [4], ribbon, { segments: 10 })
  }
}

function addStrawHat({ mesh, at }: HeadBuild) {
  const straw = makeMaterial('#d9b465')
  const darkStraw = makeMaterial('#b98c42')
  const fromBrimToTip = [at(0, 6.4, -0.5), at(0, 13, -0.8), at(0, 20, -1)]
  const pattern = (around: number) => (Math.floor(around * 24) % 2 ? straw : darkStraw)
  mesh.addTube(fromBrimToTip, [22, 11.5, 0.3], pattern, { segments: 24 })
}
