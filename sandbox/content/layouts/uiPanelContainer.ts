import { panel } from './kit/notation'
import { largeWindowFrame } from './kit/parts'

// The client adds the title at (40, 600), and the tabs.
export default panel(960, 640, largeWindowFrame())
