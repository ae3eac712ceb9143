import { ColorType } from '../../data/ColorType'
import type { Color } from '../../engine/geometry'
import type { Node } from '../../engine/Node'

/** A text that may have a rim; drawn digits have none. */
type Text = Node & { setShadow?(color: Readonly<Color>, x: number, y: number, rim?: number): void }

/** The least light, from 0 to 1, with which a text is read on the dark boards. */
const LEAST_LIGHT = 0.22
const RIM = 1

const rimmed = new WeakSet<Text>()

/** Gives a text its colour. The game's dark colours get a light rim: it lets them be read on a dark ground. */
export function paintText(text: Text, color: Readonly<Color>) {
  text.color = color
  if (getLight(color) < LEAST_LIGHT) {
    text.setShadow?.(ColorType.system, 0, 0, RIM)
    rimmed.add(text)
  } else if (rimmed.delete(text)) text.setShadow?.(ColorType.black, 1, -1)
}

/** As the eye weighs it. */
function getLight({ r, g, b }: Readonly<Color>) {
  return 0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2
}
