import { box, button, image, label, panel, paragraph } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  1200,
  640,
  image('bg', '', 600, 320),
  image('roleImg1', '', 400, 340),
  image('roleImg2', '', 800, 340),
  box('roleBtn1', 'board/ui_alphaBoard', 260, 150, 280, 440),
  box('roleBtn2', 'board/ui_alphaBoard', 660, 150, 280, 440),
  label('', '逍遥', 250, 480, styles.title, 'centre'),
  label('', '玄女', 950, 480, styles.title, 'centre'),
  box('', 'board/ui_board3', 460, 118, 280, 46),
  paragraph('nameLabel', '', 476, 126, 210, 30, styles.text, 'left', { anchor: [0, 0.5] }),
  button('randomBtn', 'btn/ui_addBtn', 714, 141),
  image('enterBtn', '', 600, 60),
  button('backBtn', 'icon/ui_backIcon', 166, 590),
)
