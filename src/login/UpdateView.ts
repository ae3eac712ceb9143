import { call, delay, fadeTo, sequence } from '../engine/actions'
import { engine } from '../engine/engine'
import { ImageView } from '../engine/ImageView'
import { Label } from '../engine/Label'
import { Node } from '../engine/Node'
import { Sprite } from '../engine/Sprite'
import type { GameConfig } from '../host/GameConfig'

const PICTURE_FOLDER = 'res/GameUI/outPic'
/** The login screen has the same background, so the picture stays in memory. */
const BACKGROUND_PATH = 'res/imgs/platForm/default/loginBg.png'
const BAR_WIDTH = 908
const BAR_HEIGHT = 19
// Distances from the centre of the window down to the text and the bar
const TIPS_BELOW_CENTER = 230
const BAR_BELOW_CENTER = 280

// A splash picture fades in, stays and fades out again.
const FADE_SECONDS = 1
const SPLASH_SECONDS = 2

/**
 * The first screen of the game: splash pictures one after the other, and then a loading bar. It is shown before
 * `facade` exists, so it uses the engine directly.
 */
export class UpdateView extends Node {
  private readonly background = new ImageView()
  private readonly tips = new Label('', 26)
  private readonly barBackground = new ImageView()
  private readonly bar = new ImageView()

  private readonly loadedPaths = new Set<string>()
  private flashIdx = 0
  private flashImg: Sprite | null = null
  private isDisposed = false

  /** `startGameCall` is called after the last splash picture. If there are none, it is called by the constructor. */
  constructor(
    private readonly gameConfig: Pick<GameConfig, 'flashes'>,
    private readonly startGameCall?: (() => unknown) | null,
    private readonly startGameCallTarget?: unknown,
  ) {
    super()
    this.retain()
    this.placeWidgets()
    console.log('#flashes', gameConfig.flashes.length)
    this.showFlash()
  }

  /** Takes the progress from 0 to 100. */
  setProgress(progress: number) {
    console.log('#progress', progress)
    this.bar.visible = progress > 0
    this.bar.setContentSize((BAR_WIDTH * progress) / 100, BAR_HEIGHT)
  }

  setTips(value: string) {
    this.tips.text = value
  }

  dispose() {
    if (this.isDisposed) return
    this.isDisposed = true
    this.release()
    for (const path of this.loadedPaths) removePicture(path)
  }

  private placeWidgets() {
    const { width, height } = engine.windowSize
    const x = width / 2
    const y = height / 2
    this.background.setPosition(x, y)
    this.tips.setPosition(x, y - TIPS_BELOW_CENTER)
    this.tips.setShadow({ r: 0, g: 0, b: 0 }, 1, -1, 2)

    this.barBackground.scale9 = true
    this.barBackground.setCapInsets({ x: 105, y: 15, width: 1, height: 1 })
    this.barBackground.setContentSize(940, 31)
    this.barBackground.setPosition(x, y - BAR_BELOW_CENTER)

    this.bar.scale9 = true
    this.bar.setCapInsets({ x: 89, y: 9, width: 1, height: 1 })
    this.bar.setAnchorPoint(0, 0.5)
    this.bar.setPosition(x - BAR_WIDTH / 2, y - BAR_BELOW_CENTER)
    this.bar.visible = false
  }

  /** Shows the next splash picture. A damaged one is skipped. A missing one ends the sequence. */
  private showFlash() {
    this.flashImg?.removeFromParent()
    this.flashImg = null
    const path = this.gameConfig.flashes[this.flashIdx++]
    if (!path || !engine.files.exists(path)) {
      this.completeFlash()
      return
    }
    const play = () => this.fadeSplashInAndOut(path)
    const skip = () => this.showFlash()
    this.load(path, play, skip)
  }

  private fadeSplashInAndOut(path: string) {
    const image = new Sprite()
    image.setTexture(path)
    image.opacity = 0
    image.setPosition(engine.windowSize.width / 2, engine.windowSize.height / 2)
    this.addChild(image)
    this.flashImg = image
    const showNext = call(() => this.showFlash())
    image.runAction(
      sequence(fadeTo(FADE_SECONDS, 255), delay(SPLASH_SECONDS), fadeTo(FADE_SECONDS, 0), showNext),
    )
  }

  private completeFlash() {
    console.log('#completeFlashcompleteFlashcompleteFlash')
    this.show(this.background, BACKGROUND_PATH)
    this.addChild(this.tips)
    this.show(this.barBackground, `${PICTURE_FOLDER}/ui_readingBarBg.png`)
    this.show(this.bar, `${PICTURE_FOLDER}/ui_readingBar.png`)
    this.startGameCall?.call(this.startGameCallTarget)
  }

  private show(image: ImageView, path: string) {
    this.addChild(image)
    this.load(path, () => image.setTexture(path))
  }

  /** Loads a picture. Calls back unless the view is disposed by then. */
  private async load(path: string, onLoaded: () => void, onFailed?: () => void) {
    try {
      await engine.files.loadPicture(path)
    } catch (error) {
      console.log('ERROR', error)
      if (!this.isDisposed) onFailed?.()
      return
    }
    if (this.isDisposed) {
      removePicture(path)
      return
    }
    this.loadedPaths.add(path)
    onLoaded()
  }
}

function removePicture(path: string) {
  const isNeededByLogin = path === BACKGROUND_PATH
  if (!isNeededByLogin) engine.textures.remove(path)
}
