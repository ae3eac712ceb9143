import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { inflateSync } from 'fflate'
import { EventNames } from '../data/EventNames'
import { PropertyValue } from '../data/PropertyValue'
import { type ColorProgram, grey } from '../engine/ColorProgram'
import { engine } from '../engine/engine'
import type { Point, Size } from '../engine/geometry'
import { format } from '../host/format'
import { getFile } from '../host/http'
import { ByteArray } from '../net/ByteArray'
import { AStar } from './AStar'
import { facade, gameData } from './roots'

/** Between the entries of a compact text, and inside one. Groups of such texts are cut at ";" or "#" before. */
const ENTRY_SEPARATOR = '|'
const VALUE_SEPARATOR = ','

const TEN_THOUSAND = 10000
const HUNDRED_MILLION = 100000000
/** What is needed is written out below it. */
const LONG_NUMBER = 100000

const STARS_IN_ROW = 5
const BRIGHTEST_STAR = 6

export interface Button {
  setTouchEnabled(value: boolean): void
  setProgram(program: ColorProgram | null): void
}

interface StarIcon {
  setFrame(name: string): void
}

/** What every room needs of texts, packed bytes, numbers and points. */
export class StringUtils {
  readonly format = format
  /** Always knows the ground of the map that the player is on. */
  readonly astar = new AStar()
  /** By their names, those that are on their way. */
  private readonly comingPacks = new Map<string, Promise<void>>()

  /** Unpacks a raw DEFLATE stream; a damaged one raises an error. */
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
   * Fetches what this build was shipped without. Once all of them have come, those hear it who wait for packs; a failure
   * is told only to a player who has asked for them.
   */
  async loadKuozhan(names: readonly string[], isAsked: boolean) {
    try {
      await Promise.all(names.map(name => this.loadPack(name)))
      facade.dispatcher.tell(EventNames.kuozhanUpdate)
    } catch (error) {
      console.log(error)
      if (isAsked) facade.tipsManager.quickTip.show('资源拓展包下载失败，请检查网络')
    }
  }

  isPackComing(name: string) {
    return this.comingPacks.has(name)
  }

  /** Whoever else asks for it meanwhile waits for the same one. */
  private loadPack(name: string) {
    const load = this.comingPacks.get(name) ?? fetchPack(name).finally(() => this.comingPacks.delete(name))
    this.comingPacks.set(name, load)
    return load
  }

  // ---- compact texts of template rows

  strItemSplitToStrs(text: string) {
    return split(text, ENTRY_SEPARATOR).map(entry => entry.split(VALUE_SEPARATOR))
  }

  strItemSplitToInts(text: string) {
    return this.strItemSplitToStrs(text).map(entry => entry.map(toInt))
  }

  strSplitToInts(text: string, separator: string) {
    return split(text, separator).map(toInt)
  }

  strSplitToPoints(text: string): Point[] {
    return this.strItemSplitToInts(text).map(([x = 0, y = 0]) => ({ x, y }))
  }

  strSplitToPropertys(text: string) {
    return this.strItemSplitToInts(text).map(([id, value]) => new PropertyValue(id, value))
  }

  // ---- numbers as players read them

  /** Large amounts in short: 12345 is "1.2万". Never more than there is. */
  getWanCount(count: number) {
    if (Math.abs(count) < TEN_THOUSAND) return String(count)
    if (Math.abs(count) < HUNDRED_MILLION) return `${oneDecimal(count / TEN_THOUSAND)}万`
    return `${oneDecimal(count / HUNDRED_MILLION)}亿`
  }

  /** What the player must pay or have, in short only where it is long. Never less than it is. */
  getNeedCount(count: number) {
    if (count < LONG_NUMBER) return String(count)
    const tenThousands = Math.ceil(count / 1000) / 10
    if (tenThousands < TEN_THOUSAND) return `${tenThousands}万`
    return `${Math.ceil(count / 10000000) / 10}亿`
  }

  /** The blanks that fill a column of so many letters behind a value, for texts where a blank is as wide as a digit. */
  getPlaceStr(value: number | string, columnWidth: number) {
    return ' '.repeat(Math.max(0, columnWidth - String(value).length))
  }

  // ---- points and sizes

  /** Everybody who walks asks in every frame, and Math.hypot would leave garbage behind each time. */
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

  // ---- widgets that look the same everywhere

  /** A button that is switched off turns grey and ignores touches. */
  setQVBtnEnabled(button: Button, enabled: boolean, _style = 1) {
    button.setTouchEnabled(enabled)
    button.setProgram(enabled ? null : grey)
  }

  /** Five icons show a level: each full row begins again in the next brighter colour. */
  setQVStarListColor(stars: readonly StarIcon[], level: number, firstColour = 3) {
    const lit = level > 0 ? ((level - 1) % STARS_IN_ROW) + 1 : 0
    const colour = Math.min(BRIGHTEST_STAR, Math.ceil(level / STARS_IN_ROW) + firstColour - 1)
    stars.forEach((star, i) => {
      star.setFrame(`icon/ui_startIcon${i < lit ? colour : 0}.png`)
    })
  }
}

/** A browser has no disk for it: it is there as long as the page. */
async function fetchPack(name: string) {
  const pack = await getFile(format(gameData.gameConfig.packUrl, encodeURIComponent(name)))
  engine.files.written.set(`res/${name}`, Promise.resolve(pack))
}

function split(text: string, separator: string) {
  return text === '' ? [] : text.split(separator)
}

function toInt(text: string) {
  return Number.parseInt(text, 10)
}

/** Cut, not rounded: nobody can buy something with what a rounded amount promises. */
function oneDecimal(value: number) {
  return String(Math.trunc(value * 10) / 10)
}
