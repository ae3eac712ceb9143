import { seededRandom } from '../../seededRandom'
import { type Material, type Mesh, makeMaterial } from '../solid/Mesh'
import { add, curve, multiply, type Vec } from '../solid/vector'
import type { Site } from './buildings'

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
  random: () => number,
  rough = 0.12,
  segments = 12,
) {
  const waves = Array.from(
    { length: 5 },
    () => [random() * 6, random() * 6, random() * 6, 2 + random() * 4] as const,
  )
  mesh.ball(center, radii, material, {
    segments,
    rows: Math.round(segments * 0.6),
    shape: point => {
      let grow = 1
      for (const [a, b, c, often] of waves) {
        const [x, y, z] = [point[0] / radii[0], point[1] / radii[1], point[2] / radii[2]]
        grow += Math.sin(x * often + a) * Math.sin(y * often + b) * Math.sin(z * often + c) * rough
      }
      return multiply(point, grow)
    },
  })
}

export function tree(mesh: Mesh, site: Site, size: number, leaves: Foliage, seed: number) {
  const random = seededRandom(seed)
  const crown = site(0, size * 0.98, 0)
  mesh.sweep(
    curve([site(0, -3, 0), site(size * 0.04, size * 0.3, 0), site(-size * 0.05, size * 0.72, 0)], 4),
    [size * 0.12, size * 0.07, size * 0.05],
    BARK,
    { segments: 8 },
  )
  const [light, deep] = [makeMaterial(leaves.light), makeMaterial(leaves.deep)]
  for (let i = 0; i < 15; i++) {
    const angle = i * 2.4
    const out = size * (i < 9 ? 0.36 : 0.17) * (0.8 + random() * 0.4)
    const up = i < 9 ? (random() - 0.6) * size * 0.22 : size * (0.16 + random() * 0.16)
    const radius = size * (0.2 + random() * 0.1)
    addLump(
      mesh,
      add(crown, [Math.cos(angle) * out, up, Math.sin(angle) * out]),
      [radius, radius * 0.8, radius],
      up > 0 ? light : deep,
      random,
      0.16,
    )
  }
}

/** A pine whose branches grow in flat layers. */
export function pineTree(mesh: Mesh, site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  const lean = (random() - 0.5) * size * 0.3
  const trunk = curve([site(0, -3, 0), site(lean * 0.2, size * 0.5, 0), site(lean, size * 1.12, 0)], 5)
  mesh.sweep(trunk, [size * 0.09, size * 0.06, size * 0.03], BARK, { segments: 8 })
  const [light, deep] = [makeMaterial('#6fa468'), makeMaterial('#3c7352')]
  for (let storey = 0; storey < 5; storey++) {
    const at = trunk[Math.min(trunk.length - 1, 4 + storey * 2)]!
    const reach = size * (0.42 - storey * 0.06)
    for (let i = 0; i < 4; i++) {
      const angle = storey * 1.3 + i * 1.6
      addLump(
        mesh,
        add(at, [Math.cos(angle) * reach * 0.6, size * 0.03, Math.sin(angle) * reach * 0.6]),
        [reach * 0.6, size * 0.07, reach * 0.6],
        (i + storey) % 3 ? deep : light,
        random,
        0.2,
      )
    }
  }
}

export function bamboo(mesh: Mesh, site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  const [stalk, node] = [makeMaterial('#9cc060', 0.3), makeMaterial('#6f9a42', 0.2)]
  const leaves = [makeMaterial('#8fc25a'), makeMaterial('#6aa548'), makeMaterial('#b9d980')]
  for (let i = 0; i < 7; i++) {
    const [x, z] = [(random() - 0.5) * size * 0.5, (random() - 0.5) * size * 0.5]
    const [dx, tall] = [(random() - 0.5) * size * 0.3, size * (0.9 + random() * 0.5)]
    const line = curve([site(x, -3, z), site(x + dx * 0.3, tall * 0.55, z), site(x + dx, tall, z)], 5)
    mesh.sweep(
      line,
      [size * 0.026, size * 0.02, size * 0.01],
      (_, along) => (Math.floor(along * 22) % 4 === 0 ? node : stalk),
      { segments: 6 },
    )
    for (let leaf = 0; leaf < 15; leaf++) {
      const from = line[3 + Math.floor(random() * (line.length - 3))]!
      const angle = random() * 6.3
      const reach = size * (0.14 + random() * 0.12)
      const tip = add(from, [
        Math.cos(angle) * reach,
        -reach * (0.15 + random() * 0.5),
        Math.sin(angle) * reach,
      ])
      mesh.sweep(
        [from, add(multiply(add(from, tip), 0.5), [0, 2, 0]), tip],
        [0.6, [size * 0.035, 1], 0.2],
        leaves[leaf % 3]!,
        { segments: 5, front: [0, 1, 0] },
      )
    }
  }
}

