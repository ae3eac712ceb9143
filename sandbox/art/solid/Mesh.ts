import { add, cross, dot, multiply, normalize, subtract, turnX, turnY, turnZ, type Vec } from './vector'

/**
 * What a surface is made of: its colour, how much it reflects the sun (`shine`), and how much it glows by itself
 * (`light`).
 */
export interface Material {
  color: readonly [r: number, g: number, b: number]
  shine: number
  light: number
}

export function makeMaterial(color: string, shine = 0, light = 0): Material {
  const channel = (at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  return { color: [channel(1), channel(3), channel(5)], shine, light }
}

/**
 * A material, or a function that chooses one by the place on the surface: around the shape and along it, both from 0 to
 * 1. Null leaves a hole.
 */
export type Pattern = Material | ((around: number, along: number) => Material | null)

/** Numbers per vertex: place (3), normal (3), colour (3), shine, light, patch. */
export const VERTEX_SIZE = 12

/** A factor on the radius of a swept shape, by the angle and by the position along the path, from 0 to 1. */
export type Fold = (angle: number, along: number) => number
const noFolds: Fold = () => 1

/** A triangle mesh made of patches. Each patch is shaded smoothly; the renderer draws ink lines between them. */
export class Mesh {
  vertices = new Float32Array(VERTEX_SIZE * 4096)
  vertexCount = 0
  triangles = new Uint32Array(3 * 8192)
  triangleCount = 0
  /** The number of the patch that is being added. The renderer reserves 0. */
  private patch = 0

  private addVertex(place: Vec, normal: Vec, { color, shine, light }: Material) {
    if ((this.vertexCount + 1) * VERTEX_SIZE > this.vertices.length) {
      const larger = new Float32Array(this.vertices.length * 2)
      larger.set(this.vertices)
      this.vertices = larger
    }
    const at = this.vertexCount * VERTEX_SIZE
    const all = this.vertices
    all[at] = place[0]
    all[at + 1] = place[1]
    all[at + 2] = place[2]
    all[at + 3] = normal[0]
    all[at + 4] = normal[1]
    all[at + 5] = normal[2]
    all[at + 6] = color[0]
    all[at + 7] = color[1]
    all[at + 8] = color[2]
    all[at + 9] = shine
    all[at + 10] = light
    all[at + 11] = this.patch
    return this.vertexCount++
  }

  private addTriangle(a: number, b: number, c: number) {
    if ((this.triangleCount + 1) * 3 > this.triangles.length) {
      const larger = new Uint32Array(this.triangles.length * 2)
      larger.set(this.triangles)
      this.triangles = larger
    }
    const at = this.triangleCount++ * 3
    this.triangles[at] = a
    this.triangles[at + 1] = b
    this.triangles[at + 2] = c
  }

  /**
   * Adds a surface through a grid of points, which is given row by row. A closed one joins the last column to the
   * first.
   */
  surface(rows: readonly (readonly Vec[])[], pattern: Pattern, { closed = false } = {}) {
    this.patch++
    const columns = rows[0]!.length
    const normals = surfaceNormals(rows, closed)
    const cellsAround = closed ? columns : columns - 1
    const cellsAlong = rows.length - 1
    for (let row = 0; row < cellsAlong; row++) {
      for (let column = 0; column < cellsAround; column++) {
        const next = (column + 1) % columns
        const around = (column + 0.5) / cellsAround
        const material = typeof pattern === 'function' ? pattern(around, (row + 0.5) / cellsAlong) : pattern
        if (!material) continue
        const [above, below] = cellMaterials(
          pattern,
          material,
          around,
          row / cellsAlong,
          (row + 1) / cellsAlong,
        )
        const a = this.addVertex(rows[row]![column]!, normals[row]![column]!, above)
        const b = this.addVertex(rows[row]![next]!, normals[row]![next]!, above)
        const c = this.addVertex(rows[row + 1]![next]!, normals[row + 1]![next]!, below)
        const d = this.addVertex(rows[row + 1]![column]!, normals[row + 1]![column]!, below)
        this.addTriangle(a, b, c)
        this.addTriangle(a, c, d)
      }
    }
  }

  /**
   * Adds a tube along a path. Each entry of `radii` has its radius to the side and to the front; they are spread evenly
   * along the path. `fold` changes the radius, for folds and edges.
   */
  sweep(
    path: readonly Vec[],
    radii: readonly (readonly [side: number, front: number])[],
    pattern: Pattern,
    { segments = 14, front = [0, 0, 1] as Vec, fold = noFolds } = {},
  ) {
    const rows = path.map((center, index) => {
      const ahead = normalize(
        subtract(path[Math.min(index + 1, path.length - 1)]!, path[Math.max(index - 1, 0)]!),
      )
      const forward = normalize(subtract(front, multiply(ahead, dot(front, ahead))))
      const side = cross(ahead, forward)
      const along = index / (path.length - 1)
      const [sideRadius, frontRadius] = interpolate(radii, along)
      return Array.from({ length: segments }, (_, segment): Vec => {
        const angle = (segment / segments) * Math.PI * 2
        const reach = fold(angle, along)
        return add(
          center,
          add(
            multiply(side, Math.sin(angle) * sideRadius * reach),
            multiply(forward, Math.cos(angle) * frontRadius * reach),
          ),
        )
      })
    })
    this.surface(rows, pattern, { closed: true })
  }

  /** Adds an ellipsoid, turned by degrees about x, y and z. */
  ball(
    center: Vec,
    radii: Vec,
    pattern: Pattern,
    { turn = [0, 0, 0] as Vec, segments = 16, rows = 10, shape = (place: Vec): Vec => place } = {},
  ) {
    const grid = Array.from({ length: rows + 1 }, (_, row) => {
      const height = (row / rows) * Math.PI
      return Array.from({ length: segments }, (_, segment): Vec => {
        const angle = (segment / segments) * Math.PI * 2
        const place = shape([
          Math.sin(angle) * Math.sin(height) * radii[0],
          Math.cos(height) * radii[1],
          Math.cos(angle) * Math.sin(height) * radii[2],
        ])
        return add(center, turnY(turnX(turnZ(place, turn[2]), turn[0]), turn[1]))
      })
    })
    this.surface(grid, pattern, { closed: true })
  }

  /** Adds the upper part of an ellipsoid. `line` says for each angle how far down it reaches, from 0 to 1. */
  dome(
    center: Vec,
    radii: Vec,
    line: (angle: number) => number,
    pattern: Pattern,
    { turn = [0, 0, 0] as Vec, segments = 32, rows = 10 } = {},
  ) {
    const grid = Array.from({ length: rows + 1 }, (_, row) =>
      Array.from({ length: segments }, (_, segment): Vec => {
        const angle = (segment / segments) * Math.PI * 2
        const height = (row / rows) * Math.PI * line(angle > Math.PI ? angle - Math.PI * 2 : angle)
        const place: Vec = [
          Math.sin(angle) * Math.sin(height) * radii[0],
          Math.cos(height) * radii[1],
          Math.cos(angle) * Math.sin(height) * radii[2],
        ]
        return add(center, turnY(turnX(turnZ(place, turn[2]), turn[0]), turn[1]))
      }),
    )
    this.surface(grid, pattern, { closed: true })
  }

  /** Adds a thin sheet between two edges. It can be seen from both sides. */
  sheet(left: readonly Vec[], right: readonly Vec[], pattern: Pattern, columns = 4) {
    this.surface(
      left.map((from, index) => {
        const to = right[index]!
        return Array.from({ length: columns + 1 }, (_, column): Vec => {
          const part = column / columns
          return [
            from[0] + (to[0] - from[0]) * part,
            from[1] + (to[1] - from[1]) * part,
            from[2] + (to[2] - from[2]) * part,
          ]
        })
      }),
      pattern,
    )
  }

  /** Adds a box with sharp edges. `half` has half its size along each of its own axes. */
  box(center: Vec, half: Vec, pattern: Material, turn: Vec = [0, 0, 0]) {
    const corner = (x: number, y: number, z: number): Vec =>
      add(center, turnY(turnX(turnZ([x * half[0], y * half[1], z * half[2]], turn[2]), turn[0]), turn[1]))
    const faces: readonly (readonly [Vec, Vec, Vec, Vec])[] = [
      [corner(-1, 1, 1), corner(1, 1, 1), corner(1, -1, 1), corner(-1, -1, 1)],
      [corner(1, 1, -1), corner(-1, 1, -1), corner(-1, -1, -1), corner(1, -1, -1)],
      [corner(-1, 1, -1), corner(1, 1, -1), corner(1, 1, 1), corner(-1, 1, 1)],
      [corner(-1, -1, 1), corner(1, -1, 1), corner(1, -1, -1), corner(-1, -1, -1)],
      [corner(1, 1, 1), corner(1, 1, -1), corner(1, -1, -1), corner(1, -1, 1)],
      [corner(-1, 1, -1), corner(-1, 1, 1), corner(-1, -1, 1), corner(-1, -1, -1)],
    ]
    for (const [a, b, c, d] of faces) {
      this.surface(
        [
          [a, b],
          [d, c],
        ],
        pattern,
      )
    }
  }

  /** Moves every vertex from the given one on, for instance to lay a figure on the ground. */
  deform(change: (place: Vec) => Vec, from = 0) {
    const all = this.vertices
    for (let i = from; i < this.vertexCount; i++) {
      const at = i * VERTEX_SIZE
      const place: Vec = [all[at]!, all[at + 1]!, all[at + 2]!]
      const moved = change(place)
      // The new normal points to where a point slightly above the surface has moved.
      const tip = change(add(place, [all[at + 3]! * 0.01, all[at + 4]! * 0.01, all[at + 5]! * 0.01]))
      all.set(moved, at)
      all.set(normalize(subtract(tip, moved)), at + 3)
    }
    return this
  }
}

/** The radii at a position from 0 to 1, between the two nearest entries. */
function interpolate(radii: readonly (readonly [side: number, front: number])[], along: number) {
  const place = along * (radii.length - 1)
  const index = Math.floor(place)
  const fraction = place % 1
  const from = radii[index]!
  const to = radii[Math.min(index + 1, radii.length - 1)]!
  return [from[0] + (to[0] - from[0]) * fraction, from[1] + (to[1] - from[1]) * fraction] as const
}

/**
 * The materials at the upper and lower edge of a cell. Similar colours blend into each other; where the material
 * changes, there is a sharp edge.
 */
function cellMaterials(
  pattern: Pattern,
  material: Material,
  around: number,
  from: number,
  to: number,
): readonly [Material, Material] {
  if (typeof pattern !== 'function') return [material, material]
  const above = pattern(around, from)
  const below = pattern(around, to)
  return [
    above && isSimilar(above, material) ? above : material,
    below && isSimilar(below, material) ? below : material,
  ]
}

function isSimilar(one: Material, other: Material) {
  const difference =
    Math.abs(one.color[0] - other.color[0]) +
    Math.abs(one.color[1] - other.color[1]) +
    Math.abs(one.color[2] - other.color[2])
  return one.shine === other.shine && difference <= 60
}

/** The normal of each point, from its four neighbours in the grid. */
function surfaceNormals(rows: readonly (readonly Vec[])[], closed: boolean): Vec[][] {
  const columns = rows[0]!.length
  return rows.map((row, rowIndex) => {
    const isFirst = rowIndex === 0
    const above = rows[Math.max(0, rowIndex - 1)]!
    const below = rows[Math.min(rows.length - 1, rowIndex + 1)]!
    return row.map((point, column): Vec => {
      const before = closed ? (column + columns - 1) % columns : Math.max(0, column - 1)
      const after = closed ? (column + 1) % columns : Math.min(columns - 1, column + 1)
      const normal = cross(subtract(row[after]!, row[before]!), subtract(above[column]!, below[column]!))
      const isPole = Math.hypot(...normal) < 1e-6
      if (!isPole) return normalize(normal)
      // At the pole of a ball all columns meet in one point, so the next row gives the direction.
      const nextRow = isFirst ? below : above
      const upwards = isFirst ? subtract(point, below[column]!) : subtract(above[column]!, point)
      return normalize(cross(subtract(nextRow[after]!, nextRow[before]!), upwards))
    })
  })
}
