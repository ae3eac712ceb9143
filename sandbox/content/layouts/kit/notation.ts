import type { Color } from '../../../../src/engine/geometry'
import { filled, type RecordClass } from '../../../../src/net/wire'
import {
  OptionCCUIImageDataII,
  OptionCheckBoxDataII,
  type OptionDataII,
  OptionImageDataII,
  OptionLabelAtlasDataII,
  OptionLabelDataII,
  OptionListViewDataII,
  OptionLoadingBarDataII,
  OptionPanelDataII,
  OptionScrollViewDataII,
  OptionTileContainerDataII,
} from '../../../../src/ui/layout/options'
import { UIDataII } from '../../../../src/ui/layout/UIDataII'
import { WidgetChildrenII } from '../../../../src/ui/layout/WidgetChildrenII'
import { ScrollDir } from '../../../../src/ui/widgets/ScrollDir'
import { capInsets } from './capInsets'
import type { TextStyle } from './styles'

/** Widgets. Functions for shared parts return several of them as a nested list. */
export type Items = readonly (WidgetChildrenII | Items)[]

/** The optional properties of a widget. */
export interface Look {
  visible?: boolean
  /** 0 to 255. */
  opacity?: number
  color?: Readonly<Color>
  scale?: number
  /** Scales only the width. */
  scaleX?: number
  /** Widgets with a higher number are drawn above their siblings. */
  zorder?: number
  /**
   * The anchor point, as fractions of the size. It matters only to code that moves the widget: its place in the layout
   * does not depend on it.
   */
  anchor?: Anchor
}

interface LabelLook extends Look {
  /** The text until the panel's code sets another one. */
  text?: string
  /** The width of the text. A longer text is shrunk to fit. */
  room?: number
}

type Anchor = readonly [x: number, y: number]
type Place = readonly [x: number, y: number, width?: number, height?: number]

export type Align = 'left' | 'centre' | 'right'
const ALIGN_CODES: Readonly<Record<Align, number>> = { left: 0, centre: 1, right: 2 }

/** The direction in which a progress bar fills. */
const FILLS_FROM_LEFT = 1

/** The size of the frame around an item. */
const CELL_SIZE = 82

const CENTER: Anchor = [0.5, 0.5]
const LOWER_LEFT: Anchor = [0, 0]
const WHITE: Readonly<Color> = { r: 255, g: 255, b: 255 }

/** A whole layout. */
export function panel(width: number, height: number, ...items: Items) {
  const widgetTree = makeWidget('Panel', OptionPanelDataII, {
    name: '',
    place: [0, 0, width, height],
    look: { anchor: LOWER_LEFT },
  })
  widgetTree.childrens = flatten(items)
  return filled(UIDataII, { designWidth: width, designHeight: height, widgetTree })
}

// ---- widgets with their lower left corner at (x, y)

/** Widgets that are moved and hidden together. Their places are relative to the group's lower left corner. */
export function group(name: string, x: number, y: number, width: number, height: number, ...items: Items) {
  const item = makeWidget('Panel', OptionPanelDataII, {
    name,
    place: [x, y, width, height],
    look: { anchor: LOWER_LEFT },
  })
  return within(item, ...items)
}

/** A nine-slice picture: it stretches to any size, but its corners keep their shape. */
export function box(
  name: string,
  frame: string,
  x: number,
  y: number,
  width: number,
  height: number,
  look?: Look,
) {
  const [capInsetsX, capInsetsY] = capInsets(frame)
  return makeWidget('CCUIImageView', OptionCCUIImageDataII, {
    name,
    place: [x, y, width, height],
    look,
    values: {
      path: png(frame),
      scale9Enable: true,
      scale9Width: width,
      scale9Height: height,
      capInsetsX,
      capInsetsY,
      capInsetsWidth: 1,
      capInsetsHeight: 1,
    },
  })
}

