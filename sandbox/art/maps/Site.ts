import type { Material, Mesh } from '../solid/Mesh'
import { turnY, type Vec } from '../solid/vector'

/**
 * The place on which a building or a plant stands. It has its own coordinates: x to the side, y up, z to the front, in
 * map pixels from the middle of its ground.
 */
export class Site {
  /** `turn` are the degrees by which the site is turned about its middle. */
  constructor(
    readonly mesh: Mesh,
    private readonly turn = 0,
  ) {}

  /** Converts a point of the site to the coordinates of the mesh. */
  at(x: number, y: number, z: number): Vec {
    return turnY([x, y, z], this.turn)
  }

  /** The same site, turned about its middle. */
  turned(degrees: number) {
    return new Site(this.mesh, degrees)
  }

  /** Adds a box without a bottom. `half` has half its width, height and depth. */
  addBlock([x, y, z]: Vec, [halfWidth, halfHeight, halfDepth]: Vec, material: Material) {
    const corner = (toRight: number, up: number, toFront: number) =>
      this.at(x + toRight * halfWidth, y + up * halfHeight, z + toFront * halfDepth)
    const addFace = (upperLeft: Vec, upperRight: Vec, lowerLeft: Vec, lowerRight: Vec) =>
      this.mesh.addSurface([[upperLeft, upperRight] as const, [lowerLeft, lowerRight] as const], material)
    // Front, back, top, right and left.
    addFace(corner(-1, 1, 1), corner(1, 1, 1), corner(-1, -1, 1), corner(1, -1, 1))
    addFace(corner(1, 1, -1), corner(-1, 1, -1), corner(1, -1, -1), corner(-1, -1, -1))
    addFace(corner(-1, 1, -1), corner(1, 1, -1), corner(-1, 1, 1), corner(1, 1, 1))
    addFace(corner(1, 1, 1), corner(1, 1, -1), corner(1, -1, 1), corner(1, -1, -1))
    addFace(corner(-1, 1, -1), corner(-1, 1, 1), corner(-1, -1, -1), corner(-1, -1, 1))
  }
}
