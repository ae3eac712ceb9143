/** Stands for one effect that plays. */
export type EffectHandle = number

/** One looped music and any number of short effects. */
export class Sounds {
  musicVolume = 1
  effectVolume = 1

  /** Puts a sound file into memory; what plays it afterwards starts without a wait. */
  async load(_path: string) {}

  /** Takes it out of memory. */
  unload(_path: string) {}

  playMusic(_path: string) {}

  stopMusic() {}

  playEffect(_path: string, _loop = false): EffectHandle {
    return 0
  }

  stopEffect(_handle: EffectHandle) {}
}