/** A nine-slice picture that the panel's code does not look up. */
export function background(frame: string, x: number, y: number, width: number, height: number, look?: Look) {
  return box('', frame, x, y, width, height, look)
}

/** A text with line breaks, which starts at the top of its area. */
export function paragraph(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  { fontSize, color }: TextStyle,
  align: Align = 'left',
  { text = '', ...look }: Look & { text?: string } = {},
) {
  return makeWidget('Label', OptionLabelDataII, {
    name,
    place: [x, y, width, height],
    look: { color, ...look },
    values: {
      text,
      fontSize,
      areaWidth: width,
      areaHeight: height,
      hAlignment: ALIGN_CODES[align],
    },
  })
}

type Direction = 'vertical' | 'horizontal'

/** A scrolling list. The panel creates all of its rows at once, so long lists need `tiles`. */
export function list(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  direction: Direction = 'vertical',
) {
  return makeWidget('ListView', OptionListViewDataII, {
    name,
    place: [x, y, width, height],
    look: { anchor: LOWER_LEFT },
    values: {
      direction: ScrollDir[direction],
    },
  })
}

/** A list or grid for many cells of the same size, which are created when they scroll into view. */
export function tiles(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  direction: Direction = 'vertical',
) {
  return makeWidget('TileContainer', OptionTileContainerDataII, {
    name,
    place: [x, y, width, height],
    look: { anchor: LOWER_LEFT },
    values: {
      direction: ScrollDir[direction],
    },
  })
}

/** A scroll area for any other content. The panel sets the size of the content. */
export function scroll(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  direction: Direction = 'vertical',
) {
  return makeWidget('ScrollView', OptionScrollViewDataII, {
    name,
    place: [x, y, width, height],
    look: { anchor: LOWER_LEFT },
    values: {
      direction: ScrollDir[direction],
      innerWidth: width,
      innerHeight: height,
    },
  })
}

// ---- widgets with their middle at (x, y)

/** A picture in its own size. */
export function image(name: string, frame: string, x: number, y: number, look?: Look) {
  return makeWidget('ImageView', OptionImageDataII, {
    name,
    place: [x, y],
    look,
    values: { path: png(frame) },
  })
}

/** A place for a picture that the panel's code chooses. */
export function imageSlot(name: string, x: number, y: number, look?: Look) {
  return image(name, '', x, y, look)
}

/** A picture that the panel's code does not look up. */
export function picture(frame: string, x: number, y: number, look?: Look) {
  return image('', frame, x, y, look)
}

/** A frame into which the panel puts an item. Unlike those of `cellRow`, it stays visible while it is empty. */
export function cell(name: string, x: number, y: number): Items {
  return [
    picture('cell/ui_cell1', x, y),
    group(name, x - CELL_SIZE / 2, y - CELL_SIZE / 2, CELL_SIZE, CELL_SIZE),
  ]
}

/**
 * Frames in a row, into which `showItems` puts items. With the name "cell" they are called "cell1", "cell2" and so on.
 * (x, y) is the middle of the whole row, `spacing` the distance from one frame to the next.
 */
export function cellRow(
  name: string,
  count: number,
  x: number,
  y: number,
  spacing: number,
  look?: Look,
): Items {
  return Array.from({ length: count }, (_, i) =>
    image(`${name}${i + 1}`, 'cell/ui_cell1', x + (i - (count - 1) / 2) * spacing, y, look),
  )
}

/** A button that is a single picture. */
export function button(name: string, frame: string, x: number, y: number, look?: Look) {
  return makeWidget('Button', OptionImageDataII, { name, place: [x, y], look, values: { path: png(frame) } })
}

/** A check box. Its two paths look swapped, because the client shows `unselectPath` while the box is ticked. */
export function checkBox(name: string, x: number, y: number, selectedState = false) {
  return makeWidget('CheckBox', OptionCheckBoxDataII, {
    name,
    place: [x, y],
    values: {
      selectedState,
      selectPath: png('btn/ui_checkBox1_1'),
      unselectPath: png('btn/ui_checkBox1_2'),
    },
  })
}

