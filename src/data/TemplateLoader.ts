import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { ByteArray } from '../net/ByteArray'
import { AlertKind } from './AlertKind'
import { AllTemplates } from './AllTemplates'
import { CommonStaticType } from './CommonStaticType'
import { RandomNameInfo } from './RandomNameInfo'
import { RANDOM_NAMES_SECTION, TEMPLATE_SECTIONS, WORD_FILTERS_SECTION } from './templateSections'
import { TemplateList } from './templates/TemplateList'
import { WordFilters } from './WordFilters'

/** Reading pauses until the next frame after this many bytes. */
const BYTES_PER_FRAME = 60000
/** The first section begins behind an unused int32 and a byte with the number of sections. */
const FIRST_SECTION_POS = 5

/** Stands in for sections that contain no table. It counts as completely read. */
const NO_TABLE = new TemplateList()
NO_TABLE.parseComplete = true

/**
 * Loads the template file, which contains the game's tables, the word filters and the random names. Reads a part of it
 * in each frame, so that the login screen keeps running.
 */
export class TemplateLoader {
  private _bytes = new ByteArray()
  private _callback: (() => unknown) | null = null
  private _sectionCount = 0
  private _sectionsDone = 0
  private _nextSectionPos = FIRST_SECTION_POS
  private _currentTemp: TemplateList | null = null

  /** Loads and reads the file. After an error, an alert lets the player try again. */
  load(callback: () => unknown, target: unknown) {
    this._callback = () => callback.call(target)
    this.loadFile()
  }

  /** Decompresses the file and reads it over the next frames. */
  start(data: Uint8Array, callback: (() => unknown) | null = null) {
    const packed = new ByteArray()
    packed.initFromBytes(data)
    this._bytes = facade.stringUtils.inflate(packed)
    this._callback = callback
    const _unused = this._bytes.readInt()
    this._sectionCount = this._bytes.readUByte()
    this._nextSectionPos = FIRST_SECTION_POS
    facade.ticker.addTick(this.tryTick, this)
  }

  tryTick() {
    let isRead = false
    try {
      isRead = this.tick()
    } catch (error) {
      this.handleError(error)
    }
    // Not inside `try`: an error in the callback must not discard the tables.
    if (isRead) this.complete()
  }

  /** Reads this frame's part of the file. Returns true when everything is read. */
  tick() {
    const frameStart = this._bytes.getPosition()
    while (this._sectionsDone < this._sectionCount) {
      this._currentTemp ??= this.openSection()
      if (this._currentTemp.parseComplete) {
        this._currentTemp = null
        this._sectionsDone++
        continue
      }
      this._currentTemp.parse()
      if (this._bytes.getPosition() - frameStart > BYTES_PER_FRAME) return false
    }
    return true
  }

  complete() {
    facade.ticker.removeTick(this.tryTick, this)
    this._bytes = new ByteArray()
    const callback = this._callback
    this._callback = null
    callback?.()
    gameData.templateComplete()
  }

  /**
   * Begins to read the next section and returns its table. The file states the length of each section, so the one after
   * it is found even if the table reads too few or too many bytes.
   */
  private openSection() {
    const bytes = this._bytes
    bytes.setPosition(this._nextSectionPos)
    const type = bytes.readUByte()
    const length = bytes.readUInt()
    this._nextSectionPos = bytes.getPosition() + length
    const member = TEMPLATE_SECTIONS[type]
    if (!member) {
      this.readSectionWithoutTable(type)
      return NO_TABLE
    }
    const list: TemplateList = gameData.allTemplates[member]
    list.init(bytes)
    return list
  }

  /** Reads the word filters or the random names, unless they are already read. Unknown sections are skipped. */
  private readSectionWithoutTable(type: number) {
    if (type === WORD_FILTERS_SECTION) gameData.wordFiltersInfo ??= readInto(new WordFilters(), this._bytes)
    if (type === RANDOM_NAMES_SECTION) gameData.randomNameInfo ??= readInto(new RandomNameInfo(), this._bytes)
  }

  private loadFile() {
    const path = facade.resPath.getTemplatePath()
    facade.resourceManager.loadBinary(path, this.fileLoaded, this, CommonStaticType.source_clearImmedia)
  }

  private fileLoaded({ path, data }: LoadedFile<Uint8Array>) {
    facade.resourceManager.removeBinaryQuote(path, this)
    try {
      if (!data) throw new Error(path)
      console.log('模板表加载成功')
      this.start(data, this._callback)
    } catch (error) {
      this.handleError(error)
    }
  }

  /** Discards everything that was read, so that the next attempt does not add to incomplete tables. */
  private handleError(error: unknown) {
    facade.ticker.removeTick(this.tryTick, this)
    this._bytes = new ByteArray()
    this._currentTemp = null
    this._sectionsDone = 0
    gameData.allTemplates = new AllTemplates()
    gameData.wordFiltersInfo = undefined
    gameData.randomNameInfo = undefined
    facade.doPrintError(error)
    gameData.getAlert().show(AlertKind.ok, `解析模版表出错${error}`, null, 0, this, this.loadFile)
  }
}

function readInto<T extends { initData(datas: ByteArray): void }>(info: T, datas: ByteArray) {
  info.initData(datas)
  return info
}
