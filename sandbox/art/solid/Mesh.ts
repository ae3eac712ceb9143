import { add, cross, dot, sub, times, turnX, turnY, turnZ, unit, type Vec } from './vector'

/** What a surface is made of: its colour and how much it shines; `light` surfaces glow by themselves. */
export interface Stuff {
  color: readonly [r: number, g: number, b: number]
  shine: number
  light: number
}

export function stuff(color: string, shine = 0, light = 0): Stuff {
  const part = (at: number) => Number.parseInt(color.slice(at, at + 2), 16)
  return { color: [part(1), part(3), part(5)], shine, light }
}

/** Chooses the stuff of a patch by its place: round the shape and along it, both from 0 to 1. Null leaves a hole. */
export type Pattern = Stuff | ((around: number, along: number) => Stuff | null)

/** Values of a vertex: place, normal, colour, shine, light, part. */
export const STRIDE = 12

/** Changes the radius of a swept shape by the angle and by the way along it. */
export type Fold = (angle: number, along: number) => number
const noFolds: Fold = () => 1

/** A solid made of patches that are smooth within and have ink lines between them. */
export class Mesh {
  vertices = new Float32Array(STRIDE * 4096)
  vertexCount = 0
  triangles = new Uint32Array(3 * 8192)
  triangleCount = 0
  private part = 0

  private vertex(place: Vec, normal: Vec, { color, shine, light }: Stuff) {
    if ((this.vertexCount + 1) * STRIDE > this.vertices.length) {
      const larger = new Float32Array(this.vertices.length * 2)
      larger.set(this.vertices)
      this.vertices = larger
    }
    const at = this.vertexCount * STRIDE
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
    all[at + 11] = this.part
    return this.vertexCount++
  }

