import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { HomePetTemplateInfo } from '../../../data/templates/HomePetTemplateList'
import { lightBox } from '../../../ui/common/light'
import { onClick } from '../../../ui/common/onClick'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { getNow } from '../crops'
import { type ActionOptions, makeGardenRequest } from '../gardenRequests'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { GardenAction } from '../homeMessages'
import { Egg } from './Egg'
import type { HomePanel } from './HomePanel'

const EGG_Z_ORDER = 2
const PET_Z_ORDER = 3
/** Frames for which a speech bubble is shown. */
const SPEECH_FRAMES = 100
/** X of the feed button and of the food count, with the hunt button beside them or without it. */
const FEED_POSITIONS = { beside: { button: 75, food: 55 }, alone: { button: 130, food: 110 } }
/** X of the pet's level, with the experience bar behind it or without the bar. */
const LEVEL_POSITIONS = { beforeBar: 75, alone: 138 }
const FEED_WIDGETS = ['feedBtn', 'feedTimeBg', 'feedTimeLabel']
const FOOD_WIDGETS = ['foodTipBg', 'foodCount']
const HUNT_WIDGETS = ['huntTimeBg', 'huntTimeLabel']
const LEVEL_BAR_WIDGETS = ['petLevelBar', 'petLevelBarBg']

/** The pet of the shown garden: first an egg that players stroke, then a pet that eats and hunts. */
export class PetNest {
  private egg: Egg | null = null
  /** The table row of the pet's level; null for an egg. */
  private petInfo: HomePetTemplateInfo | null = null
  private petEffect: Disposable | null = null
  /** Updates the time that is left of a hunt. */
  private huntTimer: Disposable | null = null
  /** Hides the speech bubble. */
  private speechTimer: Disposable | null = null

  constructor(private readonly panel: HomePanel) {
    panel.reveal(false, 'petChatBg', 'petChatLabel')
    panel.onPress({ feedBtn: () => this.pressFeedButton(), huntBtn: () => this.pressHuntButton() })
  }

  draw() {
    const { panel } = this
    const { visited } = panel
    const isHatched = this.isHatched()
    const canHunt = !visited && isHatched
    this.huntTimer = panel.drop(this.huntTimer)
    this.placeButtons(canHunt)
    this.showPet(isHatched)
    if (canHunt) this.showHunt()
    this.showFeedButton()
    this.showHuntsLeft(canHunt)
  }

  private showHuntsLeft(canHunt: boolean) {
    const { homeInfo } = gameData
    const hasHunts = canHunt && homeInfo.canPetHunt()
    this.panel.setTexts({ todayHuntLabel: hasHunts ? `今日剩余狩猎：${homeInfo.countHuntsLeft()}次` : '' })
  }

  /** Shows how much food the player has for his own pet, and highlights the button while there is some. */
  showFood() {
    const { panel } = this
    const isOwnPet = !panel.visited && this.isHatched()
    const food = isOwnPet ? gameData.homeInfo.countPetFood() : 0
    panel.reveal(food > 0, ...FOOD_WIDGETS)
    panel.setTexts({ foodCount: food })
    if (isOwnPet) lightBox(panel, 'feedBtn', food > 0)
  }

  private isHatched() {
    return this.panel.home.caressNum >= gameData.allTemplates.homeTemplateList.MAX_CARESS_COUNT
  }

  // ---- egg and pet

  private showPet(isHatched: boolean) {
    this.showEgg(!isHatched)
    const { homePetTemplateList } = gameData.allTemplates
    const petInfo = isHatched ? homePetTemplateList.getInfoByLevel(this.panel.home.homePet) : undefined
    this.setPetInfo(petInfo ?? null)
    this.showLevel()
  }

  private showEgg(isShown: boolean) {
    if (isShown) this.egg ??= this.addEgg()
    if (this.egg) this.egg.visible = isShown
  }

  /** A fully grown pet has no experience bar. */
  private showLevel() {
    const { panel, petInfo } = this
    const { MAX_LEVEL } = gameData.allTemplates.homePetTemplateList
    const isGrowing = petInfo !== null && petInfo.level < MAX_LEVEL
    panel.reveal(petInfo !== null, 'petLevelLabel')
    panel.reveal(isGrowing, ...LEVEL_BAR_WIDGETS)
    panel.setTexts({ petLevelLabel: `Lv.${petInfo?.level ?? 0}` })
    panel.find('petLevelLabel').x = isGrowing ? LEVEL_POSITIONS.beforeBar : LEVEL_POSITIONS.alone
    if (isGrowing) this.showExperience(petInfo)
    else panel.setTexts({ petExpLabel: '' })
  }

