import { box, button, label, list, panel } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

// The client finds these widgets by name, so their misleading names must stay: "borad" is the background, "delLabel" the
// title, "titleLabel" the text of the button.
export default panel(
  464,
  520,
  box('borad', 'board/ui_panelBoard', 0, 0, 464, 520),
  label('delLabel', 232, 488, styles.title, 'centre'),
  line(232, 456, 416),
  list('listView', 32, 104, 400, 340),
  label('tipsLabel', 232, 62, styles.note, 'centre'),
  box('getBtn', 'btn/ui_btn1_2', 142, 34, 180, 55),
  label('titleLabel', 232, 62, styles.heading, 'centre'),
  button('closeBtn', 'btn/ui_closeBtn2', 444, 500),
)
