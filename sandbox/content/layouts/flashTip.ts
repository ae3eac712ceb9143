import { group, panel } from './kit/notation'
import { tipBoard, tipHead } from './kit/tip'

// Lines of text begin at "InfoLayer" and go down, 27 each.
export default panel(
  352,
  372,
  tipBoard('bg', 352, 372),
  tipHead(352, 372, 'typeLabel'),
  group('InfoLayer', 28, 217, 0, 0),
)
