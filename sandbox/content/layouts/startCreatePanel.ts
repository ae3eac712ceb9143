import { background, box, button, type Items, imageSlot, panel, paragraph, text } from './kit/notation'
import { lowerShade } from './kit/parts'
import { styles } from './kit/styles'

/** The name of a career at the feet of its character. A touch on the character selects the career. */
const careerChoice = (buttonName: string, caption: string, x: number): Items => [
  background('bar/ui_bar17', x - 80, 8, 160, 40),
  text(caption, x, 28, styles.title, 'centre'),
  box(buttonName, 'board/ui_alphaBoard', x - 150, 0, 300, 570),
]

export default panel(
  1200,
  640,
  imageSlot('bg', 600, 320),
  imageSlot('roleImg1', 380, 320),
  imageSlot('roleImg2', 820, 320),
  lowerShade(100),
  careerChoice('roleBtn1', '逍遥', 380),
  careerChoice('roleBtn2', '玄女', 820),
  button('backBtn', 'icon/ui_backIcon', 522, 602, { scale: 0.7 }),
  text('创建角色', 616, 602, styles.title, 'centre'),
  background('board/ui_board3', 460, 124, 280, 46),
  paragraph('nameLabel', 476, 132, 200, 30, styles.text, 'left', { anchor: [0, 0.5] }),
  button('randomBtn', 'btn/ui_diceBtn', 712, 147),
  imageSlot('enterBtn', 600, 62),
)
