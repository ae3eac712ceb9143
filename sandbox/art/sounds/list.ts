import { music, sounds as soundIds } from '../../content/ids'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'

/** Sounds whose names are hard-coded in the client. */
const fixedSoundNames = { Sound1001: 'Sound1001', 2001: '2001' }

/** Music and sounds. */
export const sounds: readonly Product[] = [
  ...Object.entries(music).map(([name, id]) =>
    workerProduct(`music ${name}`, 'sounds/sounds', 'makeTune', name, `music/${id}.mp3`),
  ),
  ...Object.entries({ ...fixedSoundNames, ...soundIds }).map(([name, id]) =>
    workerProduct(`sound ${name}`, 'sounds/sounds', 'makeSound', name, `music/${id}.mp3`),
  ),
]
