/** The sizes of the maps, in pixels. */
export const mapSizes = {
  city: { width: 3072, height: 2048 },
  valley: { width: 4096, height: 2560 },
  cave: { width: 2048, height: 1536 },
  arena: { width: 2048, height: 1536 },
  road: { width: 2048, height: 3584 },
} as const

// All positions are in pixels from the upper left corner of the map. `maps/plans.ts` has the open ground around these
// places and the paths between them: a new place needs a path there.

export const cityPlaces = {
  /** The paved square, where players arrive. Fighting is forbidden within 500 pixels of it. */
  square: { x: 1540, y: 1180 },
  /** On the steps of the hall, north of the square. */
  elder: { x: 1540, y: 860 },
  /** By the forge, west. */
  smith: { x: 980, y: 1000 },
  /** By the herb garden, east. */
  herbalist: { x: 2100, y: 1000 },
  /** In front of the pavilion on the northern terrace. The envoy sends players to the copies. */
  envoy: { x: 1900, y: 620 },
  /** By the stables, south-west. */
  beastMaster: { x: 1100, y: 1500 },
  /** South of the square, where the client puts the statue of the city's king. */
  statue: { x: 1841, y: 1493 },
  /** The eastern city gate. */
  gateToValley: { x: 2860, y: 1180 },
} as const

export const valleyPlaces = {
  gateToCity: { x: 220, y: 1300 },
  /** Where players arrive and revive. */
  camp: { x: 480, y: 1340 },
  hunter: { x: 720, y: 1100 },
  // Along the main path, from the weakest monsters to the strongest
  bambooGrove: { x: 1000, y: 1060 },
  wolfDen: { x: 1700, y: 1420 },
  quarry: { x: 2440, y: 1700 },
  foxWood: { x: 3080, y: 1180 },
  /** A hollow behind the wood, the home of the fox queen. */
  foxHollow: { x: 3720, y: 760 },
  // Off the main path
  herbBank: { x: 1260, y: 640 },
  oreVein: { x: 2700, y: 2120 },
} as const

export const cavePlaces = {
  entrance: { x: 300, y: 1260 },
  ghostHall: { x: 760, y: 980 },
  golemBridge: { x: 1240, y: 760 },
  throne: { x: 1700, y: 420 },
} as const

/**
 * Where players arrive in the cave, between the entrance and the hall. The panel of an event does not cover them here,
 * and the first monsters are so close that the attack button finds them.
 */
export const caveArrival = { x: 440, y: 1240 } as const

/** Positions in the arena, where players fight each other. */
export const arenaPlaces = {
  middle: { x: 1024, y: 800 },
  west: { x: 560, y: 800 },
  east: { x: 1488, y: 800 },
  north: { x: 1024, y: 520 },
  south: { x: 1024, y: 1080 },
} as const

/** The merchants' road, from the top of the map down to the point where the client delivers the goods. */
export const roadPlaces = {
  start: { x: 1660, y: 360 },
  ford: { x: 700, y: 980 },
  pass: { x: 1560, y: 1640 },
  inn: { x: 620, y: 2340 },
  bend: { x: 1300, y: 2880 },
  goal: { x: 264, y: 3224 },
} as const

/** NPCs, monsters, plants and bots keep this distance from the places where players arrive and revive. */
export const ARRIVAL_CLEARANCE = 250

type Place = Readonly<{ x: number; y: number }>

/**
 * Where automatic fighting walks to meet a boss in the cave: a point in front of the boss, not the spot on which he
 * stands. The path comes from the lower left.
 */
export const inFrontOf = ({ x, y }: Place) => ({ x: x - 100, y: y + 70 })

/** Places in a ring around a point. The first one is to the right of it, or at another angle, clockwise. */
export function around({ x, y }: Place, count: number, distance = 160, firstAngle = 0) {
  return Array.from({ length: count }, (_, i) => {
    const angle = firstAngle + (i / count) * 2 * Math.PI
    return {
      x: Math.round(x + distance * Math.cos(angle)),
      y: Math.round(y + distance * Math.sin(angle)),
    }
  })
}
