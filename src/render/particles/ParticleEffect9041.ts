import { ParticleEffect9021 } from './ParticleEffect9021'

/** Moves like its base class, but shows other pictures. */
export class ParticleEffect9041 extends ParticleEffect9021 {}
