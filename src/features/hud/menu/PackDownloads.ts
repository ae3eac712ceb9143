import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import { MenuIcon } from '../icons/MenuIcon'
import type { MenuIcons } from './MenuIcons'

/** In frames, until a pack is fetched behind the player's back. */
const QUIET_TIME = 600
/** In seconds. */
const QUESTION_TIME = 5
const WIFI = 2
const NEEDED = '亲爱的仙友，为了您能获得更好的游戏体验，需要下载资源拓展包后才能继续游戏！'

/**
 * The packs of files that a build was shipped without. They come one by one while the player is still a newcomer; later
 * he must fetch those that are needed, and gets a gift for having all.
 */
export class PackDownloads {
  private readonly belongings = new Belongings(this)
  private wait: Disposable | null = null
  /** Until it is answered. */
  private question: { isDisposed: boolean } | null = null

  constructor(private readonly icons: MenuIcons) {
    this.belongings.follow(facade.dispatcher, EventNames.common_showFollowPanel, this.askAgain)
  }

  /** Whenever the level, the packs or the gift are others. */
  update() {
    const { plusList } = gameData.gameConfig
    if (!plusList) return
    const level = gameData.selfPlayerInfo?.level ?? 0
    if (level < LevelType.downloadLevel) {
      this.icons.remove('kuozhan')
      return
    }
    gameData.kuozhanList ??= plusList.flatMap(names => names.split(',')).filter(name => name !== '')
    const missing = listMissing()
    if (missing.length === 0) gameData.kuozhanIsComplate = true
    if (level < LevelType.showIconLevel) {
      this.icons.remove('kuozhan')
      this.fetchLater()
    } else if (missing.some(isNeeded)) this.insist()
    else this.showIcon(missing.length > 0)
  }

  dispose() {
    this.belongings.dispose()
  }

  /** Those that are needed come first; what is not costs nobody money. */
  private fetchLater() {
    this.wait = this.belongings.drop(this.wait)
    const isFree = facade.sdk.getNetWorkState() === WIFI
    const wanted = listMissing().filter(isWanted)
    const next = wanted.find(isNeeded) ?? (isFree ? wanted[0] : undefined)
    if (!next) return
    this.wait = this.belongings.afterFrames(QUIET_TIME, () => {
      // He may have agreed to fetch it meanwhile.
      if (isMissing(next)) facade.stringUtils.loadKuozhan([next], false)
    })
  }

  private insist() {
    const listNeeded = () => listMissing().filter(name => isNeeded(name) && isWanted(name))
    if (listNeeded().length === 0 || (this.question && !this.question.isDisposed)) return
    const alert = gameData.getAlert()
    this.question = alert
    alert.show(AlertKind.ok, NEEDED, null, QUESTION_TIME, this, () => {
      this.question = null
      facade.stringUtils.loadKuozhan(listNeeded(), true)
    })
  }

  /** The way to another map closes every question, and each login begins with one. */
  private askAgain() {
    if (this.question?.isDisposed) this.update()
  }

  private showIcon(isAnyMissing: boolean) {
    const isGiftLeft = gameData.statInfo.kuozhanGiftState === 0
    if (!isAnyMissing && !isGiftLeft) {
      this.icons.remove('kuozhan')
      return
    }
    const icon = this.icons.get('kuozhan') ?? this.icons.add('kuozhan', makeIcon(), 2)
    icon.setShowPop(!isAnyMissing)
  }
}

const makeIcon = () => new MenuIcon('sceneIcon/mainmenu_btn34.png')
const isMissing = (name: string) => !facade.displayFactory.isFileExist(`res/${name}`)
/** Once all have been there, nobody looks any more. */
const listMissing = () => (gameData.kuozhanIsComplate ? [] : (gameData.kuozhanList ?? []).filter(isMissing))
/** It is not on its way yet. */
const isWanted = (name: string) => !facade.stringUtils.isPackComing(name)
const isNeeded = (name: string) => name.startsWith('h')
