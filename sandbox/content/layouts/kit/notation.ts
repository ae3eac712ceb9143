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
  OptionTextFieldDataII,
  OptionTileContainerDataII,
} from '../../../../src/ui/layout/options'
import { UIDataII } from '../../../../src/ui/layout/UIDataII'
import { WidgetChildrenII } from '../../../../src/ui/layout/WidgetChildrenII'
import { ScrollDir } from '../../../../src/ui/widgets/ScrollDir'
import { capInsets } from './capInsets'
import type { TextStyle } from './styles'

/** Shared parts come as lists of their own. */
export type Items = readonly (WidgetChildrenII | Items)[]

/** What a widget may have besides its place. */
export interface Look {
  visible?: boolean
  /** 0 to 255. */
  opacity?: number
  color?: Readonly<Color>
  scale?: number
  /** Of the width alone. */
  scaleX?: number
  /** In degrees, clockwise. */
  rotation?: number
  /** Siblings with a higher one are drawn above those with a lower one. */
  zorder?: number
  tag?: number
  /** Where the code that moves the widget holds it, as fractions of its size. Here it changes nothing. */
  anchor?: Anchor
}

interface LabelLook extends Look {
  /** How wide the text may get. */
  room?: number
}

type Anchor = readonly [x: number, y: number]
type Place = readonly [x: number, y: number, width?: number, height?: number]

export type Align = 'left' | 'centre' | 'right'
const ALIGN_CODES: Readonly<Record<Align, number>> = { left: 0, centre: 1, right: 2 }

const CENTRE: Anchor = [0.5, 0.5]
const LOWER_LEFT: Anchor = [0, 0]
const WHITE: Readonly<Color> = { r: 255, g: 255, b: 255 }

/** A whole layout. */
export function panel(width: number, height: number, ...items: Items) {
  const widgetTree = make('Panel', OptionPanelDataII, '', [0, 0, width, height], { anchor: LOWER_LEFT }, {})
  widgetTree.childrens = flatten(items)
  return filled(UIDataII, { designWidth: width, designHeight: height, widgetTree })
}

// ---- with their lower left corner at (x, y)

/** Things that are placed and hidden together, measured from the group's own lower left corner. */
export function group(name: string, x: number, y: number, width: number, height: number, ...items: Items) {
  const item = make('Panel', OptionPanelDataII, name, [x, y, width, height], { anchor: LOWER_LEFT }, {})
  return within(item, ...items)
}

/** A picture in any size, whose corners keep their shape. */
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
  return make('CCUIImageView', OptionCCUIImageDataII, name, [x, y, width, height], look, {
    path: png(frame),
    scale9Enable: true,
    scale9Width: width,
    scale9Height: height,
    capInsetsX,
    capInsetsY,
    capInsetsWidth: 1,
    capInsetsHeight: 1,
  })
}

/** Lines of text that begin at the top of their area and break at its side. */
export function paragraph(
  name: string,
  text: string,
  x: number,
  y: number,
  width: number,
  height: number,
  { fontSize, color }: TextStyle,
  align: Align = 'left',
  look?: Look,
) {
  return make(
    'Label',
    OptionLabelDataII,
    name,
    [x, y, width, height],
    { color, ...look },
    {
      text,
      fontSize,
      areaWidth: width,
      areaHeight: height,
      hAlignment: ALIGN_CODES[align],
    },
  )
}

/** What the player writes into; its ground is a box below it. */
export function field(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  { fontSize, color }: TextStyle,
  { hint = '', maxLength = 0, isPassword = false } = {},
) {
  return make(
    'TextField',
    OptionTextFieldDataII,
    name,
    [x, y, width, height],
    { color },
    {
      placeHolder: hint,
      fontSize,
      areaWidth: width,
      areaHeight: height,
      maxLengthEnable: maxLength > 0,
      maxLength,
      passwordEnable: isPassword,
      passwordStyleText: '●',
    },
  )
}

type Direction = 'vertical' | 'horizontal'

/** A few rows that the panel makes. */
export function list(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  way: Direction = 'vertical',
) {
  return area('ListView', OptionListViewDataII, name, [x, y, width, height], { direction: ScrollDir[way] })
}

