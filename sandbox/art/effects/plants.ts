import { type Material, Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, multiply, type Vec } from '../solid/vector'

const LEAF = makeMaterial('#8ac657', 0.2)
const DEEP_LEAF = makeMaterial('#4f9a48', 0.2)
const SOIL = makeMaterial('#5a3a22')

/** A slightly bent leaf, from its stem to its tip. */
function addLeaf(mesh: Mesh, from: Vec, to: Vec, width: number, material: Material) {
  const middle = add(multiply(add(from, to), 0.5), [0, width * 0.5, 0])
  mesh.sweep(curve([from, middle, to], 3), [0.8, [width, 1], 0.4], material, {
    segments: 7,
    front: [0, 1, 0],
  })
}

/** A ring of leaves around the stem. */
function addRosette(
  mesh: Mesh,
  count: number,
  y: number,
  reach: number,
  rise: number,
  width: number,
  turn = 0,
) {
  for (let i = 0; i < count; i++) {
    const angle = turn + (i / count) * Math.PI * 2
    const tip: Vec = [Math.cos(angle) * reach, y + rise, Math.sin(angle) * reach]
    addLeaf(mesh, [0, y, 0], tip, width, i % 2 ? LEAF : DEEP_LEAF)
  }
}

function addStem(mesh: Mesh, to: Vec, radius: number, material: Material, from: Vec = [0, -2, 0]) {
  mesh.sweep(curve([from, [from[0], to[1] * 0.5, from[2]], to], 3), [radius], material, {
    segments: 7,
  })
}

function addSoil(mesh: Mesh) {
  mesh.ball([0, -1, 0], [17, 5, 13], SOIL, { segments: 14, rows: 7 })
}

function addSprout(mesh: Mesh) {
  addStem(mesh, [0, 15, 0], 1.6, LEAF)
  addLeaf(mesh, [0, 14, 0], [-17, 27, 4], 6, LEAF)
  addLeaf(mesh, [0, 14, 0], [16, 30, 2], 6, DEEP_LEAF)
  addLeaf(mesh, [0, 14, 0], [2, 33, -6], 5, LEAF)
}

/** A tree fungus with a shining cap. */
function addMushroom(mesh: Mesh, isRipe: boolean) {
  const cap = isRipe ? makeMaterial('#d8452e', 1.2, 0.15) : makeMaterial('#b87442', 0.5)
  const rim = isRipe ? makeMaterial('#ffd27a', 0.8, 0.2) : makeMaterial('#ead2a4', 0.3)
  const stalk = makeMaterial('#8a5232', 0.5)
  const caps: readonly (readonly [x: number, y: number, z: number, size: number])[] = isRipe
    ? [
        [0, 39, 0, 26],
        [-20, 19, 9, 15],
        [20, 23, 8, 16],
      ]
    : [
        [0, 25, 0, 17],
        [15, 14, 7, 10],
      ]
  for (const [x, y, z, size] of caps) {
    addStem(mesh, [x, y, z], size * 0.17, stalk, [x * 0.3, -2, z])
    mesh.ball([x, y, z], [size, size * 0.2, size * 0.86], rim, { segments: 22, rows: 8 })
    mesh.ball([x, y + size * 0.12, z], [size * 0.9, size * 0.36, size * 0.76], cap, {
      segments: 22,
      rows: 10,
    })
  }
  addRosette(mesh, 5, 0, 20, 7, 5, 0.4)
}

/** A ripe plant shows its purple root and has red berries above the leaves. */
function addGinseng(mesh: Mesh, isRipe: boolean) {
  const height = isRipe ? 26 : 20
  addStem(mesh, [0, height, 0], 1.8, DEEP_LEAF)
  addRosette(mesh, 5, height, isRipe ? 27 : 22, 3, isRipe ? 9 : 7, 0.3)
  addRosette(mesh, 5, height * 0.6, 17, 2, 6, 0.9)
  if (!isRipe) return
  const root = makeMaterial('#a86fd8', 1, 0.2)
  for (const [x, z] of [
    [-9, 12],
    [0, 15],
    [9, 12],
  ] as const) {
    mesh.ball([x, 3, z], [5.5, 7, 5], root, { segments: 12, rows: 8 })
  }
  addStem(mesh, [0, height + 15, 0], 1.3, DEEP_LEAF, [0, height, 0])
  const berry = makeMaterial('#f0402e', 1.4, 0.2)
  for (let i = 0; i < 7; i++) {
    const angle = i * 1.05
    const out = i === 0 ? 0 : 6
    mesh.ball([Math.cos(angle) * out, height + 18 - out * 0.4, Math.sin(angle) * out], 4, berry, {
      segments: 10,
      rows: 7,
    })
  }
}

/** A lotus over broad leaves: a bud, or a ripe flower that looks like a flame. */
function addFireLotus(mesh: Mesh, isRipe: boolean) {
  for (let i = 0; i < 4; i++) {
    const angle = 0.5 + i * 1.57
    mesh.ball([Math.cos(angle) * 18, 3, Math.sin(angle) * 14], [13, 2, 10], i % 2 ? LEAF : DEEP_LEAF, {
      segments: 14,
      rows: 6,
    })
  }
  addStem(mesh, [0, 20, 0], 2, DEEP_LEAF)
  const [outer, inner] = [makeMaterial('#ff7a3a', 0.6, 0.25), makeMaterial('#ffc04a', 0.6, 0.4)]
  const rings: readonly (readonly [count: number, reach: number, rise: number, material: Material])[] = isRipe
    ? [
        [8, 25, 10, outer],
        [7, 17, 22, inner],
        [5, 8, 28, outer],
      ]
    : [[5, 5, 22, makeMaterial('#f0906a', 0.5)]]
  for (const [count, reach, rise, material] of rings) {
    for (let i = 0; i < count; i++) {
      const angle = (i / count) * Math.PI * 2 + reach
      addLeaf(mesh, [0, 20, 0], [Math.cos(angle) * reach, 20 + rise, Math.sin(angle) * reach], 7, material)
    }
  }
}

const plantBuilders = [addMushroom, addGinseng, addFireLotus]

/** A plant of the garden on a heap of earth. Stage 0 is a sprout, 1 a grown plant, 2 a ripe one. */
export function cropMesh(kind: number, stage: number) {
  const mesh = new Mesh()
  addSoil(mesh)
  if (stage === 0) addSprout(mesh)
  else plantBuilders[kind]!(mesh, stage === 2)
  return mesh
}