  private triangle(a: number, b: number, c: number) {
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

  /** A net of points, row by row; a closed one joins the last column to the first. */
  net(rows: readonly (readonly Vec[])[], pattern: Pattern, closed = false) {
    this.part++
    const columns = rows[0]!.length
    const normals = netNormals(rows, closed)
    const last = closed ? columns : columns - 1
    for (let row = 0; row < rows.length - 1; row++) {
      for (let column = 0; column < last; column++) {
        const next = (column + 1) % columns
        const around = (column + 0.5) / last
        const of = typeof pattern === 'function' ? pattern(around, (row + 0.5) / (rows.length - 1)) : pattern
        if (!of) continue
        const [above, below] = shades(
          pattern,
          of,
          around,
          row / (rows.length - 1),
          (row + 1) / (rows.length - 1),
        )
        const a = this.vertex(rows[row]![column]!, normals[row]![column]!, above)
        const b = this.vertex(rows[row]![next]!, normals[row]![next]!, above)
        const c = this.vertex(rows[row + 1]![next]!, normals[row + 1]![next]!, below)
        const d = this.vertex(rows[row + 1]![column]!, normals[row + 1]![column]!, below)
        this.triangle(a, b, c)
        this.triangle(a, c, d)
      }
    }
  }

  /**
   * A shape swept along a line. Each point has a radius to the side and one forward; the profile can
   * change the radius by the angle, for folds and edges.
   */
  sweep(
    path: readonly Vec[],
    radii: readonly (readonly [side: number, front: number])[],
    pattern: Pattern,
    { segments = 14, front = [0, 0, 1] as Vec, fold = noFolds } = {},
  ) {
    const rows = path.map((center, index) => {
      const ahead = unit(sub(path[Math.min(index + 1, path.length - 1)]!, path[Math.max(index - 1, 0)]!))
      const forward = unit(sub(front, times(ahead, dot(front, ahead))))
      const side = cross(ahead, forward)
      const along = index / (path.length - 1)
      const place = along * (radii.length - 1)
      const [low, part] = [Math.floor(place), place % 1]
      const [r0, r1] = [radii[low]!, radii[Math.min(low + 1, radii.length - 1)]!]
      const [rx, rz] = [r0[0] + (r1[0] - r0[0]) * part, r0[1] + (r1[1] - r0[1]) * part]
      return Array.from({ length: segments }, (_, segment): Vec => {
        const angle = (segment / segments) * Math.PI * 2
        const reach = fold(angle, along)
        return add(
          center,
          add(times(side, Math.sin(angle) * rx * reach), times(forward, Math.cos(angle) * rz * reach)),
        )
      })
    })
    this.net(rows, pattern, true)
  }

  /** An egg: radii along the axes, turned by degrees about x, y and z. */
  ball(
    center: Vec,
    radii: Vec,
    pattern: Pattern,
    { turn = [0, 0, 0] as Vec, segments = 16, rows = 10, shape = (place: Vec): Vec => place } = {},
  ) {
    const net = Array.from({ length: rows + 1 }, (_, row) => {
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
    this.net(net, pattern, true)
  }

  /** The upper part of an egg down to a line, given for each angle as a part of the way from top to bottom. */
  dome(
    center: Vec,
    radii: Vec,
    line: (angle: number) => number,
    pattern: Pattern,
    { turn = [0, 0, 0] as Vec, segments = 32, rows = 10 } = {},
  ) {
    const net = Array.from({ length: rows + 1 }, (_, row) =>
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
    this.net(net, pattern, true)
  }

  /** A thin sheet between two edges, seen from both sides. */
  sheet(left: readonly Vec[], right: readonly Vec[], pattern: Pattern, columns = 4) {
    this.net(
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

  /** A box with sharp edges; x, y and z are half sizes along its own axes. */
  box(center: Vec, half: Vec, pattern: Stuff, turn: Vec = [0, 0, 0]) {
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
      this.net(
        [
          [a, b],
          [d, c],
        ],
        pattern,
      )
    }
  }

  /** Moves every point from the given one on, for instance to lay a figure down. */
  bend(change: (place: Vec) => Vec, from = 0) {
    const all = this.vertices
    for (let i = from; i < this.vertexCount; i++) {
      const at = i * STRIDE
      const place: Vec = [all[at]!, all[at + 1]!, all[at + 2]!]
      const moved = change(place)
      // The normal goes along: it is where a point a little above the surface would move to.
      const tip = change(add(place, [all[at + 3]! * 0.01, all[at + 4]! * 0.01, all[at + 5]! * 0.01]))
      all.set(moved, at)
      all.set(unit(sub(tip, moved)), at + 3)
    }
    return this
  }
}

/** Colours that change little by little run into each other; where the stuff changes there is an edge. */
function shades(
  pattern: Pattern,
  of: Stuff,
  around: number,
  from: number,
  to: number,
): readonly [Stuff, Stuff] {
  if (typeof pattern !== 'function') return [of, of]
  const [above, below] = [pattern(around, from), pattern(around, to)]
  const apart = (other: Stuff | null) =>
    !other ||
    other.shine !== of.shine ||
    Math.abs(other.color[0] - of.color[0]) +
      Math.abs(other.color[1] - of.color[1]) +
      Math.abs(other.color[2] - of.color[2]) >
      60
  return [apart(above) ? of : above!, apart(below) ? of : below!]
}

function netNormals(rows: readonly (readonly Vec[])[], closed: boolean): Vec[][] {
  const columns = rows[0]!.length
  return rows.map((row, r) =>
    row.map((_, c): Vec => {
      const [up, down] = [rows[Math.max(0, r - 1)]!, rows[Math.min(rows.length - 1, r + 1)]!]
      const before = closed ? (c + columns - 1) % columns : Math.max(0, c - 1)
      const after = closed ? (c + 1) % columns : Math.min(columns - 1, c + 1)
      let normal = cross(sub(row[after]!, row[before]!), sub(up[c]!, down[c]!))
      // At the poles of a ball all columns meet; the neighbours' ring gives the direction.
      if (Math.hypot(...normal) < 1e-6) {
        const ring = r === 0 ? down : up
        normal = cross(
          sub(ring[after]!, ring[before]!),
          r === 0 ? sub(row[c]!, down[c]!) : sub(up[c]!, row[c]!),
        )
      }
      return unit(normal)
    }),
  )
}
