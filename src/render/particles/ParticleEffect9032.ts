import { ParticleEffect3 } from './ParticleEffect3'

/** A swinging stream of particles that grow on their way. */
export class ParticleEffect9032 extends ParticleEffect3 {
  protected override readonly scaleStep = 0.02
}
