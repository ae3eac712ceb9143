import { joinLines, removeOverlappingChars } from '../core/playerText'
import { mapped, str } from './wire'

/** The name of a player or a club. Line breaks and invisible characters in it are removed when it is read. */
export const nameStr = mapped(
  str,
  text => removeOverlappingChars(joinLines(text)),
  name => name,
)
