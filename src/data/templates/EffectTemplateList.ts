import { facade } from '../../core/roots'
import { i8, i16, i32, mapped, scaled, str, wireRecord } from '../../net/wire'
import { DirType } from '../DirType'
import { TemplateList } from './TemplateList'

const frameList = mapped<string, string[]>(
  str,
  text => (text ? text.split(',') : []),
  frames => frames.join(','),
)

/** Effects with a longer time never end. */
const ENDLESS_TIME = 800_000_000

/** The row type of flash effects. */
const TYPE_FLASH = 4

/** A visual effect: an animation from one sprite sheet. */
export class EffectTemplateInfo extends wireRecord({
  id: i32,
  frames: frameList,
  xoffset: i16,
  yoffset: i16,
  /** The size of the picture if both values are above 0. */
  pWidth: i16,
  pHeight: i16,
  picPath: i32,
  defaultPath: i32,
  /** -1 plays the frames once. Otherwise the animation repeats for this time, or forever (see `isEndless`). */
  time: i32,
  addMode: i8,
  completeEffect: i32,
  type: i16,
  param1: i16,
  param2: i16,
  param3: i16,
  param4: i16,
  param5: i16,
  param6: i16,
  scale: scaled(i16, 1000),
  /**
   * Some monsters are drawn as an effect. This is where attacks hit them, relative to the anchor. Negative values are
   * above it.
   */
  hitPosY: i16,
}) {
  private frameNames?: string[]

  get frameCount() {
    return this.frames.length
  }

  /** The name of a frame by its index in `frames`. */
  getFrameName(index: number) {
    const { resPath } = facade
    this.frameNames ??= this.frames.map(
      n => `${resPath.getEffectPicPath(String(this.picPath), Number(n))}.png`,
    )
    return this.frameNames[index]
  }

  isEndless() {
    return this.time > ENDLESS_TIME
  }

  isFlash() {
    return this.type === TYPE_FLASH
  }

  /** The path of the effect's sprite sheet. */
  getLoadPath() {
    const sheet = this.defaultPath > 0 ? this.defaultPath : this.picPath
    return `${facade.resPath.getEffectPath(String(sheet))}.png`
  }
}

/** The effects, and the ids of those that the code refers to. */
export class EffectTemplateList extends TemplateList {
  readonly TYPE_FLASH = TYPE_FLASH
  readonly gate = 1
  readonly stageClick = 2
  readonly UPGRADE = 5
  readonly TASK_SUBMIT = 7
  readonly FINGER_EFFECT = 14
  readonly CIFU_BAG_EFFECT = 17
  readonly TASK_ACCEPT = 21
  readonly BTN_EFFECT = 23
  readonly WORLDMAP_EFFECT = 24
  readonly GIFT_ICON_EFFECT = 25
  readonly CHARACTER_BG_EFFECT = 26
  readonly WEAPON_TOP_EFFECT = 27
  readonly WEAPON_BOTTOM_EFFECT = 28
  readonly OPENLEICHONG_EFFECT = 47
  readonly DROP_OTHER = 98
  readonly DROP_XUNBAO_GOLD = 99
  readonly DROP_COPPER = 102
  readonly BEHIT_EFFECT1 = 106
  readonly SHENBING_EFFECT1 = 30001
  readonly SHENBING_EFFECT2 = 30002
  readonly SHENBING_EFFECT3 = 30003
  readonly SHENJIAN_EFFECT1 = 60001
  readonly ZHENLING_EFFECT1 = 70001
  readonly FAZHEN_EFFECT1 = 80001
  readonly ZUJI_EFFECT1 = 90001

  private readonly list = new Map<number, EffectTemplateInfo>()

  override parseItem() {
    const info = new EffectTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getEffect(id: number) {
    return this.list.get(id)
  }

  isFlash(id: number) {
    return this.list.get(id)?.isFlash() ?? false
  }

  /** Behind the character if it is seen from behind, otherwise in front. */
  getWeaponEffectId(dir: number) {
    return dir === DirType.leftTop || dir === DirType.rightTop
      ? this.WEAPON_BOTTOM_EFFECT
      : this.WEAPON_TOP_EFFECT
  }
}
