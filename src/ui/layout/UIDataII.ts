import { i16, record, str, wireRecord } from '../../net/wire'
import { WidgetChildrenII } from './WidgetChildrenII'

/** A layout: the size of a panel and its tree of widgets. The record is shared by all panels with this layout. */
export class UIDataII extends wireRecord({
  className: str,
  name: str,
  designHeight: i16,
  designWidth: i16,
  widgetTree: record(WidgetChildrenII),
}) {}
