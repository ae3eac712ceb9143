import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { lightBox } from '../../../ui/common/light'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { findSeedTemplate, getNow, getRipeTime, isDry, isRipe } from '../crops'
import { makeGardenRequest } from '../gardenRequests'
import { GardenAction } from '../homeMessages'
import { type CropStage, HomeLand } from './HomeLand'
import type { HomePanel } from './HomePanel'

const PLOT_COUNT = 20

/** What the button of the field can do with the crop. */
type FieldAction = 'sow' | 'harvest' | 'water' | 'speedUp'

const BUTTON_PICTURES: Readonly<Record<FieldAction, string>> = {
  sow: 'icon/home_bozhong.png',
  harvest: 'icon/home_caiji.png',
  water: 'icon/home_jiaoshui.png',
  speedUp: 'icon/home_jiasu.png',
}

/** The plots of the shown garden, and the button for the next thing to do with the crop. */
export class GardenField {
  private readonly plots: readonly HomeLand[]
  private updateLoop: Disposable | null = null
  private lastUpdateTime = 0

  constructor(private readonly panel: HomePanel) {
    this.plots = Array.from(
      { length: PLOT_COUNT },
      (_, i) => new HomeLand(panel, panel.find(`land${i + 1}`, QVSprite)),
    )
    panel.onPress({ landBtn: () => this.pressButton() })
  }

  draw() {
    this.drawPlots()
    this.updateLoop = this.panel.eachFrame(this.tick)
    this.update()
  }

  /** In his own garden the player also sees the plots that the next level unlocks. */
  private drawPlots() {
    const { home, visited } = this.panel
    const openCount = home.landAmount
    const nextLevel = gameData.allTemplates.homeTemplateList.getInfoByLevel(home.homeLevel + 1)
    const shownCount = visited ? openCount : Math.max(openCount, nextLevel?.landAmount ?? 0)
    this.plots.forEach((plot, i) => {
      const isOpen = i < openCount
      const isShown = i < shownCount
      plot.setVisible(isShown)
      plot.setLandFlag(isShown && !isOpen)
      plot.setLandIsOpen(isOpen)
      if (!isOpen) plot.setFlantEffect()
    })
  }

  private readonly tick = () => {
    if (getNow() !== this.lastUpdateTime) this.update()
  }

  /** Updates crop and button: once a second while the crop is growing. */
  private update() {
    const action = this.getAction()
    const isGrowing = action === 'water' || action === 'speedUp'
    this.lastUpdateTime = getNow()
    if (!isGrowing) this.updateLoop = this.panel.drop(this.updateLoop)
    this.showCrop()
    this.showButton(action)
  }

  /** Null for a seed that is missing in the tables. */
  private getAction(): FieldAction | null {
    const { home } = this.panel
    if (home.seedId <= 0) return 'sow'
    if (!findSeedTemplate(home)) return null
    if (isRipe(home)) return 'harvest'
    return isDry(home) ? 'water' : 'speedUp'
  }

  /** Shows the current stage of the crop, or empties the plots if nothing is sown. */
  private showCrop() {
    const { home } = this.panel
    const seed = findSeedTemplate(home)
    if (!seed) {
      this.drawOnOpenPlots()
      return
    }
    const secondsSinceSowing = getNow() - home.seedTime
    const stage = seed.style.findLast(([start = 0]) => start <= secondsSinceSowing)
    // Until the first stage begins, the plots stay as they are.
    if (stage) this.drawOnOpenPlots(stage)
  }

  private drawOnOpenPlots(stage?: CropStage) {
    for (const plot of this.plots.slice(0, this.panel.home.landAmount)) plot.setFlantEffect(stage)
  }

