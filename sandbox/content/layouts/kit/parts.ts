import { box, button, type Items, image, label, within } from './notation'
import { styles } from './styles'

/** Between a window's edge and what stands in it, and between things that belong apart. */
export const MARGIN = 24
/** Between things that belong together. */
export const GAP = 12
/** What the title takes of a window's top. */
export const TITLE_HEIGHT = 64
/** What the large window with tabs leaves to the panel of a tab, whose layout is 960 by 640 like the window. */
export const TAB_AREA = { x: 24, y: 24, width: 864, height: 530 }

/** The frame of a window that floats above others, with its title ("titleLabel") and a button that closes it. */
export function windowFrame(width: number, height: number, title: string, closeName = 'closeBtn'): Items {
  return [questionFrame(width, height, title), button(closeName, 'btn/ui_closeBtn2', width - 20, height - 20)]
}

/** Of a window that only an answer closes. */
export function questionFrame(width: number, height: number, title: string): Items {
  const top = height - TITLE_HEIGHT / 2
  return [
    box('', 'board/ui_panelBoard', 0, 0, width, height),
    label('titleLabel', title, width / 2, top, styles.title, 'centre'),
    line(width / 2, height - TITLE_HEIGHT, width - 2 * MARGIN),
  ]
}

/** Behind a window for which the world is not drawn: it fills the widest screen. */
export function nightGround(width: number, height: number) {
  return box('', 'board/ui_nightBoard', (width - 1390) / 2, (height - 640) / 2, 1390, 640)
}

/** A quiet area for a list, a figure or a text. */
export function innerBoard(x: number, y: number, width: number, height: number, name = '') {
  return box(name, 'board/ui_innerBoard', x, y, width, height)
}

/** A fine line with its middle at (x, y). */
export function line(x: number, y: number, width: number) {
  return image('', 'bar/ui_bar5', x, y, { scaleX: width / LINE_WIDTH })
}
const LINE_WIDTH = 420

export type ButtonKind = 'plain' | 'main' | 'danger'
const BUTTON_FRAMES: Readonly<Record<ButtonKind, string>> = {
  plain: 'btn/ui_btn1_1',
  main: 'btn/ui_btn1_2',
  danger: 'btn/ui_btn1_3',
}
export const BUTTON_HEIGHT = 55

/** A button with its caption in it, its middle at (x, y). One button of a window is the main one. */
export function textButton(
  name: string,
  caption: string,
  x: number,
  y: number,
  width = 150,
  kind: ButtonKind = 'plain',
  captionName = 'label',
) {
  const ground = box(name, BUTTON_FRAMES[kind], x - width / 2, y - BUTTON_HEIGHT / 2, width, BUTTON_HEIGHT)
  return within(ground, label(captionName, caption, width / 2, BUTTON_HEIGHT / 2, styles.heading, 'centre'))
}

/** Dark, behind a line of words that stands on a picture, its middle at (x, y). It fades over 60 points at each end. */
export function strip(x: number, y: number, width: number, height = 36) {
  return box('', 'bar/ui_bar17', x - width / 2, y - height / 2, width, height)
}

/** For words at the lower edge of a screen that is 1200 wide, over whatever picture lies there. */
export function lowerShade(height: number) {
  return box('', 'board/ui_shadeBoard', -100, 0, 1400, height)
}
