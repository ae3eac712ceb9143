import { group, type Items, image, label, panel } from './notation'
import { innerBoard, line, questionFrame, textButton, windowFrame } from './parts'
import { styles } from './styles'
import { cell } from './workshop'

const [RIGHT, WIDTH] = [560, 328]
const LEFT = { width: 536, height: 530, middle: 268 }
const ROWS = [1, 2, 3, 4, 5, 6, 7]

interface BondPage {
  ever: string
  never: string
  icon: string
  name: string
  applyBtn: string
  applyLabel: string
  breakText: string
  /** Who is bound, above the pledge. */
  people: Items
  /** The same inside the view of the pledge. */
  members?: Items
}

/** The page of marriage or oath: the pledge at the left, what it gives at the right. */
export function bondPage({ ever, never, icon, name, applyBtn, applyLabel, breakText, ...page }: BondPage) {
  const { middle } = LEFT
  return panel(
    960,
    640,
    image('bg', '', 456, 289),
    group(
      ever,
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
      never,
      24,
      24,
      LEFT.width,
      LEFT.height,
      innerBoard(48, 230, LEFT.width - 96, 150),
      label('tipsLabel2', '', middle, 336, styles.title, 'centre'),
      label('tipsLabel3', '', middle, 280, styles.text, 'centre'),
    ),
    page.people,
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

/** A pledge to choose from, its middle at x. */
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

/** The window of a question about a bond, with its picture behind everything; only the asking one can be closed. */
export function bondWindow(width: number, height: number, title: string, isQuestion: boolean): Items {
  const frame = isQuestion ? questionFrame(width, height, title) : windowFrame(width, height, title)
  return [frame, image('bg', '', width / 2, (height - 64) / 2 + 6)]
}

/** Somebody's head with his name below it. */
export function member(place: number, x: number, y: number): Items {
  return [
    image('', 'cell/ui_cell2', x, y),
    image(`headIcon${place}`, 'sceneIcon/PlayerHeadIcon2_1', x, y),
    label(`nameLabel${place}`, '', x, y - 62, styles.text, 'centre', { room: 170 }),
  ]
}
