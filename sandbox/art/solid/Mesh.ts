import {
  add,
  cross,
  dot,
  length,
  multiply,
  normalize,
  subtract,
  turnAboutAxes,
  type Vec,
  vectorAt,
} from './vector'

/**
 * What a surface is made of: its colour, how much it reflects the sun (`shine`), and how much it glows by itself
 * (`light`).
 */
export interface Material {
  color: Color
  shine: number
  light: number
}

type Color = readonly [r: number, g: number, b: number]

export function makeMaterial(color: string, shine = 0, light = 0): Material {
  const channel = (at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  return { color: [channel(1), channel(3), channel(5)], shine, light }
}

/** A material whose colour lies between two others. `fraction` runs from 0 to 1. Shine and light are those of the first. */
export function blendMaterials(from: Material, to: Material, fraction: number): Material {
  const channel = (at: 0 | 1 | 2) => from.color[at] + (to.color[at] - from.color[at]) * fraction
  return { ...from, color: [channel(0), channel(1), channel(2)] }
}

/**
 * A material, or a function that chooses one by the place on the surface: around the shape and along it, both from 0 to
 * 1. Null leaves a hole.
 */
export type Pattern = Material | ((around: number, along: number) => Material | null)

/** Numbers per vertex: place (3), normal (3), colour (3), shine, light, patch. */
export const VERTEX_SIZE = 12
/** Where the numbers of a vertex begin, after its place. */
export const VertexOffset = { normal: 3, color: 6, shine: 9, light: 10, patch: 11 } as const

/** The radius of a tube at one place: a number for a round tube, or the radii to the side and to the front. */
export type Radius = number | readonly [side: number, front: number]

/** A factor on the radius of a tube, by the angle and by the position along the path, from 0 to 1. */
export type Fold = (angle: number, along: number) => number
const noFolds: Fold = () => 1

const NOT_TURNED: Vec = [0, 0, 0]

/** A triangle mesh made of patches. Each patch is shaded smoothly; the renderer draws ink lines between them. */
export class Mesh {
  vertices = new Float32Array(VERTEX_SIZE * 4096)
  vertexCount = 0
  triangles = new Uint32Array(3 * 8192)
  triangleCount = 0
  /** The number of the patch that is being added. The renderer reserves 0. */
  private patch = 0

  /** The place of a vertex, by its number. */
  placeOf(vertex: number): Vec {
    return vectorAt(this.vertices, vertex * VERTEX_SIZE)
  }

  private addVertex(place: Vec, normal: Vec, { color, shine, light }: Material) {
    if ((this.vertexCount + 1) * VERTEX_SIZE > this.vertices.length) {
      const larger = new Float32Array(this.vertices.length * 2)
      larger.set(this.vertices)
      this.vertices = larger
    }
    const start = this.vertexCount * VERTEX_SIZE
    const { vertices } = this
    vertices[start] = place[0]
    vertices[start + 1] = place[1]
    vertices[start + 2] = place[2]
    vertices[start + 3] = normal[0]
    vertices[start + 4] = normal[1]
    vertices[start + 5] = normal[2]
    vertices[start + 6] = color[0]
    vertices[start + 7] = color[1]
    vertices[start + 8] = color[2]
    vertices[start + 9] = shine
    vertices[start + 10] = light
    vertices[start + 11] = this.patch
    return this.vertexCount++
  }

  private addTriangle(a: number, b: number, c: number) {
    if ((this.triangleCount + 1) * 3 > this.triangles.length) {
      const larger = new Uint32Array(this.triangles.length * 2)
      larger.set(this.triangles)
      this.triangles = larger
    }
    const start = this.triangleCount++ * 3
    this.triangles[start] = a
    this.triangles[start + 1] = b
    this.triangles[start + 2] = c
  }

  /**
   * Adds a surface through a grid of points, which is given row by row. A closed one joins the last column to the
   * first.
   */
  addSurface(rows: readonly (readonly Vec[])[], pattern: Pattern, { closed = false } = {}) {
    this.patch++
    const columns = rows[0]!.length
    const normals = surfaceNormals(rows, closed)
    const cellsAround = closed ? columns : columns - 1
    const cellsAlong = rows.length - 1
    for (let row = 0; row < cellsAlong; row++) {
      for (let column = 0; column < cellsAround; column++) {
        const materials = cellMaterials(pattern, (column + 0.5) / cellsAround, row, cellsAlong)
        if (!materials) continue
        const { upper, lower } = materials
        const next = (column + 1) % columns
        const upperLeft = this.addVertex(rows[row]![column]!, normals[row]![column]!, upper)
        const upperRight = this.addVertex(rows[row]![next]!, normals[row]![next]!, upper)
        const lowerRight = this.addVertex(rows[row + 1]![next]!, normals[row + 1]![next]!, lower)
        const lowerLeft = this.addVertex(rows[row + 1]![column]!, normals[row + 1]![column]!, lower)
        this.addTriangle(upperLeft, upperRight, lowerRight)
        this.addTriangle(upperLeft, lowerRight, lowerLeft)
      }
    }
  }

  /** Adds a tube along a path. The radii are spread evenly along it. `fold` changes them, for folds and edges. */
  addTube(
    path: readonly Vec[],
    radii: readonly Radius[],
    pattern: Pattern,
    { segments = 14, front = [0, 0, 1] as Vec, fold = noFolds } = {},
  ) {
    const last = path.length - 1
    const rings = path.map((center, index) => {
      const ahead = normalize(subtract(path[Math.min(index + 1, last)]!, path[Math.max(index - 1, 0)]!))
      const forward = normalize(subtract(front, multiply(ahead, dot(front, ahead))))
      const side = cross(ahead, forward)
      const along = index / last
      const [sideRadius, frontRadius] = radiusAt(radii, along)
      return ring(segments, angle => {
        const reach = fold(angle, along)
        const toSide = multiply(side, Math.sin(angle) * sideRadius * reach)
        const toFront = multiply(forward, Math.cos(angle) * frontRadius * reach)
        return add(center, add(toSide, toFront))
      })
    })
    this.addSurface(rings, pattern, { closed: true })
  }

  /** Adds a ball or an ellipsoid, turned by degrees about x, y and z. `shape` moves the points of its surface. */
  addBall(
    center: Vec,
    radii: Vec | number,
    pattern: Pattern,
    { turn = NOT_TURNED, segments = 16, rows = 10, shape = (place: Vec): Vec => place } = {},
  ) {
    const rings = Array.from({ length: rows + 1 }, (_, row) =>
      ring(segments, angle => {
        const place = shape(ellipsoidPoint(radii, angle, (row / rows) * Math.PI))
        return add(center, turnAboutAxes(place, turn))
      }),
    )
    this.addSurface(rings, pattern, { closed: true })
  }

  /**
   * Adds the upper part of an ellipsoid. `reachAt` returns how far down it reaches at an angle: from 0 at the top to 1
   * at the bottom. Angles run from -π to π, and 0 is in front.
   */
  addDome(
    center: Vec,
    radii: Vec,
    reachAt: (angle: number) => number,
    pattern: Pattern,
    { turn = NOT_TURNED, segments = 32, rows = 10 } = {},
  ) {
    const rings = Array.from({ length: rows + 1 }, (_, row) =>
      ring(segments, angle => {
        const reach = reachAt(angle > Math.PI ? angle - Math.PI * 2 : angle)
        const place = ellipsoidPoint(radii, angle, (row / rows) * Math.PI * reach)
        return add(center, turnAboutAxes(place, turn))
      }),
    )
    this.addSurface(rings, pattern, { closed: true })
  }

  /** Adds a thin sheet between two edges. It can be seen from both sides. */
  addSheet(left: readonly Vec[], right: readonly Vec[], pattern: Pattern, columns = 4) {
    const rows = left.map((from, index) => {
      const to = right[index]!
      return Array.from({ length: columns + 1 }, (_, column): Vec => {
        const fraction = column / columns
        return [
          from[0] + (to[0] - from[0]) * fraction,
          from[1] + (to[1] - from[1]) * fraction,
          from[2] + (to[2] - from[2]) * fraction,
        ]
      })
    })
    this.addSurface(rows, pattern)
  }

  /** Adds a box with sharp edges. `half` has half its size along each of its own axes. */
  addBox(center: Vec, half: Vec, material: Material, turn = NOT_TURNED) {
    const corner = (x: number, y: number, z: number): Vec =>
      add(center, turnAboutAxes([x * half[0], y * half[1], z * half[2]], turn))
    const faces: readonly (readonly [Vec, Vec, Vec, Vec])[] = [
      [corner(-1, 1, 1), corner(1, 1, 1), corner(1, -1, 1), corner(-1, -1, 1)],
      [corner(1, 1, -1), corner(-1, 1, -1), corner(-1, -1, -1), corner(1, -1, -1)],
      [corner(-1, 1, -1), corner(1, 1, -1), corner(1, 1, 1), corner(-1, 1, 1)],
      [corner(-1, -1, 1), corner(1, -1, 1), corner(1, -1, -1), corner(-1, -1, -1)],
      [corner(1, 1, 1), corner(1, 1, -1), corner(1, -1, -1), corner(1, -1, 1)],
      [corner(-1, 1, -1), corner(-1, 1, 1), corner(-1, -1, 1), corner(-1, -1, -1)],
    ]
    for (const [a, b, c, d] of faces) {
      const rows = [
        [a, b],
        [d, c],
      ]
      this.addSurface(rows, material)
    }
  }

  /** Moves every vertex from the given one on, for instance to lay a figure on the ground. */
  deform(change: (place: Vec) => Vec, from = 0) {
    for (let i = from; i < this.vertexCount; i++) {
      const start = i * VERTEX_SIZE
      const place = this.placeOf(i)
      const normal = vectorAt(this.vertices, start + VertexOffset.normal)
      const moved = change(place)
      // The new normal points to where a point slightly above the surface has moved.
      const tip = change(add(place, multiply(normal, 0.01)))
      this.vertices.set(moved, start)
      this.vertices.set(normalize(subtract(tip, moved)), start + VertexOffset.normal)
    }
    return this
  }
}

/** The points of a closed line. The angle runs from 0 to 2π. */
const ring = (segments: number, pointAt: (angle: number) => Vec) =>
  Array.from({ length: segments }, (_, segment) => pointAt((segment / segments) * Math.PI * 2))

/** A point on an ellipsoid around the origin. `fromTop` runs from 0 at its top to π at its bottom. */
function ellipsoidPoint(radii: Vec | number, angle: number, fromTop: number): Vec {
  const [x, y, z] = typeof radii === 'number' ? [radii, radii, radii] : radii
  return [
    Math.sin(angle) * Math.sin(fromTop) * x,
    Math.cos(fromTop) * y,
    Math.cos(angle) * Math.sin(fromTop) * z,
  ]
}

/** The radii of a tube at a position along it, from 0 to 1, interpolated between the two nearest entries. */
function radiusAt(radii: readonly Radius[], along: number) {
  const pairs = radii.map(radius => (typeof radius === 'number' ? ([radius, radius] as const) : radius))
  const place = along * (pairs.length - 1)
  const index = Math.floor(place)
  const fraction = place % 1
  const from = pairs[index]!
  const to = pairs[Math.min(index + 1, pairs.length - 1)]!
  return [from[0] + (to[0] - from[0]) * fraction, from[1] + (to[1] - from[1]) * fraction] as const
}

/**
 * The materials at the upper and at the lower edge of one cell in a surface, or null if the cell is a hole. Similar
 * colours blend into each other; where the material changes, there is a sharp edge.
 */
function cellMaterials(pattern: Pattern, around: number, row: number, rowCount: number) {
  if (typeof pattern !== 'function') return { upper: pattern, lower: pattern }
  const middle = pattern(around, (row + 0.5) / rowCount)
  if (!middle) return null
  const edgeMaterial = (edgeRow: number) => {
    const material = pattern(around, edgeRow / rowCount)
    return material && isSimilar(material, middle) ? material : middle
  }
  return { upper: edgeMaterial(row), lower: edgeMaterial(row + 1) }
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
      const isPole = length(normal) < 1e-6
      if (!isPole) return normalize(normal)
      // At the pole of a ball all columns meet in one point, so the next row gives the direction.
      const nextRow = isFirst ? below : above
      const upwards = isFirst ? subtract(point, below[column]!) : subtract(above[column]!, point)
      return normalize(cross(subtract(nextRow[after]!, nextRow[before]!), upwards))
    })
  })
}
