import { background, box, image, imageSlot, panel } from './kit/notation'

const [WIDTH, HEIGHT] = [128, 148]
const PORTRAIT = { y: 90, size: 116 }

export default panel(
  WIDTH,
  HEIGHT,
  background(
    'board/ui_innerBoard',
    (WIDTH - PORTRAIT.size) / 2,
    PORTRAIT.y - PORTRAIT.size / 2,
    PORTRAIT.size,
    PORTRAIT.size,
  ),
  imageSlot('headIcon', WIDTH / 2, PORTRAIT.y),
  box('selectImg', 'board/ui_board15', WIDTH / 2 - 61, PORTRAIT.y - 61, 122, 122),
  [1, 2, 3].map(i => image(`star${i}`, 'icon/ui_startIcon0', WIDTH / 2 + (i - 2) * 34, 17, { scale: 0.85 })),
)
