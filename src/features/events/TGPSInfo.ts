import { EventDispatcher } from '../../core/EventDispatcher'

/** The merchant run. Tells `war_tgps_info`. */
export class TGPSInfo extends EventDispatcher {
  /** How much each player carries. */
  readonly infoList = new Map<number, number>()
}
