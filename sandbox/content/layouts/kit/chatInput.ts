import { background, box, button, group, type Items, image, label, within } from './notation'
import { textButton } from './parts'
import { styles } from './styles'

const BUTTON_WIDTH = 130
const EMOJI_WIDTH = 70

/** The input line of a chat, 70 points high: emojis, the text, and a button that sends it or records the voice. */
export function chatInput(x: number, y: number, width: number): Items {
  const middle = y + 35
  const right = x + width - BUTTON_WIDTH / 2
  const field = {
    x: x + EMOJI_WIDTH,
    y: middle - 24,
    width: width - EMOJI_WIDTH - BUTTON_WIDTH - 10,
    height: 48,
  }
  return [
    button('faceBtn', 'btn/ui_faceBtn', x + 32, middle),
    background('board/ui_board3', field.x, field.y, field.width, field.height),
    group('labelLayer', field.x + 12, field.y, field.width - 24, field.height),
    textButton('sendBtn', right, middle, {
      caption: '发送',
      width: BUTTON_WIDTH,
      kind: 'main',
      captionName: 'btnLabel',
    }),
    within(
      box('vioceBtn', 'btn/ui_btn1_1', right - BUTTON_WIDTH / 2, middle - 27, BUTTON_WIDTH, 55),
      image('ImageView_1117041', 'icon/ui_talkFlag', BUTTON_WIDTH / 2, 27),
    ),
  ]
}

/** Shows that a voice message is being recorded. Its middle is at (x, y). */
export function recordingIndicator(x: number, y: number) {
  return group(
    'voiceView',
    x - 120,
    y - 100,
    240,
    200,
    background('board/ui_board6', 0, 0, 240, 200),
    image('voiceIcon', 'icon/ui_voiceIcon1', 120, 120),
    label('tipsLabel', 120, 36, styles.text, 'centre'),
  )
}