export function rock(
  mesh: Mesh,
  site: Site,
  size: number,
  seed: number,
  colors = ['#a3a08f', '#8a8b80', '#7f9a58'],
) {
  const random = seededRandom(seed)
  const [stone, deep, moss] = colors.map(color => makeMaterial(color)) as [Material, Material, Material]
  addLump(mesh, site(0, size * 0.32, 0), [size * 0.62, size * 0.6, size * 0.5], stone, random, 0.18, 9)
  addLump(
    mesh,
    site(size * 0.5, size * 0.16, size * 0.16),
    [size * 0.36, size * 0.34, size * 0.34],
    deep,
    random,
    0.18,
    8,
  )
  addLump(
    mesh,
    site(-size * 0.48, size * 0.1, size * 0.2),
    [size * 0.3, size * 0.24, size * 0.28],
    deep,
    random,
    0.18,
    8,
  )
  mesh.ball(site(-size * 0.05, size * 0.8, 0), [size * 0.4, size * 0.14, size * 0.32], moss, {
    segments: 9,
    rows: 5,
  })
}

/** A wall of rock at the edge of a valley. */
export function crag(
  mesh: Mesh,
  site: Site,
  size: number,
  seed: number,
  colors = ['#9a9a8c', '#7c8078', '#7fa05a'],
) {
  const random = seededRandom(seed)
  const [stone, deep, moss] = colors.map(color => makeMaterial(color)) as [Material, Material, Material]
  for (let i = 0; i < 6; i++) {
    const [x, z] = [(random() - 0.5) * size * 0.95, (random() - 0.5) * size * 0.5]
    const tall = size * (0.6 + random() * 0.8)
    const wide = size * (0.2 + random() * 0.12)
    const line = curve([site(x, -6, z), site(x + (random() - 0.5) * 10, tall * 0.5, z), site(x, tall, z)], 4)
    const edges = Array.from({ length: 9 }, () => 0.82 + random() * 0.3)
    mesh.sweep(
      line,
      [
        [wide * 1.15, wide],
        [wide, wide * 0.9],
        [wide * 0.6, wide * 0.55],
      ],
      i % 2 ? stone : deep,
      { segments: 9, fold: angle => edges[Math.round((angle / 6.284) * 9) % 9]! },
    )
    mesh.ball(site(x, tall, z), [wide * 0.72, size * 0.07, wide * 0.66], moss, { segments: 9, rows: 5 })
  }
}

export function bush(mesh: Mesh, site: Site, size: number, leaves: Foliage, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < 5; i++) {
    const angle = i * 1.3
    const radius = size * (0.3 + random() * 0.14)
    addLump(
      mesh,
      site(Math.cos(angle) * size * 0.3, radius * 0.7, Math.sin(angle) * size * 0.25),
      [radius, radius * 0.8, radius],
      makeMaterial(i % 2 ? leaves.light : leaves.deep),
      random,
      0.18,
      10,
    )
  }
}

/** Glowing crystals, which light the cave. */
export function crystals(mesh: Mesh, site: Site, size: number, color: string, seed: number) {
  const random = seededRandom(seed)
  const glow = makeMaterial(color, 1, 0.7)
  for (let i = 0; i < 7; i++) {
    const angle = i * 0.9
    const lean = size * 0.3 * random()
    const tall = size * (0.5 + random() * 0.7)
    const from = site(Math.cos(angle) * size * 0.2, -2, Math.sin(angle) * size * 0.16)
    const to = add(from, [Math.cos(angle) * lean, tall, Math.sin(angle) * lean])
    const body = add(from, multiply([to[0] - from[0], to[1] - from[1], to[2] - from[2]], 0.76))
    mesh.sweep([from, body, to], [size * 0.09, size * 0.1, 0.2], glow, { segments: 6 })
  }
}

export function stalagmite(mesh: Mesh, site: Site, size: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < 4; i++) {
    const x = (i - 1.5) * size * 0.26 + random() * 6
    const tall = size * (0.5 + random() * 0.9)
    mesh.sweep(
      [site(x, -4, i % 2 ? 6 : -6), site(x + 2, tall * 0.5, 0), site(x, tall, 0)],
      [size * 0.19, size * 0.1, 0.4],
      makeMaterial(i % 2 ? '#5f6f84' : '#75869a'),
      { segments: 8 },
    )
  }
}
