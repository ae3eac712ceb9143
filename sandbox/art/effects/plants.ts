import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, multiply, type Vec } from '../solid/vector'

const LEAF = makeMaterial('#8ac657', 0.2)
const DARK_LEAF = makeMaterial('#4f9a48', 0.2)
const SOIL = makeMaterial('#5a3a22')

/** A slightly bent leaf, from its stem to its tip. */
function addLeaf(mesh: Mesh, root: Vec, tip: Vec, halfWidth: number, material: Material) {
  const middle = add(multiply(add(root, tip), 0.5), [0, halfWidth * 0.5, 0])
  const look = { segments: 7, front: [0, 1, 0] } as const
  mesh.addTube(curve([root, middle, tip], 3), [0.8, [halfWidth, 1], 0.4], material, look)
}

interface LeafRing {
  count: number
  /** The height at which the leaves grow. */
  y: number
  /** How far the tips of the leaves are from the stem, and how much higher than their roots. */
  reach: number
  rise: number
  halfWidth: number
  /** The angle of the first leaf, in radians. */
  turn: number
}

/** Leaves around the middle, light and dark ones in turn. */
function addLeafRing(mesh: Mesh, { count, y, reach, rise, halfWidth, turn }: LeafRing) {
  for (let i = 0; i < count; i++) {
    const angle = turn + (i / count) * Math.PI * 2
    const tip: Vec = [Math.cos(angle) * reach, y + rise, Math.sin(angle) * reach]
    addLeaf(mesh, [0, y, 0], tip, halfWidth, i % 2 ? LEAF : DARK_LEAF)
  }
}

/** A stem that first rises straight up. */
function addStem(mesh: Mesh, root: Vec, top: Vec, radius: number, material: Material) {
  const middle: Vec = [root[0], top[1] * 0.5, root[2]]
  mesh.addTube(curve([root, middle, top], 3), [radius], material, { segments: 7 })
}

/** A straight stem in the middle, from the soil to a height. */
function addMainStem(mesh: Mesh, height: number, radius: number, material: Material) {
  addStem(mesh, [0, -2, 0], [0, height, 0], radius, material)
}

function addSprout(mesh: Mesh) {
  const root: Vec = [0, 14, 0]
  addMainStem(mesh, 15, 1.6, LEAF)
  addLeaf(mesh, root, [-17, 27, 4], 6, LEAF)
  addLeaf(mesh, root, [16, 30, 2], 6, DARK_LEAF)
  addLeaf(mesh, root, [2, 33, -6], 5, LEAF)
}

interface MushroomLook {
  cap: Material
  rim: Material
  caps: readonly { place: Vec; size: number }[]
}

const youngMushroom: MushroomLook = {
  cap: makeMaterial('#b87442', 0.5),
  rim: makeMaterial('#ead2a4', 0.3),
  caps: [
    { place: [0, 25, 0], size: 17 },
    { place: [15, 14, 7], size: 10 },
  ],
}
const ripeMushroom: MushroomLook = {
  cap: makeMaterial('#d8452e', 1.2, 0.15),
  rim: makeMaterial('#ffd27a', 0.8, 0.2),
  caps: [
    { place: [0, 39, 0], size: 26 },
    { place: [-20, 19, 9], size: 15 },
    { place: [20, 23, 8], size: 16 },
  ],
}

/** A tree fungus. Its caps shine when it is ripe. */
function addMushroom(mesh: Mesh, isRipe: boolean) {
  const { cap, rim, caps } = isRipe ? ripeMushroom : youngMushroom
  const stalk = makeMaterial('#8a5232', 0.5)
  for (const { place, size } of caps) {
    const [x, y, z] = place
    addStem(mesh, [x * 0.3, -2, z], place, size * 0.17, stalk)
    mesh.addBall(place, [size, size * 0.2, size * 0.86], rim, { segments: 22, rows: 8 })
    const capMiddle: Vec = [x, y + size * 0.12, z]
    mesh.addBall(capMiddle, [size * 0.9, size * 0.36, size * 0.76], cap, { segments: 22, rows: 10 })
  }
  addLeafRing(mesh, { count: 5, y: 0, reach: 20, rise: 7, halfWidth: 5, turn: 0.4 })
}

