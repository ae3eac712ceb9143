import { DrawNode } from '../../engine/DrawNode'
import { asWidget } from './asWidget'

/** Filled rectangles. */
export class QVDrawNode extends asWidget(DrawNode) {}
