import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import { MenuIcon } from '../icons/MenuIcon'
import type { MenuIcons } from './MenuIcons'

/** Frames until a download starts in the background. */
const DOWNLOAD_DELAY_FRAMES = 600
/** Seconds until the question about a download closes and the download starts. */
const QUESTION_SECONDS = 5
/** The value of `getNetWorkState` for Wi-Fi, over which downloads cost the player nothing. */
const WIFI = 2
const REQUIRED_TEXT = '亲爱的仙友，为了您能获得更好的游戏体验，需要下载资源拓展包后才能继续游戏！'

/**
 * Downloads the packs of files that the build was shipped without. At low levels they are downloaded one by one in the
 * background. From `LevelType.showIconLevel` on the player must download the required packs, and an icon offers a gift
 * to a player who has all packs.
 */
export class PackDownloads {
  private readonly belongings = new Belongings(this)
  private scheduledDownload: Disposable | null = null
  /** The open question about a download. */
  private question: { isDisposed: boolean } | null = null

  constructor(private readonly icons: MenuIcons) {
    this.belongings.follow(facade.dispatcher, EventNames.common_showFollowPanel, this.reopenClosedQuestion)
  }

  /** Called when the player's level, the downloaded packs or the state of the gift have changed. */
  update() {
    const { plusList } = gameData.gameConfig
    if (!plusList) return
    const level = gameData.selfPlayerInfo?.level ?? 0
    const isTooEarlyForIcon = level < LevelType.showIconLevel
    if (isTooEarlyForIcon) this.icons.remove('kuozhan')
    if (level < LevelType.downloadLevel) return

    gameData.kuozhanList ??= parsePackNames(plusList)
    const missing = listMissing()
    if (missing.length === 0) gameData.kuozhanIsComplate = true

    if (isTooEarlyForIcon) this.scheduleDownload()
    else if (missing.some(isRequired)) this.askToDownload()
    else this.showIcon(missing.length > 0)
  }

  dispose() {
    this.belongings.dispose()
  }

  /** Required packs come first. Other packs are only downloaded over Wi-Fi. */
  private scheduleDownload() {
    this.scheduledDownload = this.belongings.drop(this.scheduledDownload)
    const isOnWifi = facade.sdk.getNetWorkState() === WIFI
    const packs = listMissing().filter(isNotDownloading)
    const next = packs.find(isRequired) ?? (isOnWifi ? packs[0] : undefined)
    if (!next) return
    this.scheduledDownload = this.belongings.afterFrames(DOWNLOAD_DELAY_FRAMES, () => {
      // The player may have downloaded this pack himself by now
      if (isMissing(next)) facade.stringUtils.loadKuozhan([next], false)
    })
  }

  private askToDownload() {
    const isQuestionOpen = this.question !== null && !this.question.isDisposed
    if (isQuestionOpen || listRequiredPacks().length === 0) return
    const download = () => {
      this.question = null
      facade.stringUtils.loadKuozhan(listRequiredPacks(), true)
    }
    const alert = gameData.getAlert()
    this.question = alert
    const noAlertKey = null // The player cannot switch this question off
    alert.show(AlertKind.ok, REQUIRED_TEXT, noAlertKey, QUESTION_SECONDS, this, download)
  }

  /** Entering a map closes all open questions, also the one about the download. */
  private reopenClosedQuestion() {
    if (this.question?.isDisposed) this.update()
  }

  private showIcon(isAnyMissing: boolean) {
    const isGiftLeft = gameData.statInfo.kuozhanGiftState === 0
    if (!isAnyMissing && !isGiftLeft) {
      this.icons.remove('kuozhan')
      return
    }
    const icon = this.icons.get('kuozhan') ?? this.icons.add('kuozhan', makeIcon(), 'second')
    icon.setShowPop(!isAnyMissing)
  }
}

const makeIcon = () => new MenuIcon('sceneIcon/mainmenu_btn34.png')
const isMissing = (name: string) => !facade.displayFactory.isFileExist(`res/${name}`)
/** The names of required packs start with this letter. */
const isRequired = (name: string) => name.startsWith('h')
const isNotDownloading = (name: string) => !facade.stringUtils.isPackDownloading(name)

/** Each entry lists several names, separated by commas. */
function parsePackNames(plusList: readonly string[]) {
  return plusList.flatMap(names => names.split(',')).filter(name => name !== '')
}

/** Once all packs were found, the files are not checked again. */
function listMissing() {
  const { kuozhanList, kuozhanIsComplate } = gameData
  return kuozhanIsComplate ? [] : (kuozhanList ?? []).filter(isMissing)
}

/** The required packs whose download has not begun. */
function listRequiredPacks() {
  return listMissing().filter(name => isRequired(name) && isNotDownloading(name))
}
