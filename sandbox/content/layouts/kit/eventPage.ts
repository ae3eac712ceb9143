import {
  box,
  button,
  group,
  type Items,
  image,
  imageSlot,
  label,
  panel,
  picture,
  text,
  tiles,
} from './notation'
import { innerBoard } from './parts'
import { PAGE_LAYOUT } from './sidePage'
import { styles } from './styles'

const { width: WIDTH, height: HEIGHT } = PAGE_LAYOUT
const PICTURE = { width: 692, height: 236 }
/** The x of the first three places. The first is in the middle. */
const PODIUM_X = [WIDTH / 2, WIDTH / 2 - 218, WIDTH / 2 + 218]
const ROW = { width: 590, height: 28 }
const FOOTER_HEIGHT = 60
const LIST = { y: FOOTER_HEIGHT + 8, height: 156 }
const CAPTIONS_Y = LIST.y + LIST.height + 16

/** The podium for the first three places. Its picture begins `depth` points below the top of the page. */
export function podium(depth: number, winner: (place: number, x: number, y: number) => Items): Items {
  const y = HEIGHT - depth - PICTURE.height
  return [
    imageSlot('ImageView_953123', WIDTH / 2, y + PICTURE.height / 2),
    [1, 2, 3].map(place => [
      picture(`flag/ui_rankNo${place}`, PODIUM_X[place - 1]! - 88, y + 34, { scale: 0.8 }),
      winner(place, PODIUM_X[place - 1]!, y),
    ]),
  ]
}

/** A winner with his name and combat power. */
const winnerView = (place: number, x: number, y: number): Items => [
  group(
    `detail_${place}`,
    x - 100,
    y,
    200,
    PICTURE.height,
    group('characterLayer', 100, 78, 1, 1),
    label('nameLabel', 100, 46, styles.heading, 'centre', { room: 190 }),
    image('fight_name', 'flag/ui_strengthFlag', 66, 18, { scale: 0.8 }),
    label('fight_num', 98, 18, styles.text),
  ),
]

/** `x` is the middle of a column, `room` the width of its texts. */
type Columns = readonly (readonly [name: string, x: number, room: number, caption: string])[]

const commonColumns: Columns = [
  ['name_label', 150, 150, '名字'],
  ['personNum_label', 276, 90, '仙位'],
  ['fight_label', 392, 110, '战力'],
  ['totale_score_label', 520, 100, '积分'],
]
export const eventColumns = {
  common: commonColumns,
  kings: [
    ['name_label', 138, 140, '名字'],
    ['personNum_label', 248, 70, '仙位'],
    ['fight_label', 346, 100, '战力'],
    ['totale_score_label', 450, 90, '积分'],
    ['lainZhanLabel', 542, 70, '连胜'],
  ],
  gods: [
    ['name_label', 138, 140, '名字'],
    ['personNum_label', 248, 70, '仙位'],
    ['fight_label', 346, 100, '战力'],
    ['totale_score_label', 450, 90, '圣剑'],
    ['wushenType', 542, 50, '神层'],
  ],
} satisfies Record<string, Columns>

/** A row of the ranking: a medal or a number, followed by the columns. */
export function eventRow(columns: Columns) {
  const middle = ROW.height / 2
  return panel(
    ROW.width,
    ROW.height,
    imageSlot('rankIcon', 34, middle, { scale: 0.58 }),
    label('rank_label', 34, middle, styles.note, 'centre'),
    columns.map(([name, x, room]) => label(name, x, middle, styles.small, 'centre', { room })),
  )
}

interface EventPage {
  /** The captions of the columns. */
  captions: Items
  /** The name of the label that is shown while the ranking is empty. */
  emptyName: string
  winner?: (place: number, x: number, y: number) => Items
  /** The buttons for the rewards. */
  boxes: Items
  /** The player's own values, and the button that leads to the event. */
  foot: Items
}

/** The page of an event: the podium, the ranking, the rewards, and the button that leads to the event. */
export function eventPage({ captions, emptyName, winner = winnerView, boxes, foot }: EventPage) {
  return panel(
    WIDTH,
    HEIGHT,
    podium(32, winner),
    label('tips_label', WIDTH / 2, HEIGHT - 16, styles.note, 'centre'),
    innerBoard(0, LIST.y - 4, ROW.width + 8, LIST.height + 36),
    captions,
    tiles('scrollView__1', 4, LIST.y, ROW.width, LIST.height),
    label(emptyName, ROW.width / 2, LIST.y + LIST.height / 2, styles.text, 'centre'),
    boxes,
    foot,
  )
}

export const captionsOf = (columns: Columns, names: readonly string[] = []): Items =>
  columns.map(([, x, , caption], i) =>
    label(names[i] ?? '', x + 4, CAPTIONS_Y, styles.note, 'centre', { text: caption }),
  )

const REWARD_BOXES = { x: (ROW.width + 8 + WIDTH) / 2, y: LIST.y + LIST.height / 2 + 14, spacing: 66 }

/** The button for the rewards, beside the ranking. */
export const awardBox: Items = [
  button('boxIcon', 'icon/ui_boxIcon', REWARD_BOXES.x, REWARD_BOXES.y),
  text('排名奖励', REWARD_BOXES.x, REWARD_BOXES.y - 48, styles.note, 'centre'),
]

/** The buttons for the rewards of an event with three layers. */
export const layerBoxes: Items = ['天层', '地层', '人层'].map((caption, i) => [
  button(
    `boxIcon${i + 1}`,
    'icon/ui_boxIcon',
    REWARD_BOXES.x - 20,
    REWARD_BOXES.y + (1 - i) * REWARD_BOXES.spacing,
    {
      scale: 0.8,
    },
  ),
  text(caption, REWARD_BOXES.x + 8, REWARD_BOXES.y + (1 - i) * REWARD_BOXES.spacing, styles.note),
])

/** A value at the bottom of the page, such as the player's rank. */
export const ownValue = (x: number, caption: string, name: string): Items => [
  text(caption, x, FOOTER_HEIGHT / 2, styles.note),
  label(name, x + 22 * caption.length, FOOTER_HEIGHT / 2, styles.heading),
]
export const enterButton = (captionName: string): Items => [
  box('OKBtn', 'btn/ui_btn1_2', WIDTH - 190, FOOTER_HEIGHT / 2 - 27, 190, 55),
  label(captionName, WIDTH - 95, FOOTER_HEIGHT / 2, styles.heading, 'centre'),
]

/** The page of an event in which players fight for themselves, not in teams. */
export const rankingPage = (columns: Columns) =>
  eventPage({
    captions: captionsOf(columns),
    emptyName: 'delLabel',
    boxes: awardBox,
    foot: [
      ownValue(12, '我的排名：', 'person_rank'),
      ownValue(230, '我的积分：', 'jifenLabel'),
      enterButton('OKBtnLabel'),
    ],
  })
