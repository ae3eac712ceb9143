import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { lightBox } from '../../../ui/common/light'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { findSeed, getNow, getRipeTime, isDry, isRipe } from '../crops'
import { GardenAction } from '../homeMessages'
import { tend } from '../tend'
import { HomeLand } from './HomeLand'
import type { HomePanel } from './HomePanel'

const LANDS = 20

/** What the field wants next. */
type Wish = 'seed' | 'harvest' | 'water' | 'time'

const PICTURES: Readonly<Record<Wish, string>> = {
  seed: 'icon/home_bozhong.png',
  harvest: 'icon/home_caiji.png',
  water: 'icon/home_jiaoshui.png',
  time: 'icon/home_jiasu.png',
}

/** The lands of the shown garden, and the button for what they want next. */
export class GardenField {
  private readonly lands: readonly HomeLand[]
  private growth: Disposable | null = null
  private drawnAt = 0

  constructor(private readonly panel: HomePanel) {
    this.lands = Array.from(
      { length: LANDS },
      (_, i) => new HomeLand(panel, panel.find(`land${i + 1}`, QVSprite)),
    )
    panel.onPress({ landBtn: () => this.press() })
  }

  draw() {
    this.openLands()
    this.growth = this.panel.eachFrame(this.tick)
    this.grow()
  }

  /** At home the lands that the next level opens are there as well. */
  private openLands() {
    const { home, visited } = this.panel
    const next = gameData.allTemplates.homeTemplateList.getInfoByLevel(home.homeLevel + 1)?.landAmount ?? 0
    const shown = visited ? home.landAmount : Math.max(home.landAmount, next)
    this.lands.forEach((land, i) => {
      const isOpen = i < home.landAmount
      land.setVisible(i < shown)
      land.setLandFlag(!isOpen && i < shown)
      land.setLandIsOpen(isOpen)
      if (!isOpen) land.setFlantEffect()
    })
  }

  private readonly tick = () => {
    if (getNow() !== this.drawnAt) this.grow()
  }

  /** Once a second as long as something changes by itself. */
  private grow() {
    const wish = this.getWish()
    this.drawnAt = getNow()
    if (wish !== 'water' && wish !== 'time') this.growth = this.panel.drop(this.growth)
    this.showCrop()
    this.showButton(wish)
  }

  /** Nothing for a seed that nobody knows. */
  private getWish(): Wish | null {
    const { home } = this.panel
    if (home.seedId <= 0) return 'seed'
    if (!findSeed(home)) return null
    if (isRipe(home)) return 'harvest'
    return isDry(home) ? 'water' : 'time'
  }

  private showCrop() {
    const { home } = this.panel
    const age = getNow() - home.seedTime
    const seed = findSeed(home)
    const stage = seed?.style.findLast(([start = 0]) => start <= age)
    if (seed && !stage) return
    for (const land of this.lands.slice(0, home.landAmount)) land.setFlantEffect(stage)
  }

  private showButton(wish: Wish | null) {
    const { panel } = this
    const { home, visited } = panel
    const isShown = wish !== null && (!visited || isForVisitors(wish, visited))
    panel.reveal(isShown, 'landBtn', 'timeBg', 'timeLabel')
    lightBox(panel, 'landBtn', isShown && this.isUrgent(wish))
    if (!isShown) return
    panel.find('landBtn', QVSprite).setFrame(PICTURES[wish])
    panel.setTexts({ timeLabel: describe(wish, getRipeTime(home) - getNow()) })
  }

  private isUrgent(wish: Wish) {
    return wish === 'seed' ? gameData.homeInfo.getPlantsLeft() > 0 : wish !== 'time'
  }

  // ---- what the button does

  private press() {
    const wish = this.getWish()
    const { visited } = this.panel
    if (visited) this.visit(wish, visited.userId)
    else this.work(wish)
  }

  private work(wish: Wish | null) {
    const { panel } = this
    if (wish === 'harvest') sendOnce(panel, tend(GardenAction.harvest, { button: 'landBtn' }))
    else if (wish === 'water') sendOnce(panel, tend(GardenAction.water, { button: 'landBtn' }))
    else if (wish === 'time') pay(panel, this.offerTime)
    else if (wish === 'seed') {
      if (gameData.homeInfo.getPlantsLeft() > 0) panel.controller.showHomeSeedView()
      else showTip('HomePanel.text3')
    }
  }

  private visit(wish: Wish | null, userId: number) {
    const { homeInfo, allTemplates } = gameData
    const { MAX_STEAL, MAX_WATER } = allTemplates.homeTemplateList
    const argument = { argument: userId, button: 'landBtn' }
    if (wish === 'harvest') {
      if (homeInfo.stealCount < MAX_STEAL) sendOnce(this.panel, tend(GardenAction.pickFromFriend, argument))
      else showTip('HomePanel.text4')
    } else if (wish === 'water') {
      if (homeInfo.helpCount < MAX_WATER) sendOnce(this.panel, tend(GardenAction.waterFriend, argument))
      else showTip('HomePanel.text7')
    }
  }

  /** What it costs to have the own crop ripe at once; nothing when it needs no such help. */
  private readonly offerTime = (): Purchase | null => {
    const { homeInfo } = gameData
    const seed = findSeed(homeInfo)
    const left = getRipeTime(homeInfo) - getNow()
    if (!seed || left <= 0) return null
    const price = Math.ceil(left / seed.target.accPrice) * homeInfo.landAmount
    const { seedTime } = homeInfo
    // What got ripe by itself meanwhile was refused.
    const getNews = () =>
      homeInfo.seedTime < seedTime && isRipe(homeInfo) ? getText('HomePanel.text9') : null
    return {
      price,
      question: getText('HomePanel.text8', price),
      key: facade.noAlertUtils.HOME_PLANT_SPEED,
      ...tend(GardenAction.ripen, { button: 'landBtn', getNews }),
    }
  }
}

function isForVisitors(wish: Wish, garden: { getCanSteal(): boolean }) {
  return wish === 'water' || (wish === 'harvest' && garden.getCanSteal())
}

function describe(wish: Wish, secondsLeft: number) {
  if (wish === 'seed') return getText('HomePanel.text11', gameData.homeInfo.getPlantsLeft())
  if (wish === 'harvest') return getText('HomePanel.text12')
  return gameData.serverTime.secondsToDateString(secondsLeft)
}

function showTip(key: string) {
  facade.tipsManager.quickTip.show(getText(key))
}
