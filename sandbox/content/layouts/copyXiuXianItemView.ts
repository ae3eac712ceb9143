import { box, image, panel } from './kit/notation'

const [WIDTH, HEIGHT] = [128, 148]
const HEAD = { y: 90, size: 116 }

export default panel(
  WIDTH,
  HEIGHT,
  box('', 'board/ui_innerBoard', (WIDTH - HEAD.size) / 2, HEAD.y - HEAD.size / 2, HEAD.size, HEAD.size),
  image('headIcon', '', WIDTH / 2, HEAD.y),
  box('selectImg', 'board/ui_board15', WIDTH / 2 - 61, HEAD.y - 61, 122, 122),
  [1, 2, 3].map(i => image(`star${i}`, 'icon/ui_startIcon0', WIDTH / 2 + (i - 2) * 34, 17, { scale: 0.85 })),
)
