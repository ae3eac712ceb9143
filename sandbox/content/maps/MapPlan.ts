export interface Point {
  x: number
  y: number
}

/** What stands on the ground of a map: half its width and half its depth there, and how high it rises, in map pixels. */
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
  /** Chooses among the shapes of a kind. */
  form?: number
}

export interface Way {
  points: readonly Point[]
  /** From edge to edge. */
  width: number
  paved?: boolean
}

export interface Round extends Point {
  half: number
  deep: number
  paved?: boolean
}

/**
 * A map as it is meant: the painted picture and the grid of walkable cells are both made from it, so they agree.
 */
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
  /** What grows where nobody goes, by the place. */
  wild: (place: Point) => readonly ThingKind[]
  /** In the wild only ways and rounds can be walked; in a town everything that is not built on. */
  open: 'ways' | 'everywhere'
  /** Must be reachable from each other. */
  places: readonly Point[]
}

export const at = (x: number, y: number): Point => ({ x, y })

/** Things of one kind at many places: x and y in turn. */
export function put(
  kind: ThingKind,
  ...places: readonly (readonly [x: number, y: number, form?: number])[]
): Thing[] {
  return places.map(([x, y, form]) => ({ kind, x, y, form }))
}
