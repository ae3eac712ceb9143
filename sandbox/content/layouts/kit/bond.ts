import { group, type Items, image, label, panel } from './notation'
import { innerBoard, line, questionFrame, textButton, windowFrame } from './parts'
import { styles } from './styles'
import { cell } from './workshop'

const [RIGHT, WIDTH] = [560, 328]
const LEFT = { width: 536, height: 530, middle: 268 }
const ROWS = [1, 2, 3, 4, 5, 6, 7]

interface BondPage {
  /** The names of the groups that are shown with and without a bond. */
  boundView: string
  unboundView: string
  icon: string
  name: string
  applyBtn: string
  applyLabel: string
  breakText: string
  /** The partners, above the ring or token. */
  partners: Items
  /** Partners who are shown only while the bond exists, inside `boundView`. */
  members?: Items
}

/** The page of marriage or sworn brotherhood: the ring or token on the left, its properties on the right. */
export function bondPage({
  boundView,
  unboundView,
  icon,
  name,
  applyBtn,
  applyLabel,
  breakText,
  ...page
}: BondPage) {
  const { middle } = LEFT
  return panel(
    960,
    640,
    image('bg', '', 456, 289),
    group(
      boundView,
      24,
      24,
      LEFT.width,
      LEFT.height,
      image('', 'cell/ui_cell1', middle, 318, { scale: 2.2 }),
      image(icon, '', middle, 318, { scale: 1.6 }),
      label(name, '', middle, 206, styles.title, 'centre'),
      label('levelLabel', '', middle, 168, styles.heading, 'centre'),
      label('tipsLabel1', '', middle, 130, styles.gain, 'centre'),
      textButton('levelUpBtn', '', middle + 110, 62, 180, 'main', 'levelUpBtnLabel'),
      page.members ?? [],
    ),
    group(
      unboundView,
      24,
      24,
      LEFT.width,
      LEFT.height,
      innerBoard(48, 230, LEFT.width - 96, 150),
      label('tipsLabel2', '', middle, 336, styles.title, 'centre'),
      label('tipsLabel3', '', middle, 280, styles.text, 'centre'),
    ),
    page.partners,
    textButton(applyBtn, '', 24 + middle - 110, 86, 180, 'main', applyLabel),
    textButton('breakBtn', breakText, 24 + middle - 110, 86, 180, 'danger'),
    innerBoard(RIGHT, 36, WIDTH, 506),
    image('', 'flag/ui_strengthFlag', RIGHT + 80, 508),
    label('combatLabel', '', RIGHT + 120, 508, styles.title),
    line(RIGHT + WIDTH / 2, 478, 290),
    ROWS.map(row => {
      const y = 484 - row * 40
      return [
        label(`proName${row}`, '', RIGHT + 22, y, styles.note),
        label(`proValue${row}`, '', RIGHT + 206, y, styles.text, 'right'),
        label(`plusValue${row}`, '', RIGHT + WIDTH - 22, y, styles.gain, 'right'),
      ]
    }),
    cell('cell', RIGHT + 76, 112),
    textButton('strengthBtn', '', RIGHT + 222, 112, 170, 'main', 'strengthBtnLabel'),
  )
}

/** A ring or token that the player can choose, with its combat power and price. */
export function pledgeChoice(prefix: string, place: number, x: number, y: number): Items {
  return [
    image('', 'cell/ui_cell1', x, y, { scale: 1.3 }),
    image(`${prefix}Icon${place}`, '', x, y),
    label(`desFightLabel${place}`, '', x - 8, y - 74, styles.text, 'right'),
    label(`fightLabel${place}`, '', x, y - 74, styles.text),
    image('', 'icon/ui_moneyIcon1', x - 26, y - 104),
    label(`${prefix}PriceLabel${place}`, '', x, y - 104, styles.heading),
  ]
}

/** The window for proposing or accepting a bond. A player who is asked cannot close it: he has to answer. */
export function bondWindow(
  width: number,
  height: number,
  title: string,
  { canClose }: { canClose: boolean },
): Items {
  const frame = canClose ? windowFrame(width, height, title) : questionFrame(width, height, title)
  return [frame, image('bg', '', width / 2, (height - 64) / 2 + 6)]
}

/** The portrait of a partner, with the name below it. */
export function member(place: number, x: number, y: number): Items {
  return [
    image('', 'cell/ui_cell2', x, y),
    image(`headIcon${place}`, 'sceneIcon/PlayerHeadIcon2_1', x, y),
    label(`nameLabel${place}`, '', x, y - 62, styles.text, 'centre', { room: 170 }),
  ]
}
