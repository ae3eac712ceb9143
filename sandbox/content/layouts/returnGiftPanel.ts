import { background, button, image, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [820, 590]
const MIDDLE = WIDTH / 2
const GIFT_WIDTH = 378

// Two gifts with the same items. The right one has twice as many.
const gifts = [
  { number: 1, cell: 'cell', button: 'leftBtn', x: 24 },
  { number: 2, cell: 'tCell', button: 'rightBtn', x: WIDTH - 24 - GIFT_WIDTH },
]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('imgTitle', MIDDLE, 542),
  gifts.map(({ number, cell, button: name, x }) => {
    const middle = x + GIFT_WIDTH / 2
    return [
      innerBoard(x, 104, GIFT_WIDTH, 398),
      imageSlot(`imgAward${number}`, middle, 470),
      label(`labExp${number}`, middle - 20, 420, styles.text, 'right', { text: '经验' }),
      label(`expNum${number}`, middle - 6, 420, styles.heading),
      [1, 2, 3, 4, 5, 6, 7, 8].map(i =>
        image(`${cell}${i}`, 'cell/ui_cell1', x + 54 + ((i - 1) % 4) * 90, i > 4 ? 252 : 346),
      ),
      text('剩余时间', middle - 8, 176, styles.note, 'right'),
      label(`time${number}`, middle + 4, 176, styles.text),
      image(`imgGet${number}`, 'flag/ui_acceptedFlag', middle, 134, { scale: 0.8 }),
      textButton(name, middle, 60, { width: 190, kind: 'main', captionName: `btnName${number}` }),
    ]
  }),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 20, HEIGHT - 20),
)
