import { group, panel } from './kit/notation'
import { tipBoard, tipHead } from './kit/tip'

// The client adds lines of text below the top of "InfoLayer", each 27 points high.
export default panel(
  352,
  372,
  tipBoard(352, 372, 'bg'),
  tipHead(352, 372, 'typeLabel'),
  group('InfoLayer', 28, 217, 0, 0),
)