/** A ripe plant shows its purple root and has red berries above the leaves. */
function addGinseng(mesh: Mesh, isRipe: boolean) {
  const height = isRipe ? 26 : 20
  const upperLeaves = isRipe ? { reach: 27, halfWidth: 9 } : { reach: 22, halfWidth: 7 }
  addMainStem(mesh, height, 1.8, DARK_LEAF)
  addLeafRing(mesh, { count: 5, y: height, rise: 3, turn: 0.3, ...upperLeaves })
  addLeafRing(mesh, { count: 5, y: height * 0.6, reach: 17, rise: 2, halfWidth: 6, turn: 0.9 })
  if (!isRipe) return
  const root = makeMaterial('#a86fd8', 1, 0.2)
  const rootLook = { segments: 12, rows: 8 }
  mesh.addBall([-9, 3, 12], [5.5, 7, 5], root, rootLook)
  mesh.addBall([0, 3, 15], [5.5, 7, 5], root, rootLook)
  mesh.addBall([9, 3, 12], [5.5, 7, 5], root, rootLook)
  addBerries(mesh, height)
}

/** Seven berries on a stem above the leaves: one in the middle, the others around it. */
function addBerries(mesh: Mesh, leafHeight: number) {
  const berry = makeMaterial('#f0402e', 1.4, 0.2)
  addStem(mesh, [0, leafHeight, 0], [0, leafHeight + 15, 0], 1.3, DARK_LEAF)
  for (let i = 0; i < 7; i++) {
    const angle = i * 1.05
    const distance = i === 0 ? 0 : 6
    const y = leafHeight + 18 - distance * 0.4
    const place: Vec = [Math.cos(angle) * distance, y, Math.sin(angle) * distance]
    mesh.addBall(place, 4, berry, { segments: 10, rows: 7 })
  }
}

/** A lotus over broad leaves: a bud, or a ripe flower that looks like a flame. */
function addFireLotus(mesh: Mesh, isRipe: boolean) {
  for (let i = 0; i < 4; i++) {
    const angle = 0.5 + i * 1.57
    const place: Vec = [Math.cos(angle) * 18, 3, Math.sin(angle) * 14]
    mesh.addBall(place, [13, 2, 10], i % 2 ? LEAF : DARK_LEAF, { segments: 14, rows: 6 })
  }
  addMainStem(mesh, 20, 2, DARK_LEAF)
  if (!isRipe) return addPetals(mesh, { count: 5, reach: 5, rise: 22 }, makeMaterial('#f0906a', 0.5))
  const outer = makeMaterial('#ff7a3a', 0.6, 0.25)
  const inner = makeMaterial('#ffc04a', 0.6, 0.4)
  addPetals(mesh, { count: 8, reach: 25, rise: 10 }, outer)
  addPetals(mesh, { count: 7, reach: 17, rise: 22 }, inner)
  addPetals(mesh, { count: 5, reach: 8, rise: 28 }, outer)
}

/** A ring of petals on top of the lotus' stem. */
function addPetals(
  mesh: Mesh,
  { count, reach, rise }: Pick<LeafRing, 'count' | 'reach' | 'rise'>,
  material: Material,
) {
  for (let i = 0; i < count; i++) {
    // Each ring of petals has another `reach`. Adding it turns each ring by another angle.
    const angle = (i / count) * Math.PI * 2 + reach
    const tip: Vec = [Math.cos(angle) * reach, 20 + rise, Math.sin(angle) * reach]
    addLeaf(mesh, [0, 20, 0], tip, 7, material)
  }
}

const plantBuilders = [addMushroom, addGinseng, addFireLotus]

/** A plant of the garden on a heap of earth. Stage 0 is a sprout, 1 a grown plant, 2 a ripe one. */
export function cropMesh(kind: number, stage: number) {
  const mesh = new Mesh()
  mesh.addBall([0, -1, 0], [17, 5, 13], SOIL, { segments: 14, rows: 7 })
  if (stage === 0) addSprout(mesh)
  else plantBuilders[kind]!(mesh, stage === 2)
  return mesh
}