  private showExperience({ minExp, maxExp }: HomePetTemplateInfo) {
    const { panel } = this
    const gained = panel.home.feedNum - minExp
    const needed = maxExp - minExp
    panel.setTexts({ petExpLabel: `${gained}/${needed}` })
    panel.find('petLevelBar', QVProgressBar).setPercent(Math.floor((gained / needed) * 100))
  }

  private addEgg() {
    const egg = this.panel.addOwn(new Egg(), EGG_Z_ORDER)
    onClick(egg, () => this.say('再动手我就出来打你哟！'), this)
    return egg
  }

  private setPetInfo(petInfo: HomePetTemplateInfo | null) {
    if (petInfo === this.petInfo) return
    this.petInfo = petInfo
    this.petEffect = this.panel.drop(this.petEffect)
    if (!petInfo || petInfo.effectId <= 0) return
    const { effectId, pos, scale } = petInfo
    this.petEffect = showEffect(this.panel, 'nestImg', effectId, { ...pos, scale, zOrder: PET_Z_ORDER })
  }

  /** Shows a speech bubble for a moment. */
  private say(text: string) {
    const { panel } = this
    panel.setTexts({ petChatLabel: text })
    panel.reveal(true, 'petChatBg', 'petChatLabel')
    panel.drop(this.speechTimer)
    this.speechTimer = panel.afterFrames(SPEECH_FRAMES, () =>
      panel.reveal(false, 'petChatBg', 'petChatLabel'),
    )
  }

  // ---- feeding and stroking

  private placeButtons(canHunt: boolean) {
    const { panel } = this
    const { button, food } = canHunt ? FEED_POSITIONS.beside : FEED_POSITIONS.alone
    panel.reveal(canHunt, 'huntBtn')
    panel.reveal(canHunt && gameData.homeInfo.canPetHunt(), ...HUNT_WIDGETS)
    if (!canHunt) lightBox(panel, 'huntBtn', false)
    // A highlight does not move with its button, so it is removed first.
    if (panel.find('feedBtn').x !== button) lightBox(panel, 'feedBtn', false)
    for (const name of FEED_WIDGETS) panel.find(name).x = button
    for (const name of FOOD_WIDGETS) panel.find(name).x = food
  }

  private showFeedButton() {
    const { panel } = this
    const { visited, home } = panel
    const { MAX_OTHER_HELP_FEED, MAX_CARESS_COUNT } = gameData.allTemplates.homeTemplateList
    const isHatched = this.isHatched()
    const isShown = !visited || visited.getCanFeed()
    panel.reveal(isShown, ...FEED_WIDGETS)
    const mealsLeft = MAX_OTHER_HELP_FEED - home.ohterHelpFeedCount
    const strokesLeft = MAX_CARESS_COUNT - home.caressNum
    if (isHatched) this.setFeedButton('icon/home_weiyang.png', `好友喂${mealsLeft}次`)
    else this.setFeedButton('icon/home_fumo.png', `还需抚摸${strokesLeft}次`)
    this.showFood()
    if (visited) lightBox(panel, 'feedBtn', isShown)
    else if (!isHatched) lightBox(panel, 'feedBtn', gameData.homeInfo.getCanCaress())
  }

  private setFeedButton(picture: string, text: string) {
    this.panel.find('feedBtn', QVSprite).setFrame(picture)
    this.panel.setTexts({ feedTimeLabel: text })
  }

  private pressFeedButton() {
    const { visited } = this.panel
    const isHatched = this.isHatched()
    if (visited && isHatched) this.feedFriendPet(visited)
    else if (visited) this.strokeFriendEgg(visited)
    else if (isHatched) this.feed()
    else this.stroke()
  }

  private feedFriendPet({ userId }: HomeFriendInfo) {
    const isSent = this.send(GardenAction.feedFriendPet, { argument: userId })
    if (isSent) this.say('明天再来喂我哟~~')
  }

  private strokeFriendEgg({ userId }: HomeFriendInfo) {
    const getTip = () => (gameData.homeInfo.caressList.has(userId) ? '你调戏了别人家的灵宠蛋' : null)
    const isSent = this.send(GardenAction.strokeFriendEgg, { argument: userId, getTip })
    if (isSent) this.say('我主人不在家，别动手动脚')
  }

  private feed() {
    const food = countFood()
    if (food === 0) {
      showTip('没有口粮了哦')
      this.say('饿死朕了，快来喂我！')
      return
    }
    const isSent = this.send(GardenAction.feedPet, { argument: food })
    const isHungry = gameData.homeInfo.countPetFood() > 0
    if (isSent && isHungry) this.say('好好吃~~~')
  }

