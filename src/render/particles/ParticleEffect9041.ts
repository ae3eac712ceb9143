import { ParticleEffect9021 } from './ParticleEffect9021'

/** Flies in as its elder does; only the pictures differ. */
export class ParticleEffect9041 extends ParticleEffect9021 {}
