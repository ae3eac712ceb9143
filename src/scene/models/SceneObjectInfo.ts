import { EventDispatcher } from '../../core/EventDispatcher'
import { GameEvent } from '../../core/GameEvent'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { SceneModule } from '../SceneModule'

/** An object on the map: its position, its direction, and whether it is selected. */
export class SceneObjectInfo extends EventDispatcher {
  protected _serverId = 0
  private _objId = 0
  /** Changed in place, since other objects keep a reference to it. */
  private readonly _pos: Point = { x: 0, y: 0 }
  private _dir = 0
  private _selected = false
  /** Reused for all moves: a walk sends one in every frame. */
  private readonly moveEvent = new GameEvent(EventNames.playerInfo_move, this, undefined)

  constructor(readonly sceneModule: SceneModule) {
    super()
  }

  /** In pixels of the map, with y downwards. */
  getPos(): Readonly<Point> {
    return this._pos
  }

  setPos({ x, y }: Readonly<Point>, dispatch = true) {
    const { _pos } = this
    if (_pos.x === x && _pos.y === y) return
    _pos.x = x
    _pos.y = y
    if (dispatch) this.dispatchEvent(this.moveEvent)
  }

  /**
   * Whether the object stands on a walkable cell. Walks may cut the corner of a blocked one, but must not end there.
   */
  get isOnWalkableCell() {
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

  /** To select an object, call `SceneInfo.setCurrentSelectObjInfo`. */
  setSelected(value: boolean) {
    if (this._selected === value) return
    this._selected = value
    this.tell(EventNames.playerInfo_select)
  }

  /** The object's id in requests to the server. */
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

  /** The number of the game server that the object comes from. */
  getServerId() {
    return this._serverId
  }

  /** Tells the object's listeners, such as a player's pet, so that they let go of it. */
  override dispose() {
    this.tell(EventNames.playerInfo_dispose)
    super.dispose()
  }
}
