import { box, button, type Items, image, label, panel, paragraph } from './kit/notation'
import { lowerShade } from './kit/parts'
import { styles } from './kit/styles'

/** The career's name above its hero; a touch anywhere on him chooses him. */
const career = (name: string, text: string, x: number): Items => [
  box('', 'bar/ui_bar17', x - 80, 582, 160, 40),
  label('', text, x, 602, styles.title, 'centre'),
  box(name, 'board/ui_alphaBoard', x - 150, 170, 300, 450),
]

export default panel(
  1200,
  640,
  image('bg', '', 600, 320),
  image('roleImg1', '', 390, 310),
  image('roleImg2', '', 810, 310),
  lowerShade(160),
  career('roleBtn1', '逍遥', 390),
  career('roleBtn2', '玄女', 810),
  button('backBtn', 'icon/ui_backIcon', 522, 602, { scale: 0.7 }),
  label('', '创建角色', 616, 602, styles.title, 'centre'),
  box('', 'board/ui_board3', 460, 124, 280, 46),
  paragraph('nameLabel', '', 476, 132, 200, 30, styles.text, 'left', { anchor: [0, 0.5] }),
  button('randomBtn', 'btn/ui_diceBtn', 712, 147),
  image('enterBtn', '', 600, 62),
)
