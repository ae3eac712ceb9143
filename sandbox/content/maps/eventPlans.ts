import { mapPictures } from '../ids'
import { arenaPlaces, mapSizes, roadPlaces } from '../places'
import { at, type MapPlan, sceneryAt } from './MapPlan'

const { middle } = arenaPlaces

/** A paved oval between ramparts. */
const arena: MapPlan = {
  fileName: mapPictures.arena,
  ...mapSizes.arena,
  ground: 'town',
  walkable: 'paths',
  places: Object.values(arenaPlaces),
  clearings: [{ ...middle, halfWidth: 760, halfHeight: 480, paved: true }],
  paths: [],
  water: [],
  scenery: [
    ...sceneryAt('rampart', [464, 250], [784, 250], [1104, 250], [1424, 250], [1744, 250]),
    ...sceneryAt('gateTower', [1024, 300]),
    ...sceneryAt(
      'banner',
      [700, 330],
      [860, 320],
      [1190, 320, 1],
      [1350, 330, 1],
      [280, 620, 1],
      [1770, 620, 1],
    ),
    ...sceneryAt('lantern', [420, 480], [1630, 480], [420, 1130], [1630, 1130], [800, 1300], [1250, 1300]),
  ],
  randomSceneryKinds: () => ['pine', 'crag', 'blossom', 'tree', 'rock'],
}

/** The bends of the merchants' road, from its start to its end. */
const roadPoints = Object.values(roadPlaces)

/** A long road down from the hills, with room for an ambush at each bend. */
const road: MapPlan = {
  fileName: mapPictures.road,
  ...mapSizes.road,
  ground: 'valley',
  walkable: 'paths',
  places: roadPoints,
  clearings: roadPoints.map(place => ({ ...place, halfWidth: 290, halfHeight: 210 })),
  paths: [{ points: roadPoints, width: 260 }],
  water: [[at(1100, 1980), at(1500, 1960), at(1820, 2080), at(1760, 2360), at(1380, 2420), at(1080, 2240)]],
  scenery: [
    ...sceneryAt('shop', [1800, 250], [420, 3060]),
    ...sceneryAt('pavilion', [560, 2170]),
    ...sceneryAt('stall', [1480, 250], [150, 3100, 1]),
    ...sceneryAt('lantern', [1420, 330], [470, 3260], [760, 2200], [500, 900]),
    ...sceneryAt('banner', [1880, 320], [80, 3180, 1], [1740, 1500]),
  ],
  randomSceneryKinds: ({ y }) =>
    y < 1300 ? ['crag', 'pine', 'pine', 'rock'] : ['maple', 'tree', 'maple', 'rock', 'pine'],
}

const autumnArena: MapPlan = {
  ...arena,
  fileName: mapPictures.autumnArena,
  randomSceneryKinds: () => ['maple', 'maple', 'maple', 'rock', 'pine'],
}

const nightArena: MapPlan = {
  ...arena,
  fileName: mapPictures.nightArena,
  isNight: true,
  randomSceneryKinds: () => ['pine', 'crag', 'bamboo', 'bamboo', 'rock'],
}

export const eventPlans: readonly MapPlan[] = [arena, autumnArena, nightArena, road]
