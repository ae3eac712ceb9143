import { mapPictures } from '../ids'
import { around, cavePlaces, cityPlaces, mapSizes, valleyPlaces } from '../places'
import { eventPlans } from './eventPlans'
import { at, type MapPlan, type Point, sceneryAt } from './MapPlan'

const ring = (place: Point, distance: number) => around(place, 6, distance)

const city: MapPlan = {
  fileName: mapPictures.city,
  ...mapSizes.city,
  ground: 'town',
  walkable: 'everywhere',
  places: Object.values(cityPlaces),
  clearings: [
    { ...cityPlaces.square, halfWidth: 430, halfHeight: 262, paved: true },
    { x: 1900, y: 620, halfWidth: 170, halfHeight: 100, paved: true },
    { x: 980, y: 1010, halfWidth: 140, halfHeight: 76, paved: true },
    { x: 2100, y: 1010, halfWidth: 150, halfHeight: 80, paved: true },
    { x: 1110, y: 1510, halfWidth: 190, halfHeight: 96 },
    { ...cityPlaces.statue, halfWidth: 140, halfHeight: 80, paved: true },
  ],
  paths: [
    { points: [cityPlaces.square, at(1540, 830)], width: 250, paved: true },
    { points: [at(1120, 1180), at(500, 1180), at(-80, 1270)], width: 150, paved: true },
    { points: [cityPlaces.square, cityPlaces.gateToValley], width: 190, paved: true },
    { points: [cityPlaces.gateToValley, at(2860, 1000)], width: 96, paved: true },
    { points: [at(1540, 1180), at(1540, 1620), at(1640, 2140)], width: 170, paved: true },
    { points: [at(1200, 1090), cityPlaces.smith], width: 110, paved: true },
    { points: [at(1880, 1090), cityPlaces.herbalist], width: 110, paved: true },
    { points: [at(1620, 880), at(1650, 800), at(1770, 780), cityPlaces.envoy], width: 120, paved: true },
    { points: [at(1370, 1330), cityPlaces.beastMaster], width: 110 },
    { points: [at(1700, 1400), cityPlaces.statue], width: 160, paved: true },
  ],
  water: [
    [
      at(2000, 1560),
      at(2240, 1480),
      at(2560, 1500),
      at(2800, 1600),
      at(2860, 1760),
      at(2640, 1880),
      at(2280, 1900),
      at(2020, 1780),
      at(1940, 1660),
    ],
    [at(260, 420), at(460, 350), at(680, 390), at(740, 500), at(600, 590), at(380, 590), at(240, 520)],
  ],
  scenery: [
    ...sceneryAt('hall', [1540, 690]),
    ...sceneryAt('pavilion', [1900, 500], [2330, 1440], [560, 660]),
    ...sceneryAt('pagoda', [1160, 560], [2600, 560]),
    ...sceneryAt(
      'house',
      [820, 800],
      [2290, 820, 1],
      [2560, 860],
      [420, 960, 1],

      [760, 1420],
      [480, 1520, 1],

      [2510, 1420, 1],
    ),
    ...sceneryAt('shop', [1020, 830, 1], [1130, 1740], [720, 1720, 2], [2600, 1010, 2], [300, 1380]),
    ...sceneryAt('forge', [760, 950]),
    ...sceneryAt('stall', [1140, 1000], [1060, 1330, 1], [1960, 1330, 2], [2070, 1340, 1], [1900, 1010, 1]),
    ...sceneryAt(
      'lantern',
      [1390, 960],
      [1690, 960],
      [1390, 1050],
      [1690, 1050],
      [1240, 1060],
      [1840, 1060],
      [1200, 1300],
      [1880, 1300],
      [2240, 1080],
      [2480, 1080],
      [2696, 1080],
      [2240, 1290],
      [2564, 1290],
      [2720, 1290],
      [860, 1095],
      [620, 1095],
      [1430, 1560],
      [1650, 1560],
      [1440, 1760],
      [1680, 1760],
    ),
    ...sceneryAt(
      'banner',
      [1290, 905],
      [1790, 905],
      [1170, 1200, 1],
      [1910, 1200, 1],
      [2765, 1100],
      [2928, 1100],
    ),
    ...sceneryAt('fence', [960, 1440], [1080, 1580], [1200, 1580], [960, 1580], [2330, 1000], [2450, 1000]),
    ...sceneryAt('gateTower', [2860, 1060]),
    ...sceneryAt(
      'rampart',
      [160, 150],
      [480, 150],
      [800, 150],
      [1120, 150],
      [1440, 150],
      [1760, 150],
      [2080, 150],
      [2400, 150],
      [2720, 150],
      [3040, 150],
    ),
    ...sceneryAt(
      'blossom',
      [1300, 820],
      [2060, 560],
      [1740, 560],
      [2140, 890, 1],
      [1990, 900],
      [2170, 1470],
      [2900, 1560],
    ),
    ...sceneryAt(
      'willow',
      [2010, 1524, 1],
      [2670, 1500],
      [2860, 1660, 2],
      [300, 620],
      [760, 560, 1],
      [560, 330],
    ),
    ...sceneryAt('rock', [2060, 1700], [2700, 1850, 1], [700, 600, 2]),
  ],
  randomSceneryKinds: ({ x, y }) => {
    if (y < 130 || (y > 1950 && Math.abs(x - 1640) > 160)) return ['pine', 'tree', 'crag']
    if (x < 130 && Math.abs(y - 1240) > 120) return ['crag', 'pine']
    if (x > 2960 && Math.abs(y - 1180) > 190) return ['crag', 'pine']
    return ['tree', 'blossom', 'bush', 'bush', 'pine', 'willow']
  },
}

