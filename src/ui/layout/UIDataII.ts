import { i16, record, str, wireRecord } from '../../net/wire'
import { WidgetChildrenII } from './WidgetChildrenII'

/** One layout: a panel's size and its tree of widgets. Every panel built from it shares the record. */
export class UIDataII extends wireRecord({
  className: str,
  name: str,
  designHeight: i16,
  designWidth: i16,
  widgetTree: record(WidgetChildrenII),
}) {}
