import { type Beast, beastMesh, beastPoses } from '../figures/beast'
import { fox } from '../figures/models'
import { addBanner } from '../maps/buildings'
import { addBush, addCrystals, addRock, foliage } from '../maps/nature'
import { Site } from '../maps/Site'
import type { Pen } from '../paint'
import { Mesh, makeMaterial } from '../solid/Mesh'
import { render } from '../solid/render'
import { add, curve, type Vec, verticalLine } from '../solid/vector'

interface Placement {
  /** The place of the mesh's foot in the picture. */
  x: number
  y: number
  scale: number
  /** Degrees by which the mesh is turned and by which the camera looks down. */
  turn?: number
  tilt?: number
}

export function drawMesh(pen: Pen, mesh: Mesh, { x, y, scale, turn = 25, tilt = 24 }: Placement) {
  const { width, height } = pen.canvas
  pen.drawImage(render(mesh, width, height, { turn, tilt, x, y, scale }), 0, 0)
}

function buildMesh(build: (mesh: Mesh) => void) {
  const mesh = new Mesh()
  build(mesh)
  return mesh
}

const GOLD = makeMaterial('#f0b840', 1.3)
const STEEL = makeMaterial('#d5e4ee', 1.4, 0.1)
const WOOD = makeMaterial('#8a5a34', 0.2)

/** Where the herb's flowers are, on its leaves. */
const herbFlowers: readonly Vec[] = [
  [-15, 27, 10],
  [2, 33, 6],
  [17, 26, 9],
  [-3, 20, 21],
]

/** Leaves with pink flowers. */
export const herbMesh = () =>
  buildMesh(mesh => {
    addBush(new Site(mesh), 44, foliage.willow, 3)
    const petals = makeMaterial('#ff9ec4', 0.4, 0.2)
    for (const place of herbFlowers) {
      mesh.addBall(place, [5.4, 4.4, 5.4], petals, { segments: 10, rows: 7 })
      mesh.addBall(add(place, [0, 3.4, 1.5]), [2, 2, 2], GOLD, { segments: 8, rows: 6 })
    }
  })
export const oreMesh = () =>
  buildMesh(mesh => {
    addRock(new Site(mesh), 50, 2)
    addCrystals(new Site(mesh), 60, '#9ad4ff', 2)
  })
export const stonesMesh = () => buildMesh(mesh => addRock(new Site(mesh), 30, 4))
export const warBannerMesh = () => buildMesh(mesh => addBanner(new Site(mesh), '#b8402e'))

const CHEST = { halfWidth: 26, lidBottom: 28 }

/** The arch of the chest's lid, from its front edge to its back edge. */
const chestLidArch = Array.from({ length: 9 }, (_, i) => {
  const angle = (i / 8) * Math.PI
  return { y: CHEST.lidBottom + Math.sin(angle) * 13, z: Math.cos(angle) * 17 }
})

/** A strip of the lid between two x positions. `lift` and `widen` put golden bands a little above the wood. */
const chestLidStrip = (left: number, right: number, { lift = 0, widen = 1 } = {}) =>
  chestLidArch.map(({ y, z }): [Vec, Vec] => [
    [left, y + lift, z * widen],
    [right, y + lift, z * widen],
  ])

/** The half circle that closes the lid at its left or right end, at the given x. */
const chestLidEnd = (x: number) =>
  chestLidArch.map(({ y, z }): [Vec, Vec] => [
    [x, y, z],
    [x, CHEST.lidBottom, z],
  ])

/** A treasure chest with an arched lid and golden bands. */
export const chestMesh = () =>
  buildMesh(mesh => {
    const { halfWidth } = CHEST
    mesh.addBox([0, 14, 0], [halfWidth, 14, 17], WOOD)
    mesh.addSurface(chestLidStrip(-halfWidth, halfWidth), WOOD)
    for (const x of [-halfWidth, halfWidth]) mesh.addSurface(chestLidEnd(x), WOOD)
    for (const x of [-22, 0, 22]) {
      mesh.addSurface(chestLidStrip(x - 3, x + 3, { lift: 0.8, widen: 1.04 }), GOLD)
      mesh.addBox([x, 14, 17], [3, 14, 1.2], GOLD)
    }
    const lockPlace: Vec = [0, 26, 18.6]
    mesh.addBox(lockPlace, [6, 7, 2], GOLD)
  })

/** The egg of the home's pet, with spots. */
export const eggMesh = () =>
  buildMesh(mesh => {
    const shell = makeMaterial('#ffe9c4', 0.6)
    const spot = makeMaterial('#f0a060', 0.4)
    const pattern = (around: number, along: number) =>
      Math.sin(around * 38) * Math.sin(along * 17) > 0.55 ? spot : shell
    mesh.addBall([0, 40, 0], [30, 39, 30], pattern, { segments: 40, rows: 26 })
  })