const valley: MapPlan = {
  fileName: mapPictures.valley,
  ...mapSizes.valley,
  ground: 'valley',
  walkable: 'paths',
  places: [...Object.values(valleyPlaces), ...Object.values(valleyPlaces).flatMap(place => ring(place, 160))],
  clearings: Object.values(valleyPlaces).map(place => ({ ...place, halfWidth: 330, halfHeight: 290 })),
  paths: [
    {
      points: [at(60, 1300), valleyPlaces.gateToCity, valleyPlaces.camp, valleyPlaces.bambooGrove],
      width: 300,
    },
    {
      points: [
        valleyPlaces.bambooGrove,
        at(1360, 1200),
        valleyPlaces.wolfDen,
        at(2080, 1600),
        valleyPlaces.quarry,
      ],
      width: 280,
    },
    {
      points: [
        valleyPlaces.quarry,
        at(2800, 1480),
        valleyPlaces.foxWood,
        at(3420, 920),
        valleyPlaces.foxHollow,
        at(3720, 620),
      ],
      width: 270,
    },
    { points: [valleyPlaces.bambooGrove, at(1080, 860), valleyPlaces.herbBank, at(1260, 450)], width: 210 },
    { points: [valleyPlaces.quarry, at(2520, 1940), valleyPlaces.oreVein], width: 220 },
  ],
  water: [
    [
      at(1560, 60),
      at(1760, 60),
      at(1800, 380),
      at(1960, 640),
      at(2240, 860),
      at(2460, 1060),
      at(2380, 1180),
      at(2140, 1060),
      at(1820, 800),
      at(1620, 480),
    ],
  ],
  scenery: [
    ...sceneryAt('lantern', [300, 1140]),
    ...sceneryAt('banner', [480, 960, 1], [3560, 560], [3880, 560]),
    ...sceneryAt('shop', [650, 886]),
    ...sceneryAt('fence', [820, 905], [640, 1540]),
    ...sceneryAt('stall', [440, 1040, 1]),
    // A landmark at each place where monsters live or plants grow.
    ...sceneryAt('pavilion', [1260, 390]),
    ...sceneryAt('rock', [1600, 1145, 2], [1820, 1150, 1]),
    ...sceneryAt('crystals', [2250, 1540, 0], [2320, 1510, 1], [2850, 1960, 2], [2390, 1930, 0]),
    ...sceneryAt('blossom', [2880, 1000, 2], [3250, 1010, 1]),
    ...sceneryAt('pagoda', [3720, 540]),
  ],
  randomSceneryKinds: ({ x, y }) => {
    if (x < 1500) return y < 500 ? ['crag', 'pine', 'pine'] : ['bamboo', 'bamboo', 'bamboo', 'rock']
    if (x < 2150) return ['pine', 'tree', 'rock', 'pine']
    if (x < 2850) return ['crag', 'rock', 'crag', 'pine']
    return ['maple', 'maple', 'maple', 'tree', 'rock']
  },
}

const cave: MapPlan = {
  fileName: mapPictures.cave,
  ...mapSizes.cave,
  ground: 'cave',
  walkable: 'paths',
  places: [...Object.values(cavePlaces), ...Object.values(cavePlaces).flatMap(place => ring(place, 120))],
  clearings: [
    { ...cavePlaces.entrance, halfWidth: 240, halfHeight: 170 },
    { ...cavePlaces.ghostHall, halfWidth: 310, halfHeight: 210 },
    { ...cavePlaces.golemBridge, halfWidth: 270, halfHeight: 180 },
    { ...cavePlaces.throne, halfWidth: 300, halfHeight: 220 },
  ],
  paths: [
    {
      points: [cavePlaces.entrance, cavePlaces.ghostHall, cavePlaces.golemBridge, cavePlaces.throne],
      width: 170,
    },
  ],
  water: [],
  scenery: [
    ...sceneryAt(
      'crystals',
      [520, 840],
      [1000, 900, 1],
      [1470, 640, 2],
      [1500, 290],
      [1900, 290, 1],
      [130, 1180, 1],
      [1080, 620, 2],
    ),
    ...sceneryAt('lantern', [1590, 300, 1], [1810, 300, 1]),
    ...sceneryAt('banner', [1640, 270, 1], [1760, 270, 1]),
  ],
  randomSceneryKinds: () => [
    'stalagmite',
    'stalagmite',
    'stalagmite',
    'stalagmite',
    'stalagmite',
    'crystals',
  ],
}

const caveVariants: readonly MapPlan[] = [
  {
    ...cave,
    fileName: mapPictures.emberCave,
    colorFilter: 'sepia(0.9) hue-rotate(-20deg) saturate(2.8) brightness(0.75) contrast(1.2)',
  },
  { ...cave, fileName: mapPictures.violetCave, colorFilter: 'hue-rotate(60deg) saturate(1.3)' },
  { ...cave, fileName: mapPictures.jadeCave, colorFilter: 'hue-rotate(-60deg) saturate(1.2)' },
]

/** All maps that can be entered. */
export const mapPlans: readonly MapPlan[] = [city, valley, cave, ...caveVariants, ...eventPlans]

/** Finds the plan of a map by the name of its files, see `mapPictures`. */
export function findMapPlan(fileName: string) {
  const plan = mapPlans.find(each => each.fileName === fileName)
  if (!plan) throw new Error(`There is no plan of the map ${fileName}`)
  return plan
}
