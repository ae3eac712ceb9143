import { engine } from '../engine/engine'
import type { GameConfig } from '../host/GameConfig'
import { ByteArray } from '../net/ByteArray'

/** Room for the longest message that a 16-bit length can state, and its length field. */
const OUTGOING_BUFFER_SIZE = 32769

/** What the client knows: configuration, tables, every feature's state, the own player. */
export class GameData {
  readonly protocolVersion = 46
  readonly BROAD_WIDTH = 500
  readonly BROAD_HEIGHT = 300
  readonly GRID_SIZE = 40
  readonly MAP_TILE_SIZE = 512
  readonly commonCD = 800
  readonly monsterDeadRemoveCount = 60
  readonly speedOffset = 20
  readonly petFollowDistance = 130
  readonly petFollowMaxDistance = 180
  readonly pickupRadius = 1000
  readonly afkRadius = 400
  readonly defaultFontName = 'Microsoft YaHei'

  gameConfig!: GameConfig
  /** Folder of the platform's own pictures. */
  sources = ''
  winWidth = 0
  winHeight = 0

  packageBuff = new ByteArray(OUTGOING_BUFFER_SIZE)
  packageBUffIsUse = false
  showProtocolNum = false

  /** Runs before the managers exist: nothing made here may reach for one. */
  init(gameConfig: GameConfig) {
    this.gameConfig = gameConfig
    this.winWidth = engine.windowSize.width
    this.winHeight = engine.windowSize.height
  }

  /** The reset on logout and before every login. */
  clearData() {}
}
