import { stuff } from '../solid/Mesh'

export const GOLD = stuff('#e0ab45', 1.1)
export const JEWEL = stuff('#3fc6a2', 1.2, 0.25)
export const INK = stuff('#1c1210')
export const WHITE = stuff('#ffffff', 0, 0.5)
/** Faces are lit a little more than the rest, since everybody looks at them. */
export const SKIN = '#fbdcc0'
