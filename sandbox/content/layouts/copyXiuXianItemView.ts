import { image, panel } from './kit/notation'

const [WIDTH, HEIGHT] = [128, 148]

export default panel(
  WIDTH,
  HEIGHT,
  image('selectImg', 'effect/effect_12', WIDTH / 2, 90, { scale: 1.3 }),
  image('headIcon', '', WIDTH / 2, 90),
  [1, 2, 3].map(i => image(`star${i}`, 'icon/ui_startIcon0', WIDTH / 2 + (i - 2) * 34, 17, { scale: 0.85 })),
)
