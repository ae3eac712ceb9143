import { box, image, imageSlot, label, panel, paragraph, text } from './kit/notation'
import { lowerShade } from './kit/parts'
import { styles } from './kit/styles'

const [ROW_X, ROW_WIDTH, ROW_HEIGHT] = [400, 400, 46]
const TEXT_X = ROW_X + 84

/** The background of a row. */
const rowBackground = (name: string, y: number) =>
  box(name, 'board/ui_board3', ROW_X, y - ROW_HEIGHT / 2, ROW_WIDTH, ROW_HEIGHT)

// The client puts the text field for the account at "nameLabel", and moves the version to the left edge of the window.
export default panel(
  1200,
  640,
  imageSlot('bg', 600, 320),
  lowerShade(110),
  imageSlot('logoIcon', 600, 500),
  rowBackground('', 262),
  text('账号', ROW_X + 22, 262, styles.note),
  label('nameLabel', TEXT_X, 262, styles.text),
  rowBackground('changeServerBtn', 204),
  label('stateLabel', ROW_X + 22, 204, styles.note, 'left', { text: '区服' }),
  label('serverLabel', TEXT_X, 204, styles.text),
  image('changeStateBtn', 'btn/ui_rightBtn', ROW_X + ROW_WIDTH - 32, 204, { scale: 0.6 }),
  imageSlot('enterBtn', 600, 124),
  paragraph('tipsLabel', 287, 4, 626, 60, styles.text, 'centre'),
  label('versionLabel', 0, 616, styles.note),
)
