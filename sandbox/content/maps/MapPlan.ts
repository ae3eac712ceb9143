export interface Point {
  x: number
  y: number
}

/** The kinds of scenery, with the ground that each covers: half its width and half its depth, in map pixels. */
export const things = {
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
} as const satisfies Record<string, readonly [half: number, deep: number]>

export type ThingKind = keyof typeof things

export interface Thing extends Point {
  kind: ThingKind
  /** Selects one of the shapes in which the kind is drawn. */
  form?: number
}

/** A path through these points. */
export interface Way {
  points: readonly Point[]
  width: number
  paved?: boolean
}

/** An oval clearing around a point. */
export interface Round extends Point {
  /** Half of its width. */
  half: number
  /** Half of its height. */
  deep: number
  paved?: boolean
}

/** The plan of a map. The painted picture and the grid of walkable cells are both made from it, so that they match. */
export interface MapPlan {
  /** The name of its files. */
  path: string
  width: number
  height: number
  ground: 'town' | 'valley' | 'cave'
  ways: readonly Way[]
  rounds: readonly Round[]
  /** Outlines of water. */
  water: readonly (readonly Point[])[]
  things: readonly Thing[]
  /** The kinds of scenery that may fill a place off the paths. */
  wild: (place: Point) => readonly ThingKind[]
  /** Whether players can walk only on ways and rounds, or everywhere except on scenery and water. */
  open: 'ways' | 'everywhere'
  /** Places that players must be able to reach from each other. */
  places: readonly Point[]
}

export const at = (x: number, y: number): Point => ({ x, y })

/** Places several things of one kind. */
export function put(
  kind: ThingKind,
  ...places: readonly (readonly [x: number, y: number, form?: number])[]
): Thing[] {
  return places.map(([x, y, form]) => ({ kind, x, y, form }))
}
