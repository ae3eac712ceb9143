import type { NumberPanel } from './common/NumberPanel'
import type { QVPanel } from './widgets/QVPanel'

declare module '../data/EventData' {
  interface EventData {
    /** The panel that is being disposed. */
    global_panelClose: QVPanel
    common_showNumberPanel: ConstructorParameters<typeof NumberPanel>
  }
}
