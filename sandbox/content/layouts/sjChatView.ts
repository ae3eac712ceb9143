import { chatInput, recordingIndicator } from './kit/chatInput'
import { panel, scroll } from './kit/notation'
import { innerBoard } from './kit/parts'

const [WIDTH, HEIGHT] = [572, 530]

export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 76, WIDTH, HEIGHT - 76),
  scroll('scrollView', 8, 84, WIDTH - 16, HEIGHT - 92),
  chatInput(0, 0, WIDTH),
  recordingIndicator(WIDTH / 2, 310),
)
