export interface Point {
  x: number
  y: number
}

/** The kinds of scenery, with the size of the ground that each covers, in map pixels. */
export const groundSizes = {
  hall: [236, 84],
  house: [104, 46],
  shop: [86, 40],
  pavilion: [70, 42],
  pagoda: [74, 44],
  gateTower: [132, 30],
  rampart: [160, 16],
  forge: [74, 22],
  stall: [46, 18],
  lantern: [12, 8],
  banner: [8, 6],
  fence: [60, 5],
  tree: [20, 12],
  blossom: [20, 12],
  maple: [20, 12],
  willow: [20, 12],
  pine: [16, 10],
  bamboo: [34, 20],
  rock: [60, 22],
  crag: [120, 44],
  bush: [0, 0],
  crystals: [26, 14],
  stalagmite: [56, 14],
} as const satisfies Record<string, readonly [halfWidth: number, halfDepth: number]>

export type SceneryKind = keyof typeof groundSizes

export interface Scenery extends Point {
  kind: SceneryKind
  /** Selects one of the shapes that this kind of scenery has. */
  variant?: number
}

/** A path through these points. */
export interface Path {
  points: readonly Point[]
  width: number
  paved?: boolean
}

/** An oval clearing around a point. */
export interface Clearing extends Point {
  halfWidth: number
  halfHeight: number
  paved?: boolean
}

/** The plan of a map. The painted picture and the grid of walkable cells are both made from it, so that they match. */
export interface MapPlan {
  /** The name of the map's files: the folder of its pictures, and its grid. */
  fileName: string
  width: number
  height: number
  ground: 'town' | 'valley' | 'cave'
  /** A canvas filter that gives the painted map other colours. */
  colorFilter?: string
  isNight?: boolean
  paths: readonly Path[]
  clearings: readonly Clearing[]
  /** Outlines of water. */
  water: readonly (readonly Point[])[]
  scenery: readonly Scenery[]
  /** The kinds of scenery that may fill a place off the paths. */
  randomSceneryKinds: (place: Point) => readonly SceneryKind[]
  /** Whether players can walk only on paths and clearings, or everywhere except on scenery and water. */
  walkable: 'paths' | 'everywhere'
  /** Places that players must be able to reach from each other. */
  places: readonly Point[]
}

export const at = (x: number, y: number): Point => ({ x, y })

/** Places several pieces of scenery of one kind. */
export function sceneryAt(
  kind: SceneryKind,
  ...places: readonly (readonly [x: number, y: number, variant?: number])[]
): Scenery[] {
  return places.map(([x, y, variant]) => ({ kind, x, y, variant }))
}
