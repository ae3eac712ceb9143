import { joinLines, keepInLine } from '../core/keepInLine'
import { mapped, str } from './wire'

/** The name of a player or a club. Line breaks and invisible characters in it are removed when it is read. */
export const nameText = mapped(
  str,
  text => keepInLine(joinLines(text)),
  name => name,
)
