import { panel, tiles } from './kit/notation'
import { moneyCorner } from './kit/sidePage'

// Two rows of goods, which scroll to the right.
export default panel(960, 640, moneyCorner, tiles('itemLayer__1', 24, 30, 864, 502, 'horizontal'))
