import { cell, group, type Items, image, imageSlot, label, panel, picture } from './notation'
import { innerBoard, line, MARGIN, questionFrame, textButton, windowFrame } from './parts'
import { styles } from './styles'

/** The left half of the page, with the ring or token. Widgets in it are placed relative to its lower left corner. */
const PLEDGE_AREA = { x: 24, y: 24, width: 536, height: 530, middle: 268 }
/** The board with the properties. */
const PROPERTIES_AREA = { x: 560, width: 328 }
const BOND_BUTTON = { x: PLEDGE_AREA.x + PLEDGE_AREA.middle - 110, y: 86, width: 180 }

interface BondPage {
  /** The names of widgets that differ between marriage and brotherhood. */
  names: {
    /** The group that is shown while the bond exists. */
    boundView: string
    /** The group that is shown without a bond. */
    unboundView: string
    pledgeIcon: string
    pledgeName: string
    applyBtn: string
    applyCaption: string
  }
  /** The caption of the button that breaks the bond. */
  breakCaption: string
  /** The partners, above the ring or token. */
  partners?: Items
  /** Partners who are shown only while the bond exists. */
  boundPartners?: Items
}

/** The page of marriage or sworn brotherhood: the ring or token on the left, its properties on the right. */
export function bondPage({ names, breakCaption, partners = [], boundPartners = [] }: BondPage) {
  const { x, y, width, height } = PLEDGE_AREA
  return panel(
    960,
    640,
    imageSlot('bg', 456, 289),
    group(names.boundView, x, y, width, height, pledge(names), boundPartners),
    group(names.unboundView, x, y, width, height, invitation),
    partners,
    textButton(names.applyBtn, BOND_BUTTON.x, BOND_BUTTON.y, {
      captionName: names.applyCaption,
      width: BOND_BUTTON.width,
      kind: 'main',
    }),
    textButton('breakBtn', BOND_BUTTON.x, BOND_BUTTON.y, {
      caption: breakCaption,
      width: BOND_BUTTON.width,
      kind: 'danger',
    }),
    pledgeProperties,
  )
}

const pledge = (names: BondPage['names']): Items => [
  picture('cell/ui_cell1', PLEDGE_AREA.middle, 318, { scale: 2.2 }),
  imageSlot(names.pledgeIcon, PLEDGE_AREA.middle, 318, { scale: 1.6 }),
  label(names.pledgeName, PLEDGE_AREA.middle, 206, styles.title, 'centre'),
  label('levelLabel', PLEDGE_AREA.middle, 168, styles.heading, 'centre'),
  label('tipsLabel1', PLEDGE_AREA.middle, 130, styles.gain, 'centre'),
  textButton('levelUpBtn', PLEDGE_AREA.middle + 110, 62, {
    captionName: 'levelUpBtnLabel',
    width: BOND_BUTTON.width,
    kind: 'main',
  }),
]

/** Tells a player without a bond what a bond is good for. */
const invitation: Items = [
  innerBoard(48, 230, PLEDGE_AREA.width - 96, 150),
  label('tipsLabel2', PLEDGE_AREA.middle, 336, styles.title, 'centre'),
  label('tipsLabel3', PLEDGE_AREA.middle, 280, styles.text, 'centre'),
]

/** The properties that the ring or token gives, and the material for its next level. */
const pledgeProperties: Items = [
  innerBoard(PROPERTIES_AREA.x, 36, PROPERTIES_AREA.width, 506),
  picture('flag/ui_strengthFlag', PROPERTIES_AREA.x + 80, 508),
  label('combatLabel', PROPERTIES_AREA.x + 120, 508, styles.title),
  line(PROPERTIES_AREA.x + PROPERTIES_AREA.width / 2, 478, 290),
  [1, 2, 3, 4, 5, 6, 7].map(row => {
    const y = 484 - row * 40
    return [
      label(`proName${row}`, PROPERTIES_AREA.x + 22, y, styles.note),
      label(`proValue${row}`, PROPERTIES_AREA.x + 206, y, styles.text, 'right'),
      label(`plusValue${row}`, PROPERTIES_AREA.x + PROPERTIES_AREA.width - 22, y, styles.gain, 'right'),
    ]
  }),
  cell('cell', PROPERTIES_AREA.x + 76, 112),
  textButton('strengthBtn', PROPERTIES_AREA.x + 222, 112, {
    captionName: 'strengthBtnLabel',
    width: 170,
    kind: 'main',
  }),
]

/** A ring or token that the player can choose, with its combat power and price. */
export function pledgeChoice(prefix: string, place: number, x: number, y: number): Items {
  return [
    picture('cell/ui_cell1', x, y, { scale: 1.3 }),
    imageSlot(`${prefix}Icon${place}`, x, y),
    label(`desFightLabel${place}`, x + 36, y - 74, styles.text, 'right'),
    label(`fightLabel${place}`, x + 44, y - 74, styles.text),
    picture('icon/ui_moneyIcon1', x - 26, y - 104),
    label(`${prefix}PriceLabel${place}`, x, y - 104, styles.heading),
  ]
}

const BACKDROP_HEIGHT = 440

/** The window for proposing or accepting a bond. A player who is asked cannot close it: he has to answer. */
export function bondWindow(
  width: number,
  height: number,
  title: string,
  { canClose }: { canClose: boolean },
): Items {
  const frame = canClose ? windowFrame(width, height, title) : questionFrame(width, height, title)
  return [frame, imageSlot('bg', width / 2, MARGIN + BACKDROP_HEIGHT / 2)]
}

/** The portrait of a partner, with the name below it. */
export function partnerPortrait(place: number, x: number, y: number): Items {
  return [
    picture('cell/ui_cell2', x, y),
    image(`headIcon${place}`, 'sceneIcon/PlayerHeadIcon2_1', x, y),
    label(`nameLabel${place}`, x, y - 62, styles.text, 'centre', { room: 170 }),
  ]
}