/** Many equal cells that are made as they come into view. */
export function tiles(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  way: Direction = 'vertical',
) {
  return area('TileContainer', OptionTileContainerDataII, name, [x, y, width, height], {
    direction: ScrollDir[way],
  })
}

/** Anything larger than the place for it; the panel sets the inner size. */
export function scroll(
  name: string,
  x: number,
  y: number,
  width: number,
  height: number,
  way: Direction = 'vertical',
) {
  return area('ScrollView', OptionScrollViewDataII, name, [x, y, width, height], {
    direction: ScrollDir[way],
    innerWidth: width,
    innerHeight: height,
  })
}

function area<O extends OptionDataII>(
  className: string,
  kind: RecordClass<O>,
  name: string,
  place: Place,
  values: Partial<O>,
) {
  return make(className, kind, name, place, { anchor: LOWER_LEFT }, values)
}

// ---- with their middle at (x, y)

/** A picture at its own size; without a frame the panel gives it one. */
export function image(name: string, frame: string, x: number, y: number, look?: Look) {
  return make('ImageView', OptionImageDataII, name, [x, y], look, { path: png(frame) })
}

/** A picture to press. */
export function button(name: string, frame: string, x: number, y: number, look?: Look) {
  return make('Button', OptionImageDataII, name, [x, y], look, { path: png(frame) })
}

/** The client takes the second path for the ticked box. */
export function checkBox(name: string, x: number, y: number, selectedState = false) {
  return make(
    'CheckBox',
    OptionCheckBoxDataII,
    name,
    [x, y],
    {},
    {
      selectedState,
      selectPath: png('btn/ui_checkBox1_1'),
      unselectPath: png('btn/ui_checkBox1_2'),
    },
  )
}

// ---- with the side to which they are aligned at (x, y), half-way up

/** One line of text, as long as it gets; in a room of its own (`room`) a longer one is written smaller. */
export function label(
  name: string,
  text: string,
  x: number,
  y: number,
  { fontSize, color }: TextStyle,
  align: Align = 'left',
  { room, ...look }: LabelLook = {},
) {
  const area = {
    areaWidth: room,
    areaHeight: Math.round(fontSize * 1.5),
    hAlignment: ALIGN_CODES[align],
    vAlignment: ALIGN_CODES.centre,
  }
  return make(
    'Label',
    OptionLabelDataII,
    name,
    [x, y],
    { color, anchor: sideOf(align), ...look },
    { text, fontSize, ...(room ? area : {}) },
  )
}

/** A number in drawn digits, by the number of their set. */
export function digits(name: string, labelAtlasType: number, x: number, y: number, align: Align = 'left') {
  return make(
    'LabelAtlas',
    OptionLabelAtlasDataII,
    name,
    [x, y],
    { anchor: sideOf(align) },
    { labelAtlasType },
  )
}

/** What fills from the left, its middle at (x, y); `percent` is how far it is before the panel says otherwise. */
export function bar(name: string, frame: string, x: number, y: number, width: number, percent = 100) {
  return make(
    'LoadingBar',
    OptionLoadingBarDataII,
    name,
    [x - width / 2, y, width, 0],
    {},
    {
      path: png(frame),
      direction: 1,
      percent,
    },
  )
}

function sideOf(align: Align): Anchor {
  return [ALIGN_CODES[align] / 2, 0.5]
}

// ---- how they become records

/** Puts things into another one, measured from its lower left corner. */
export function within(parent: WidgetChildrenII, ...items: Items) {
  const { width, height, anchorPointX, anchorPointY } = parent.optionData
  // Records are measured from the parent's anchor point.
  for (const { optionData } of flatten(items)) {
    optionData.x -= anchorPointX * width
    optionData.y -= anchorPointY * height
  }
  parent.childrens.push(...flatten(items))
  return parent
}

function make<O extends OptionDataII>(
  className: string,
  kind: RecordClass<O>,
  name: string,
  [x, y, width = 0, height = 0]: Place,
  { anchor = CENTRE, scale = 1, color = WHITE, ...look }: Look = {},
  values: Partial<O>,
) {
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
    ...look,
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
