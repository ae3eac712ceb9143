import { makeMaterial } from '../solid/Mesh'

export const GOLD = makeMaterial('#e0ab45', 1.1)
export const JEWEL = makeMaterial('#3fc6a2', 1.2, 0.25)
export const INK = makeMaterial('#1c1210')
export const WHITE = makeMaterial('#ffffff', 0, 0.5)
/** The default colour of skin. It is only a colour, because the materials of faces and hands differ in their light. */
export const SKIN = '#fbdcc0'