// ---- widgets with (x, y) on the side to which they are aligned, half-way up

/**
 * One line of text, which the panel's code sets. It takes as much width as it needs; with a `room`, a longer text is
 * shrunk to that width.
 */
export function label(
  name: string,
  x: number,
  y: number,
  { fontSize, color }: TextStyle,
  align: Align = 'left',
  { text = '', room, ...look }: LabelLook = {},
) {
  const area = {
    areaWidth: room,
    areaHeight: Math.round(fontSize * 1.5),
    hAlignment: ALIGN_CODES[align],
    vAlignment: ALIGN_CODES.centre,
  }
  return makeWidget('Label', OptionLabelDataII, {
    name,
    place: [x, y],
    look: { color, anchor: anchorOf(align), ...look },
    values: { text, fontSize, ...(room ? area : {}) },
  })
}

/** One line of text that never changes. */
export function text(
  words: string,
  x: number,
  y: number,
  style: TextStyle,
  align?: Align,
  look?: Omit<LabelLook, 'text'>,
) {
  return label('', x, y, style, align, { text: words, ...look })
}

/** A number in drawn digits. `labelAtlasType` selects the set of digits. */
export function digits(name: string, labelAtlasType: number, x: number, y: number, align: Align = 'left') {
  return makeWidget('LabelAtlas', OptionLabelAtlasDataII, {
    name,
    place: [x, y],
    look: { anchor: anchorOf(align) },
    values: { labelAtlasType },
  })
}

/** A progress bar that fills from the left, with its middle at (x, y). The panel changes `percent` later. */
export function bar(name: string, frame: string, x: number, y: number, width: number, percent = 100) {
  return makeWidget('LoadingBar', OptionLoadingBarDataII, {
    name,
    place: [x - width / 2, y, width, 0],
    values: {
      path: png(frame),
      direction: FILLS_FROM_LEFT,
      percent,
    },
  })
}

function anchorOf(align: Align): Anchor {
  return [ALIGN_CODES[align] / 2, 0.5]
}

// ---- conversion to the client's records

/** Adds widgets to a parent. Their places are relative to its lower left corner. */
export function within(parent: WidgetChildrenII, ...items: Items) {
  const { width, height, anchorPointX, anchorPointY } = parent.optionData
  // In the client's records places are relative to the parent's anchor point.
  for (const { optionData } of flatten(items)) {
    optionData.x -= anchorPointX * width
    optionData.y -= anchorPointY * height
  }
  parent.childrens.push(...flatten(items))
  return parent
}

interface Widget<O> {
  name: string
  place: Place
  look?: Look
  /** The fields that only this class of widgets has. */
  values?: Partial<O>
}

/** Makes a widget of one of the client's classes. `kind` is the record that describes this class. */
function makeWidget<O extends OptionDataII>(
  className: string,
  kind: RecordClass<O>,
  { name, place, look = {}, values = {} }: Widget<O>,
) {
  const [x, y, width = 0, height = 0] = place
  const { anchor = CENTER, scale = 1, color = WHITE, ...otherLook } = look
  const [anchorPointX, anchorPointY] = anchor
  const common: Partial<OptionDataII> = {
    name,
    width,
    height,
    x: x + width * anchorPointX,
    y: y + height * anchorPointY,
    anchorPointX,
    anchorPointY,
    scaleX: scale,
    scaleY: scale,
    visible: true,
    opacity: 255,
    colorR: color.r,
    colorG: color.g,
    colorB: color.b,
    ...otherLook,
  }
  const optionData = Object.assign(new kind(), common, values)
  return filled(WidgetChildrenII, { className, name, optionData })
}

function flatten(items: Items): WidgetChildrenII[] {
  return items.flatMap(item => (item instanceof WidgetChildrenII ? [item] : flatten(item)))
}

function png(frame: string) {
  return frame && `${frame}.png`
}
