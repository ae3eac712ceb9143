import { maps } from '../../content/ids'
import { distanceFromPaths } from '../../content/maps/grid'
import type { Point } from '../../content/maps/MapPlan'
import { findMapPlan } from '../../content/maps/plans'
import { ARRIVAL_CLEARANCE, cityPlaces } from '../../content/places'
import { seededRandom } from '../../seededRandom'
import { distance } from './space'

const { square, ...otherPlaces } = cityPlaces
/** Resting bots keep this distance from the NPCs, the statue and the gate, so as not to hide them. */
const CLEARANCE = 200
/** Bots rest on the streets or up to this distance beside them. Players see them there, and no trees hide them. */
const MAX_STREET_DISTANCE = 30
const MIN_SPACING = 100
const ATTEMPTS = 5000

const town = findMapPlan(maps.city.picture)

const isSuitable = (place: Point) =>
  distanceFromPaths(town, place) < MAX_STREET_DISTANCE &&
  distance(place, square) >= ARRIVAL_CLEARANCE &&
  Object.values(otherPlaces).every(other => distance(place, other) >= CLEARANCE)

/** Where bots rest in town: scattered along the streets, with room between them. */
export const townRestingPlaces = scatterPlaces()

function scatterPlaces() {
  const random = seededRandom(1)
  const places: Point[] = []
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    const place = { x: Math.round(random() * town.width), y: Math.round(random() * town.height) }
    const hasRoom = places.every(other => distance(place, other) >= MIN_SPACING)
    if (hasRoom && isSuitable(place)) places.push(place)
  }
  return places
}
