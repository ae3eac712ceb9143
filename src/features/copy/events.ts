import type { CopySweepInfo } from './CopySweepInfo'

declare module '../../data/EventData' {
  interface EventData {
    copy_awardStateUpdate: number
    copy_sweepComplate: CopySweepInfo
    /** The copy that was left. */
    copy_exit: number
  }
}
