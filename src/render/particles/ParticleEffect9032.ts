import { ParticleEffect3 } from './ParticleEffect3'

/** A swinging stream whose particles grow. */
export class ParticleEffect9032 extends ParticleEffect3 {
  protected override readonly scaleStep = 0.02
}
