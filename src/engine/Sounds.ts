/** Stands for one effect that plays. */
export type EffectHandle = number

/** One looped music and any number of short effects. */
export class Sounds {
  musicVolume = 1
  effectVolume = 1

  playMusic(_path: string) {}

  stopMusic() {}

  playEffect(_path: string, _loop = false): EffectHandle {
    return 0
  }

  stopEffect(_handle: EffectHandle) {}
}
