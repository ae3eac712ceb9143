import { facade } from '../../core/roots'
import type { Alignment } from '../../engine/Label'
import { Node } from '../../engine/Node'
import { NumberView } from '../common/NumberView'
import { QVCheckBox } from '../widgets/QVCheckBox'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVListView } from '../widgets/QVListView'
import type { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { QVScrollView } from '../widgets/QVScrollView'
import { QVSprite } from '../widgets/QVSprite'
import { QVTextField } from '../widgets/QVTextField'
import { QVTileContainer } from '../widgets/QVTileContainer'
import type { ScrollDir } from '../widgets/ScrollDir'
import type {
  OptionCCUIImageDataII,
  OptionCheckBoxDataII,
  OptionDataII,
  OptionImageDataII,
  OptionLabelAtlasDataII,
  OptionLabelDataII,
  OptionListViewDataII,
  OptionLoadingBarDataII,
  OptionScrollViewDataII,
  OptionTextFieldDataII,
} from './options'
import type { UIDataII } from './UIDataII'
import type { WidgetChildrenII } from './WidgetChildrenII'

type Setter = (widget: Node, options: OptionDataII, offsetX: number, offsetY: number) => void

/** Creates the widgets of a layout inside a panel, which can then find them by their names. */
export class UICreator {
  /** The widget class for each class name in layouts, with the method that applies the options. */
  private readonly widgetKinds: Readonly<Record<string, readonly [new () => Node, Setter]>> = {
    Panel: widgetKind(Node, this.setPanelProps),
    ImageView: widgetKind(QVSprite, this.setSpriteProps),
    Button: widgetKind(QVSprite, this.setSpriteProps),
    CCUIImageView: widgetKind(QVImageView, this.setQVImageViewProps),
    CheckBox: widgetKind(QVCheckBox, this.setCheckBoxProps),
    Label: widgetKind(QVLabel, this.setLabelProps),
    ScrollView: widgetKind(QVScrollView, this.setScrollViewProps),
    TextField: widgetKind(QVTextField, this.setTextFieldProps),
    ListView: widgetKind(QVListView, this.setListViewProps),
    TileContainer: widgetKind(QVTileContainer, this.setTileContainerProps),
    LoadingBar: widgetKind(QVProgressBar, this.setProgressBarProps),
    LabelAtlas: widgetKind(NumberView, this.setLabelAtlasProps),
  }

  /** The container takes the place of the layout's root widget, and gets its options. */
  create<T extends QVNode>(layout: UIDataII, container: T) {
    const clearList: Node[] = []
    this.uiNodeFromJsonDictionary(layout.widgetTree, container, clearList)
    if (facade.stringUtils.sizeEquals(container.getContentSize(), { width: 0, height: 0 })) {
      container.setContentSize(layout.designWidth, layout.designHeight)
    }
    container.___uiClearList = clearList
    return container
  }

  /**
   * Creates a widget with all its children. In layouts, a child's position is relative to the anchor point of its
   * parent. The offset converts it, except for children of the root, which need none.
   */
  uiNodeFromJsonDictionary(
    record: WidgetChildrenII,
    container: Node | null,
    clearList: Node[],
    offsetX = 0,
    offsetY = 0,
  ): Node | null {
    const { className, childrens, optionData } = record
    const widget = container ?? this.createUI(className)
    if (!widget) return null
    if (!container) clearList.push(widget)
    this.setPropsForAllUIFromJsonDictionary(className, widget, optionData, offsetX, offsetY)
    const childX = container ? 0 : optionData.anchorPointX * optionData.width
    const childY = container ? 0 : optionData.anchorPointY * optionData.height
    for (const child of childrens) {
      const childWidget = this.uiNodeFromJsonDictionary(child, null, clearList, childX, childY)
      if (childWidget) widget.addChild(childWidget)
    }
    return widget
  }

  createUI(className: string) {
    const [Widget] = this.widgetKinds[className] ?? []
    return Widget ? new Widget() : null
  }

  setPropsForAllUIFromJsonDictionary(
    className: string,
    widget: Node,
    options: OptionDataII,
    offsetX: number,
    offsetY: number,
  ) {
    this.widgetKinds[className]?.[1].call(this, widget, options, offsetX, offsetY)
  }

  // ---- options of all widgets

  setNodeProps(widget: Node, options: OptionDataII, offsetX: number, offsetY: number) {
    widget.setContentSize(options.width, options.height)
    this.placeNode(widget, options, offsetX, offsetY)
  }

  /** Sets colour, opacity and the anchor point. */
  setColorProps(widget: Node, options: OptionDataII) {
    this.setColorAndOpacity(widget, options)
    widget.setAnchorPoint(options.anchorPointX, options.anchorPointY)
  }

  private placeNode(widget: Node, options: OptionDataII, offsetX: number, offsetY: number) {
    widget.tag = options.tag
    widget.name = isGiven(options.name) ? options.name : 'default'
    widget.setPosition(options.x + offsetX, options.y + offsetY)
    widget.setScale(options.scaleX, options.scaleY)
    widget.rotation = options.rotation
    widget.visible = options.visible
    widget.zOrder = options.zorder
  }

  private setColorAndOpacity(widget: Node, options: OptionDataII) {
    widget.opacity = options.opacity
    widget.color = { r: options.colorR, g: options.colorG, b: options.colorB }
  }

  // ---- options of each kind of widget

  setPanelProps(widget: Node, options: OptionDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    this.setColorProps(widget, options)
  }

  /** The widget is as large as its picture, whatever size the layout contains. */
  setSpriteProps(widget: QVSprite, options: OptionImageDataII, offsetX: number, offsetY: number) {
    this.placeNode(widget, options, offsetX, offsetY)
    if (isGiven(options.path)) widget.setFrame(options.path)
    this.setColorProps(widget, options)
  }

  setQVImageViewProps(widget: QVImageView, options: OptionCCUIImageDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    if (isGiven(options.path)) widget.setFrame(options.path)
    widget.scale9 = options.scale9Enable
    if (options.scale9Enable) {
      widget.setContentSize(options.scale9Width, options.scale9Height)
      widget.setCapInsets({
        x: options.capInsetsX,
        y: options.capInsetsY,
        width: options.capInsetsWidth,
        height: options.capInsetsHeight,
      })
    }
    this.setColorProps(widget, options)
  }

  /** In layouts the names of the two pictures are swapped: `unselectPath` is the picture with the tick. */
  setCheckBoxProps(widget: QVCheckBox, options: OptionCheckBoxDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    widget.initUI(options.unselectPath, options.selectPath, options.selectedState)
    this.setColorProps(widget, options)
  }

  setLabelProps(widget: QVLabel, options: OptionLabelDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    widget.text = options.text
    widget.fontSize = options.fontSize
    widget.fontName = options.fontName
    widget.setDimensions(options.areaWidth, options.areaHeight)
    widget.horizontalAlignment = options.hAlignment as Alignment
    widget.verticalAlignment = options.vAlignment as Alignment
    this.setColorProps(widget, options)
  }

  setScrollViewProps(
    widget: QVScrollView,
    options: OptionScrollViewDataII,
    offsetX: number,
    offsetY: number,
  ) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    widget.initUI(options, options.direction as ScrollDir)
    widget.setInnerSize({ width: options.innerWidth, height: options.innerHeight })
    this.setColorProps(widget, options)
  }

  setTextFieldProps(widget: QVTextField, options: OptionTextFieldDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    widget.setContentSize(options.areaWidth, options.areaHeight)
    widget.placeHolder = options.placeHolder
    widget.text = options.text
    widget.fontSize = options.fontSize
    widget.fontName = options.fontName
    if (options.maxLengthEnable) widget.maxLength = options.maxLength
    widget.isPassword = options.passwordEnable
    if (options.passwordEnable) widget.passwordText = options.passwordStyleText
    this.setColorProps(widget, options)
  }

  setListViewProps(widget: QVScrollView, options: OptionListViewDataII, offsetX: number, offsetY: number) {
    this.setNodeProps(widget, options, offsetX, offsetY)
    widget.initUI(options, options.direction as ScrollDir)
    this.setColorProps(widget, options)
  }

  setTileContainerProps(
    widget: QVScrollView,
    options: OptionListViewDataII,
    offsetX: number,
    offsetY: number,
  ) {
    this.setListViewProps(widget, options, offsetX, offsetY)
  }

  /** Layouts contain the centre of the bar, but `QVProgressBar` is positioned by its left end. */
  setProgressBarProps(
    widget: QVProgressBar,
    options: OptionLoadingBarDataII,
    offsetX: number,
    offsetY: number,
  ) {
    const half = options.width / 2
    const [toEndX, toEndY] = LEFT_END_BY_ROTATION[options.rotation] ?? [0, 0]
    this.placeNode(widget, options, offsetX + toEndX * half, offsetY + toEndY * half)
    widget.initUI(options.path, options.direction, options.width)
    widget.setPercent(options.percent)
    this.setColorAndOpacity(widget, options)
  }

  /** The widget is as large as its digits, whatever size the layout contains. */
  setLabelAtlasProps(widget: NumberView, options: OptionLabelAtlasDataII, offsetX: number, offsetY: number) {
    this.placeNode(widget, options, offsetX, offsetY)
    widget.setType(options.labelAtlasType)
    this.setColorProps(widget, options)
  }
}

/** The direction from a bar's centre to its left end, by the bar's rotation in degrees. */
const LEFT_END_BY_ROTATION: Readonly<Record<number, readonly [number, number]>> = {
  0: [-1, 0],
  90: [0, 1],
  180: [1, 0],
  270: [0, -1],
}

/** Makes sure that a widget class and its setter fit together. */
function widgetKind<W extends Node, O extends OptionDataII>(
  widget: new () => W,
  setter: (widget: W, options: O, offsetX: number, offsetY: number) => void,
) {
  return [widget, setter as unknown as Setter] as const
}

/** Some layouts contain the text "null" for a missing value. */
function isGiven(text: string) {
  return text !== '' && text !== 'null'
}