const tameFox: Beast = { ...fox, flames: undefined, head: { ...fox.head, eye: undefined }, tail: 'brush' }
const cub: Beast = { ...tameFox, coat: '#ffb070', belly: '#fff6e4', head: { ...tameFox.head, size: 13 } }

/** The pet of the home by its stage: a cub, a fox, and a fox with nine tails. */
export const homePets: readonly Beast[] = [cub, tameFox, fox]

export const homePetMesh = (pet: Beast, progress: number) => beastMesh(pet, beastPoses.stand(progress))

const gourdColors = ['#d99a4a', '#4fae7a', '#b45ae0']

/** A gourd, one of the treasures that float beside a player. Each grade has another colour. */
export const gourdMesh = (grade: number) =>
  buildMesh(mesh => {
    const skin = makeMaterial(gourdColors[grade]!, 1, 0.1)
    mesh.addBall([0, 18, 0], [19, 18, 19], skin, { segments: 20, rows: 14 })
    mesh.addBall([0, 43, 0], 11.5, skin, { segments: 18, rows: 12 })
    const ribbon = makeMaterial('#c8382c', 0.4)
    mesh.addTube(verticalLine(28, 36), [10, 8], ribbon, { segments: 16 })
    const stalk: Vec[] = [...verticalLine(52, 59), [5, 64, 0]]
    mesh.addTube(curve(stalk, 3), [3.4, 2.6, 1.6], WOOD, { segments: 8 })
  })

/** The middle of each coin of the heap. */
const coinPlaces: readonly Vec[] = [
  [-9, 2, 4],
  [8, 2, 6],
  [0, 2, -6],
  [-2, 6, 2],
  [4, 6, -1],
  [0, 10, 1],
]

/** A heap of copper coins with square holes. */
export const coinHeapMesh = () =>
  buildMesh(mesh => {
    const copper = makeMaterial('#e0a050', 1.2)
    const hole = makeMaterial('#6a4218')
    for (const [x, y, z] of coinPlaces) {
      const bottom: Vec = [x, y - 2, z]
      const top: Vec = [x, y + 2, z]
      mesh.addTube([bottom, top], [9], copper, { segments: 14 })
      mesh.addBall(top, [9, 0.8, 9], copper, { segments: 14, rows: 4 })
      mesh.addBox([x, y + 2.8, z], [2.4, 0.6, 2.4], hole)
    }
  })

/** A gold ingot in the shape of a boat. */
export const ingotMesh = () =>
  buildMesh(mesh => {
    const raiseEnds = ([x, y, z]: Vec): Vec => [x, y + (Math.abs(x) / 19) ** 2 * 8, z]
    mesh.addBall([0, 8, 0], [19, 9, 11], GOLD, { segments: 22, rows: 12, shape: raiseEnds })
    mesh.addBall([0, 14, 0], [9, 8, 8], GOLD, { segments: 16, rows: 10 })
  })

/** A cloth bag that is tied with a golden cord. */
export const bagMesh = (color: string) =>
  buildMesh(mesh => {
    const cloth = makeMaterial(color, 0.2)
    mesh.addBall([0, 14, 0], [17, 15, 15], cloth, { segments: 20, rows: 12 })
    const folds = (angle: number) => 1 + Math.sin(angle * 7) * 0.12
    mesh.addTube(verticalLine(25, 30, 39), [[9, 8], 5, [12, 10]], cloth, { segments: 16, fold: folds })
    mesh.addTube(verticalLine(28, 32), [6.6], GOLD, { segments: 14 })
  })

/** The sword that floats beside a player. */
export const divineSwordMesh = (color: string) =>
  buildMesh(mesh => {
    const glowing = makeMaterial(color, 1.2, 0.5)
    const grip = makeMaterial('#5a3a2a', 0.3)
    mesh.addTube(verticalLine(0, 34), [3.4], grip, { segments: 10 })
    mesh.addBall([0, -3, 0], 6, GOLD, { segments: 12, rows: 8 })
    const guard: Vec[] = [
      [-24, 40, 0],
      [0, 35, 0],
      [24, 40, 0],
    ]
    mesh.addTube(curve(guard, 4), [2, [6, 5], 2], GOLD, { segments: 10 })
    mesh.addBall([0, 37, 4], [5, 5, 4], glowing, { segments: 12, rows: 8 })
    const blade = curve(verticalLine(40, 120, 170, 196), 5)
    mesh.addTube(blade, [[10, 2.6], [9, 2.4], [8, 2], 0.4], STEEL, { segments: 8 })
    const groove = verticalLine(44, 165)
    mesh.addTube(
      groove,
      [
        [2.4, 3.6],
        [1.6, 2.6],
      ],
      glowing,
      { segments: 6 },
    )
  })