  private stroke() {
    const { homeInfo } = gameData
    const lastStroke = homeInfo.caressTime
    const getTip = () => describeStroke(lastStroke)
    if (homeInfo.getCanCaress()) this.send(GardenAction.strokeEgg, { getTip })
    else showTip('邀请好友帮你抚摸宝宝吧！')
    this.say('主人主人，快邀请好友一起抚摸我吧！')
  }

  private send(action: number, options: ActionOptions) {
    return sendOnce(this.panel, makeGardenRequest(action, { ...options, button: 'feedBtn' }))
  }

  // ---- hunting

  private showHunt() {
    const { panel } = this
    const { homeInfo } = gameData
    panel.grey(!homeInfo.canPetHunt(), 'huntBtn')
    if (homeInfo.huntType > 0) {
      this.huntTimer = panel.eachFrame(this.huntTick)
      this.huntTick()
      return
    }
    const huntsLeft = homeInfo.countHuntsLeft()
    panel.find('huntBtn', QVSprite).setFrame('icon/home_shoulie.png')
    panel.setTexts({ huntTimeLabel: `可狩猎${huntsLeft}次` })
    lightBox(panel, 'huntBtn', homeInfo.canPetHunt() && huntsLeft > 0)
  }

  private readonly huntTick = () => {
    const { panel } = this
    const secondsLeft = gameData.homeInfo.huntTime - getNow()
    const isBack = secondsLeft <= 0
    const text = isBack ? '狩猎完成' : gameData.serverTime.secondsToDateString(secondsLeft)
    panel.setTexts({ huntTimeLabel: text })
    panel.find('huntBtn', QVSprite).setFrame(isBack ? 'icon/home_shouhuo.png' : 'icon/home_shoulie.png')
    lightBox(panel, 'huntBtn', isBack)
    if (isBack) this.huntTimer = panel.drop(this.huntTimer)
  }

  private pressHuntButton() {
    const { panel } = this
    const { homeInfo } = gameData
    if (!homeInfo.canPetHunt()) {
      showTip('仙园2级可狩猎!')
      this.say('银家还小，不要去巡山~~')
    } else if (homeInfo.huntType === 0) {
      if (homeInfo.countHuntsLeft() > 0) panel.controller.showHomeHuntView()
      else showTip('狩猎次数已用完')
    } else if (homeInfo.huntTime <= getNow()) {
      sendOnce(panel, makeGardenRequest(GardenAction.collectHunt, { button: 'huntBtn' }))
    } else pay(panel, this.offerEarlyReturn)
  }

  /** The price for ending the hunt at once; null if the pet is back, or its price is missing in the tables. */
  private readonly offerEarlyReturn = (): Purchase | null => {
    const { homeInfo } = gameData
    const { huntTime } = homeInfo
    const secondsLeft = huntTime - getNow()
    const [secondsPerStep = 0, diamondsPerStep = 0] = this.petInfo?.timePrice ?? []
    if (homeInfo.huntType === 0 || secondsLeft <= 0 || secondsPerStep <= 0) return null
    const price = Math.ceil(secondsLeft / secondsPerStep) * diamondsPerStep
    const getTip = () => {
      // Only a successful purchase moves the end of the hunt back, not a pet that has returned by itself.
      const isShortened = homeInfo.huntType > 0 && homeInfo.huntTime < huntTime
      return isShortened ? getText('HomePanel.text9') : null
    }
    return {
      price,
      question: `是否花费${price}钻石立刻完成狩猎。`,
      noAlertKey: facade.noAlertUtils.HOME_HUNT_SPEED,
      ...makeGardenRequest(GardenAction.finishHunt, { button: 'huntBtn', getTip }),
    }
  }
}

/** The tip for a player who has stroked his egg; null if the server has refused it. */
function describeStroke(lastStroke: number) {
  const { homeInfo, allTemplates } = gameData
  if (homeInfo.caressTime === lastStroke) return null
  const strokesLeft = allTemplates.homeTemplateList.MAX_CARESS_COUNT - homeInfo.caressNum
  return strokesLeft > 0 ? `抚摸成功，还需${strokesLeft}次唤醒灵宠` : '抚摸成功，灵宠醒了哦~'
}

function countFood() {
  const { itemInfoList, allTemplates } = gameData
  return itemInfoList.getCountByTempId(allTemplates.homePetTemplateList.FOOD_TEMPLATE_ID)
}

function showTip(text: string) {
  facade.tipsManager.quickTip.show(text)
}
