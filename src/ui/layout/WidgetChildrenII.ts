import type { ByteArray } from '../../net/ByteArray'
import { str, wireRecord } from '../../net/wire'
import * as options from './options'

/** The record with the options, for each widget class that layouts can contain. */
const OPTION_KINDS: Readonly<Record<string, new () => options.OptionDataII>> = {
  Panel: options.OptionPanelDataII,
  ImageView: options.OptionImageDataII,
  Button: options.OptionImageDataII,
  CCUIImageView: options.OptionCCUIImageDataII,
  CheckBox: options.OptionCheckBoxDataII,
  Label: options.OptionLabelDataII,
  ScrollView: options.OptionScrollViewDataII,
  TextField: options.OptionTextFieldDataII,
  ListView: options.OptionListViewDataII,
  TileContainer: options.OptionTileContainerDataII,
  LoadingBar: options.OptionLoadingBarDataII,
  LabelAtlas: options.OptionLabelAtlasDataII,
}

/** A widget of a layout with its children. In the file, the widget's options follow after the children. */
export class WidgetChildrenII extends wireRecord({ className: str, name: str }) {
  childrens: WidgetChildrenII[] = []
  optionData!: options.OptionDataII

  /** Creates an empty record for the options of a widget class; null for an unknown class. */
  createOptionData(className: string) {
    const Kind = OPTION_KINDS[className]
    return Kind ? new Kind() : null
  }

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    const count = bytes.readUByte()
    this.childrens = Array.from({ length: count }, () => new WidgetChildrenII().readFrom(bytes))
    const optionData = this.createOptionData(this.className)
    if (!optionData) throw new Error(`"${this.name}" is of the unknown kind "${this.className}"`)
    this.optionData = optionData.readFrom(bytes)
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (this.childrens.length > 0xff) throw new RangeError(`"${this.name}" has too many children`)
    bytes.writeByte(this.childrens.length)
    for (const child of this.childrens) child.writeTo(bytes)
    this.optionData.writeTo(bytes)
  }
}
