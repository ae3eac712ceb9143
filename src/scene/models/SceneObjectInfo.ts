import { EventDispatcher } from '../../core/EventDispatcher'
import { GameEvent } from '../../core/GameEvent'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { SceneModule } from '../SceneModule'

/** Whatever stands on the map: where it is, where it looks, whether it is selected. */
export class SceneObjectInfo extends EventDispatcher {
  protected _serverId = 0
  private _objId = 0
  /** Others keep this point, so it stays the same one. */
  private readonly _pos: Point = { x: 0, y: 0 }
  private _dir = 0
  private _selected = false
  /** One for all moves: there is one in every frame of a walk. */
  private readonly moved = new GameEvent(EventNames.playerInfo_move, this, undefined)

  constructor(readonly sceneModule: SceneModule) {
    super()
  }

  /** In pixels of the map, y downwards. */
  getPos(): Readonly<Point> {
    return this._pos
  }

  setPos({ x, y }: Readonly<Point>, dispatch = true) {
    const { _pos } = this
    if (_pos.x === x && _pos.y === y) return
    _pos.x = x
    _pos.y = y
    if (dispatch) this.dispatchEvent(this.moved)
  }

  /** Not so in the corner of a rock, which who walks may touch: whoever stops there is held. */
  get isOnGround() {
    return !this.sceneModule.mapEntry.isBlocked(this._pos)
  }

  getDir() {
    return this._dir
  }

  setDir(value: number) {
    if (this._dir === value) return
    this._dir = value
    this.tell(EventNames.playerInfo_dir)
  }

  isSelected() {
    return this._selected
  }

  /** Only the scene selects; see `SceneInfo.setCurrentSelectObjInfo`. */
  setSelected(value: boolean) {
    if (this._selected === value) return
    this._selected = value
    this.tell(EventNames.playerInfo_select)
  }

  /** How requests to the server name it. */
  getObjServerId() {
    return this.getObjId()
  }

  getObjId() {
    return this._objId
  }

  setObjId(id: number) {
    this._objId = id
  }

  /** One of `CommonStaticType.soType_…`. */
  getObjType(): number {
    return 0
  }

  getName() {
    return ''
  }

  getNameColor(): Readonly<Color> {
    return ColorType.white
  }

  getLevel() {
    return 0
  }

  canBeSelect() {
    return true
  }

  getServerId() {
    return this._serverId
  }

  /** Who follows it hears of its end and lets go. */
  override dispose() {
    this.tell(EventNames.playerInfo_dispose)
    super.dispose()
  }
}
