import { closedMaps, maps } from '../ids'
import { background, box, button, imageSlot, panel, text, within } from './kit/notation'
import { styles } from './kit/styles'

/** The places, with the middle of their name plate. Each button covers the plate and the island above it. */
const places = [
  [maps.city, 468, 269],
  [maps.valley, 700, 351],
  [closedMaps.lake, 742, 197],
  [closedMaps.desert, 679, 41],
  [closedMaps.snow, 493, 70],
  [closedMaps.sea, 240, 34],
  [closedMaps.volcano, 200, 207],
  [closedMaps.palace, 216, 383],
  [closedMaps.heaven, 413, 439],
] as const

const [ISLAND_WIDTH, ISLAND_HEIGHT] = [164, 130]
const [PLATE_WIDTH, PLATE_HEIGHT] = [124, 32]
/** The name plate of a closed map is higher, because it has a second line. */
const CLOSED_PLATE_HEIGHT = 56
const closedMapIds: readonly number[] = Object.values(closedMaps).map(({ id }) => id)

export default panel(
  960,
  640,
  imageSlot('mapBg', 480, 320),
  places.map(([map, x, y], i) => {
    const bottom = y - PLATE_HEIGHT / 2
    const place = box(
      `mapBtn${i + 1}`,
      'board/ui_alphaBoard',
      x - ISLAND_WIDTH / 2,
      bottom,
      ISLAND_WIDTH,
      ISLAND_HEIGHT,
    )
    const isClosed = closedMapIds.includes(map.id)
    const height = isClosed ? CLOSED_PLATE_HEIGHT : PLATE_HEIGHT
    const plate = background('bar/ui_bar17', (ISLAND_WIDTH - PLATE_WIDTH) / 2, 0, PLATE_WIDTH, height)
    const lines = [text(map.name, PLATE_WIDTH / 2, height - PLATE_HEIGHT / 2, styles.text, 'centre')]
    if (isClosed) lines.push(text('未开放', PLATE_WIDTH / 2, 15, styles.note, 'centre'))
    return within(place, within(plate, ...lines))
  }),
  box('personMark', 'board/ui_alphaBoard', 0, 0, 49, 49),
  button('closeBtn', 'btn/ui_closeBtn2', 918, 598),
)
