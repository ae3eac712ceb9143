import { facade } from '../../core/roots'
import { i8, i16, i32, mapped, scaled, str, wireRecord } from '../../net/wire'
import { DirType } from '../DirType'
import { TemplateList } from './TemplateList'

const frameList = mapped<string, string[]>(
  str,
  text => (text ? text.split(',') : []),
  frames => frames.join(','),
)

/** An effect whose `time` is longer never ends. */
const ENDLESS_TIME = 800_000_000

/** The `type` of flashes. */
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
  /** The number of the sprite sheet. The names of its frames contain it. */
  picPath: i32,
  /** The number of the sheet's file if it is not `picPath`, otherwise 0. */
  defaultPath: i32,
  /**
   * -1 plays the frames once. Otherwise they are repeated for this time, or forever (see `isEndless`). A `BatchEffect`
   * counts it in ticks, a `FrameEffectNode` in milliseconds.
   */
  time: i32,
  addMode: i8, // unused
  completeEffect: i32, // unused
  type: i16,
  param1: i16, // unused
  param2: i16, // unused
  param3: i16, // unused
  param4: i16, // unused
  param5: i16, // unused
  param6: i16, // unused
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
  /** Not an effect, but the `type` of flashes. */
  readonly TYPE_FLASH = TYPE_FLASH
  readonly gate = 1 // a passage to another map
  readonly stageClick = 2 // the mark where the player has touched the ground
  readonly UPGRADE = 5 // a character's next level
  readonly TASK_SUBMIT = 7 // a task was handed in
  readonly FINGER_EFFECT = 14 // the finger that points at something in the novice guide
  readonly CIFU_BAG_EFFECT = 17 // the bag of red envelopes in a blessing
  readonly TASK_ACCEPT = 21 // a task was accepted
  readonly BTN_EFFECT = 23 // a glowing button
  readonly WORLDMAP_EFFECT = 24 // the player's place on the world map
  readonly GIFT_ICON_EFFECT = 25 // an icon with a gift
  readonly CHARACTER_BG_EFFECT = 26 // behind characters in panels
  readonly WEAPON_TOP_EFFECT = 27 // the glow of a weapon in front of the character
  readonly WEAPON_BOTTOM_EFFECT = 28 // the glow of a weapon behind the character
  readonly OPENLEICHONG_EFFECT = 47 // the icons of the recharge gifts of a server's first day
  readonly DROP_OTHER = 98 // a dropped item
  readonly DROP_XUNBAO_GOLD = 99 // dropped gold in the treasure hunt
  readonly DROP_COPPER = 102 // dropped copper
  readonly BEHIT_EFFECT1 = 106 // a hit
  readonly SHENBING_EFFECT1 = 30001 // the three god weapons
  readonly SHENBING_EFFECT2 = 30002
  readonly SHENBING_EFFECT3 = 30003
  readonly SHENJIAN_EFFECT1 = 60001 // a divine sword
  readonly ZHENLING_EFFECT1 = 70001 // a spirit
  readonly FAZHEN_EFFECT1 = 80001 // a magic circle
  readonly ZUJI_EFFECT1 = 90001 // footprints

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

  /** The glow of a weapon: behind a character that is seen from behind, otherwise in front. */
  getWeaponEffectId(dir: number) {
    return dir === DirType.leftTop || dir === DirType.rightTop
      ? this.WEAPON_BOTTOM_EFFECT
      : this.WEAPON_TOP_EFFECT
  }
}
