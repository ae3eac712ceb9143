import { joinLines, keepInLine } from '../core/keepInLine'
import { mapped, str } from './wire'

/** What a player has called himself or his club: one line, whatever he has typed. */
export const nameText = mapped(
  str,
  text => keepInLine(joinLines(text)),
  name => name,
)
