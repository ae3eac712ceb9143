import { TextField } from '../../engine/TextField'
import { asWidget } from './asWidget'

/** A text field with one line. */
export class QVTextField extends asWidget(TextField) {}
