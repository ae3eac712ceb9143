import { background, box, button, type Items, label, picture, within } from './notation'
import { styles } from './styles'

/** The space between the edge of a window and its content, and between separate parts of it. */
export const MARGIN = 24
/** The space between widgets that belong together. */
export const GAP = 12
/** The height of the title at the top of a window. */
export const TITLE_HEIGHT = 64
/** The area for the content of a tab in the large window. The layout of a tab is 960 by 640, as large as the window. */
export const TAB_AREA = { x: 24, y: 24, width: 864, height: 530 }

/** The frame of a window, with a title ("titleLabel") and a close button. */
export function windowFrame(width: number, height: number, title = '', closeName = 'closeBtn'): Items {
  return [questionFrame(width, height, title), button(closeName, 'btn/ui_closeBtn2', width - 20, height - 20)]
}

/** The frame of a window without a close button: the player has to answer. */
export function questionFrame(width: number, height: number, title: string): Items {
  const top = height - TITLE_HEIGHT / 2
  return [
    background('board/ui_panelBoard', 0, 0, width, height),
    label('titleLabel', width / 2, top, styles.title, 'centre', { text: title }),
    line(width / 2, height - TITLE_HEIGHT, width - 2 * MARGIN),
  ]
}

/** The background of a window that hides the map. It fills the widest screen. */
export function nightGround(width: number, height: number) {
  return background('board/ui_nightBoard', (width - 1390) / 2, (height - 640) / 2, 1390, 640)
}

/** The frame of the large window, whose tabs are at its right. The content of a tab lies below the line. */
export function largeWindowFrame(): Items {
  return [
    nightGround(960, 640),
    background('board/ui_plainBoard', 0, 4, 912, 632),
    line(456, 566, 840),
    button('closeBtn', 'btn/ui_closeBtn2', 876, 600),
  ]
}

/** A plain dark area for a list, a figure or a text. */
export function innerBoard(x: number, y: number, width: number, height: number, name = '') {
  return box(name, 'board/ui_innerBoard', x, y, width, height)
}

/** A fine line with its middle at (x, y). */
export function line(x: number, y: number, width: number) {
  return picture('bar/ui_bar5', x, y, { scaleX: width / LINE_PICTURE_WIDTH })
}
const LINE_PICTURE_WIDTH = 420

export type ButtonKind = 'plain' | 'main' | 'danger'
const BUTTON_FRAMES: Readonly<Record<ButtonKind, string>> = {
  plain: 'btn/ui_btn1_1',
  main: 'btn/ui_btn1_2',
  danger: 'btn/ui_btn1_3',
}
export const BUTTON_HEIGHT = 55

interface TextButtonOptions {
  /** Buttons without a caption have a label, whose text the panel's code sets. */
  caption?: string
  captionName?: string
  width?: number
  kind?: ButtonKind
}

/** A button with a caption, its middle at (x, y). Each window has one button of the kind `main`. */
export function textButton(
  name: string,
  x: number,
  y: number,
  { caption = '', captionName = 'label', width = 150, kind = 'plain' }: TextButtonOptions = {},
) {
  const ground = box(name, BUTTON_FRAMES[kind], x - width / 2, y - BUTTON_HEIGHT / 2, width, BUTTON_HEIGHT)
  return within(
    ground,
    label(captionName, width / 2, BUTTON_HEIGHT / 2, styles.heading, 'centre', { text: caption }),
  )
}

/** A dark strip behind a line of text on a picture, its middle at (x, y). It fades out over 60 points at each end. */
export function strip(x: number, y: number, width: number, height = 36) {
  return background('bar/ui_bar17', x - width / 2, y - height / 2, width, height)
}

/** Darkens the lower edge of a screen that is 1200 wide, so that text is readable on any picture. */
export function lowerShade(height: number) {
  return background('board/ui_shadeBoard', -100, 0, 1400, height)
}
