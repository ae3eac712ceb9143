import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { inflateSync } from 'fflate'
import { EventNames } from '../data/EventNames'
import { PropertyValue } from '../data/PropertyValue'
import { type ColorProgram, grey } from '../engine/ColorProgram'
import { engine } from '../engine/engine'
import type { Point, Size } from '../engine/geometry'
import { format } from '../host/format'
import { fetchFile } from '../host/http'
import { ByteArray } from '../net/ByteArray'
import { AStar } from './AStar'
import { facade, gameData } from './roots'
import { toInt } from './toInt'

/**
 * Template rows store a list of entries as a text such as "101,3|102,1": "|" separates the entries, "," the values of
 * an entry.
 */
const ENTRY_SEPARATOR = '|'
const VALUE_SEPARATOR = ','

const TEN_THOUSAND = 10000
const HUNDRED_MILLION = 100000000
/** Required amounts below this are written out in full. */
const MIN_SHORTENED_COUNT = 100000

const STARS_IN_ROW = 5
const BRIGHTEST_STAR_COLOR = 6

export interface Button {
  setTouchEnabled(value: boolean): void
  setProgram(program: ColorProgram | null): void
}

interface StarIcon {
  setFrame(name: string): void
}

/** Helpers for texts, compressed bytes, numbers and points that the whole client uses. */
export class StringUtils {
  readonly format = format
  /** The path search. It holds the walk grid of the current map. */
  readonly astar = new AStar()
  /** Running downloads of extension packs, by pack name. */
  private readonly packDownloads = new Map<string, Promise<void>>()

  /** Decompresses a raw DEFLATE stream. Throws if it is damaged. */
  inflate(packed: ByteArray) {
    const bytes = new ByteArray()
    bytes.initFromBytes(inflateSync(packed.getBuffer().subarray(packed.getPosition())))
    return bytes
  }

  md5(text: string) {
    return bytesToHex(md5(utf8ToBytes(text)))
  }

  // ---- extension packs

  /**
   * Downloads extension packs: files that this build was shipped without. Dispatches an event when all have arrived.
   * The player sees a failure only if he requested the download himself.
   */
  async loadKuozhan(names: readonly string[], isPlayerRequest: boolean) {
    try {
      await Promise.all(names.map(name => this.loadPack(name)))
      facade.dispatcher.tell(EventNames.kuozhanUpdate)
    } catch (error) {
      console.log(error)
      if (isPlayerRequest) facade.tipsManager.quickTip.show('资源拓展包下载失败，请检查网络')
    }
  }

  isPackDownloading(name: string) {
    return this.packDownloads.has(name)
  }

  /** Requests for the same pack share one download. */
  private loadPack(name: string) {
    const load =
      this.packDownloads.get(name) ?? fetchPack(name).finally(() => this.packDownloads.delete(name))
    this.packDownloads.set(name, load)
    return load
  }

  // ---- lists packed into texts

  /** "剑,3|盾,1" becomes [["剑", "3"], ["盾", "1"]]. */
  strItemSplitToStrs(text: string) {
    return split(text, ENTRY_SEPARATOR).map(entry => entry.split(VALUE_SEPARATOR))
  }

  /** "101,3|102,1" becomes [[101, 3], [102, 1]]. */
  strItemSplitToInts(text: string) {
    return this.strItemSplitToStrs(text).map(entry => entry.map(toInt))
  }

  /** Splits a text into numbers. With an empty separator each digit becomes a number. */
  strSplitToInts(text: string, separator: string) {
    return split(text, separator).map(toInt)
  }

  strSplitToPoints(text: string): Point[] {
    return this.strItemSplitToInts(text).map(([x = 0, y = 0]) => ({ x, y }))
  }

  strSplitToPropertys(text: string) {
    return this.strItemSplitToInts(text).map(([id, value]) => new PropertyValue(id, value))
  }

  // ---- numbers for the player

  /** Shortens large amounts: 12345 becomes "1.2万". Rounds down, so that it never shows more than the player has. */
  getWanCount(count: number) {
    if (Math.abs(count) < TEN_THOUSAND) return String(count)
    if (Math.abs(count) < HUNDRED_MILLION) return `${truncateToOneDecimal(count / TEN_THOUSAND)}万`
    return `${truncateToOneDecimal(count / HUNDRED_MILLION)}亿`
  }

  /** Shortens an amount that the player must pay or have. Rounds up, so that it never shows less than is needed. */
  getNeedCount(count: number) {
    if (count < MIN_SHORTENED_COUNT) return String(count)
    const tenThousands = roundUpToOneDecimal(count / TEN_THOUSAND)
    if (tenThousands < TEN_THOUSAND) return `${tenThousands}万`
    return `${roundUpToOneDecimal(count / HUNDRED_MILLION)}亿`
  }

  /** The blanks that pad a value to the width of its column. For fonts in which a blank is as wide as a digit. */
  getPlaceStr(value: number | string, columnWidth: number) {
    return ' '.repeat(Math.max(0, columnWidth - String(value).length))
  }

  // ---- points and sizes

  /** Avoids `Math.hypot`, which allocates memory, because every walking character calls this in every frame. */
  getDistance(a: Readonly<Point>, b: Readonly<Point>) {
    const x = a.x - b.x
    const y = a.y - b.y
    return Math.sqrt(x * x + y * y)
  }

  pointsEqual(a: Readonly<Point>, b: Readonly<Point>) {
    return a.x === b.x && a.y === b.y
  }

  sizeEquals(a: Readonly<Size>, b: Readonly<Size>) {
    return a.width === b.width && a.height === b.height
  }

  // ---- widgets

  /** A disabled button is grey and ignores touches. */
  setQVBtnEnabled(button: Button, enabled: boolean, _style = 1) {
    button.setTouchEnabled(enabled)
    button.setProgram(enabled ? null : grey)
  }

  /** Shows a level with a row of five stars. Each further five levels fill the row again, in a brighter colour. */
  setQVStarListColor(stars: readonly StarIcon[], level: number, firstColor = 3) {
    const litCount = level > 0 ? ((level - 1) % STARS_IN_ROW) + 1 : 0
    const color = Math.min(BRIGHTEST_STAR_COLOR, Math.ceil(level / STARS_IN_ROW) + firstColor - 1)
    // Frame 0 is an unlit star.
    stars.forEach((star, i) => {
      star.setFrame(`icon/ui_startIcon${i < litCount ? color : 0}.png`)
    })
  }
}

/** Keeps the pack in memory, because a browser has no disk to save it to. It is lost when the page is closed. */
async function fetchPack(name: string) {
  const pack = await fetchFile(format(gameData.gameConfig.packUrl, encodeURIComponent(name)))
  engine.files.written.set(`res/${name}`, Promise.resolve(pack))
}

function split(text: string, separator: string) {
  return text === '' ? [] : text.split(separator)
}

/** Cuts off further digits. A rounded amount could look sufficient for a price that the player cannot pay. */
function truncateToOneDecimal(value: number) {
  return String(Math.trunc(value * 10) / 10)
}

function roundUpToOneDecimal(value: number) {
  return Math.ceil(value * 10) / 10
}
