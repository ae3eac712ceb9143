import { background, bar, type Items, imageSlot } from './notation'

const WIDTH = 476

/** The progress to the next VIP level: a bar with a spark at each end. */
export function vipBar(x: number, y: number): Items {
  return [
    background('bar/ui_barBg', x - 6, y - 10, WIDTH + 12, 20),
    bar('rechargeBar', 'bar/ui_goldBar', x + WIDTH / 2, y, WIDTH, 0),
    imageSlot('barLeft', x, y),
    imageSlot('barRight', x, y),
  ]
}
