import { DrawNode } from '../../engine/DrawNode'
import { asWidget } from './asWidget'

/** A widget that draws filled rectangles. */
export class QVDrawNode extends asWidget(DrawNode) {}
