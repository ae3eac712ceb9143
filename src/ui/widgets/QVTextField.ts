import { TextField } from '../../engine/TextField'
import { asWidget } from './asWidget'

/** One line that the player writes. */
export class QVTextField extends asWidget(TextField) {}
