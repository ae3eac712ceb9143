import { EventDispatcher } from '../../core/EventDispatcher'

/** The duel that is fought or played back. Tells `war_doushen_result`. */
export class DouShenInfo extends EventDispatcher {}