  private showButton(action: FieldAction | null) {
    const { panel } = this
    const { home, visited } = panel
    const isShown = action !== null && (!visited || isForVisitors(action, visited))
    panel.reveal(isShown, 'landBtn', 'timeBg', 'timeLabel')
    lightBox(panel, 'landBtn', isShown && this.isHighlighted(action))
    if (!isShown) return
    panel.find('landBtn', QVSprite).setFrame(BUTTON_PICTURES[action])
    panel.setTexts({ timeLabel: describeAction(action, getRipeTime(home) - getNow()) })
  }

  private isHighlighted(action: FieldAction) {
    if (action === 'sow') return gameData.homeInfo.countSowingsLeft() > 0
    return action !== 'speedUp'
  }

  // ---- what the button does

  private pressButton() {
    const action = this.getAction()
    const { visited } = this.panel
    if (visited) this.tendFriendsCrop(action, visited.userId)
    else this.tendOwnCrop(action)
  }

  private tendOwnCrop(action: FieldAction | null) {
    if (action === 'harvest') this.send(GardenAction.harvest)
    else if (action === 'water') this.send(GardenAction.water)
    else if (action === 'speedUp') pay(this.panel, this.offerSpeedUp)
    else if (action === 'sow') this.chooseSeed()
  }

  private chooseSeed() {
    if (gameData.homeInfo.countSowingsLeft() > 0) this.panel.controller.showHomeSeedView()
    else showTip('HomePanel.text3')
  }

  private tendFriendsCrop(action: FieldAction | null, userId: number) {
    if (action === 'harvest') this.steal(userId)
    else if (action === 'water') this.waterFriend(userId)
  }

  private steal(userId: number) {
    const { homeInfo, allTemplates } = gameData
    const canSteal = homeInfo.stealCount < allTemplates.homeTemplateList.MAX_STEAL
    if (canSteal) this.send(GardenAction.stealFromFriend, userId)
    else showTip('HomePanel.text4')
  }

  private waterFriend(userId: number) {
    const { homeInfo, allTemplates } = gameData
    const canWater = homeInfo.helpCount < allTemplates.homeTemplateList.MAX_WATER
    if (canWater) this.send(GardenAction.waterFriend, userId)
    else showTip('HomePanel.text7')
  }

  private send(gardenAction: number, userId = 0) {
    const request = makeGardenRequest(gardenAction, { argument: userId, button: 'landBtn' })
    // After watering, the same button lets the crop ripen for diamonds.
    sendOnce(this.panel, { ...request, ignoresDoubleTap: true })
  }

  /** The price for ripening the player's crop at once; null if there is no crop, or it is ripe. */
  private readonly offerSpeedUp = (): Purchase | null => {
    const { homeInfo } = gameData
    const seed = findSeedTemplate(homeInfo)
    const secondsLeft = getRipeTime(homeInfo) - getNow()
    if (!seed || secondsLeft <= 0) return null
    const secondsPerDiamond = seed.target.accPrice
    const price = Math.ceil(secondsLeft / secondsPerDiamond) * homeInfo.landAmount
    const { seedTime } = homeInfo
    const getTip = () => {
      // A successful speed-up moves `seedTime` back. The server refuses to speed up a crop that is already ripe.
      const isSpedUp = homeInfo.seedTime < seedTime && isRipe(homeInfo)
      return isSpedUp ? getText('HomePanel.text9') : null
    }
    return {
      price,
      question: getText('HomePanel.text8', price),
      noAlertKey: facade.noAlertUtils.HOME_PLANT_SPEED,
      ...makeGardenRequest(GardenAction.ripen, { button: 'landBtn', getTip }),
    }
  }
}

function isForVisitors(action: FieldAction, garden: { getCanSteal(): boolean }) {
  return action === 'water' || (action === 'harvest' && garden.getCanSteal())
}

function describeAction(action: FieldAction, secondsLeft: number) {
  if (action === 'sow') return getText('HomePanel.text11', gameData.homeInfo.countSowingsLeft())
  if (action === 'harvest') return getText('HomePanel.text12')
  return gameData.serverTime.secondsToDateString(secondsLeft)
}

function showTip(key: string) {
  facade.tipsManager.quickTip.show(getText(key))
}
