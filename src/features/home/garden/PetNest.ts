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
import { makeGardenRequest } from '../gardenRequests'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { GardenAction } from '../homeMessages'
import { Egg } from './Egg'
import type { HomePanel } from './HomePanel'

const EGG_ORDER = 2
const PET_ORDER = 3
/** Frames for which a speech bubble is shown. */
const SPEECH_FRAMES = 100
/** X of the feed button and of the food count: beside the hunt button, or without it. */
const FEED_PLACES = { beside: { button: 75, food: 55 }, alone: { button: 130, food: 110 } }
const LEVEL_PLACES = { beforeBar: 75, alone: 138 }
const FEED_WIDGETS = ['feedBtn', 'feedTimeBg', 'feedTimeLabel']
const FOOD_WIDGETS = ['foodTipBg', 'foodCount']
const HUNT_WIDGETS = ['huntTimeBg', 'huntTimeLabel']
const LEVEL_BAR_WIDGETS = ['petLevelBar', 'petLevelBarBg']

/** The pet of the shown garden: first an egg that players stroke, then a pet that eats and hunts. */
export class PetNest {
  private egg: Egg | null = null
  private petInfo: HomePetTemplateInfo | null = null
  private pet: Disposable | null = null
  private hunt: Disposable | null = null
  private speech: Disposable | null = null

  constructor(private readonly panel: HomePanel) {
    panel.reveal(false, 'petChatBg', 'petChatLabel')
    panel.onPress({ feedBtn: () => this.pressFeedButton(), huntBtn: () => this.pressHuntButton() })
  }

  draw() {
    const { panel } = this
    const { visited } = panel
    const isAwake = this.isAwake()
    const canHunt = !visited && isAwake
    this.hunt = panel.drop(this.hunt)
    this.placeButtons(canHunt)
    this.showPet(isAwake)
    if (canHunt) this.showHunt()
    this.showFeedButton()
    const isHunter = canHunt && gameData.homeInfo.canPetHunt()
    panel.setTexts({ todayHuntLabel: isHunter ? `今日剩余狩猎：${gameData.homeInfo.getHuntsLeft()}次` : '' })
  }

  /** Shows how much food the player has for his own pet, and highlights the button while there is some. */
  showFood() {
    const { panel } = this
    const isOwnPet = !panel.visited && this.isAwake()
    const food = isOwnPet ? gameData.homeInfo.countPetFood() : 0
    panel.reveal(food > 0, ...FOOD_WIDGETS)
    panel.setTexts({ foodCount: food })
    if (isOwnPet) lightBox(panel, 'feedBtn', food > 0)
  }

  private isAwake() {
    return this.panel.home.caressNum >= gameData.allTemplates.homeTemplateList.MAX_CARESS_COUNT
  }

  // ---- egg and pet

  private showPet(isAwake: boolean) {
    const { panel } = this
    const { homePet, feedNum } = panel.home
    const { homePetTemplateList } = gameData.allTemplates
    const row = (isAwake && homePetTemplateList.getInfoByLevel(homePet)) || null
    if (!isAwake) this.egg ??= this.addEgg()
    if (this.egg) this.egg.visible = !isAwake
    this.setPetInfo(row)

    const isGrowing = row !== null && row.level < homePetTemplateList.MAX_LEVEL
    const { level = 0, minExp = 0, maxExp = 0 } = row ?? {}
    const gained = feedNum - minExp
    const needed = maxExp - minExp
    panel.reveal(row !== null, 'petLevelLabel')
    panel.reveal(isGrowing, ...LEVEL_BAR_WIDGETS)
    panel.setTexts({ petLevelLabel: `Lv.${level}`, petExpLabel: isGrowing ? `${gained}/${needed}` : '' })
    panel.find('petLevelLabel').x = isGrowing ? LEVEL_PLACES.beforeBar : LEVEL_PLACES.alone
    if (isGrowing) panel.find('petLevelBar', QVProgressBar).setPercent(Math.floor((gained / needed) * 100))
  }

  private addEgg() {
    const egg = this.panel.addOwn(new Egg(), EGG_ORDER)
    onClick(egg, () => this.say('再动手我就出来打你哟！'), this)
    return egg
  }

  private setPetInfo(row: HomePetTemplateInfo | null) {
    if (row === this.petInfo) return
    this.petInfo = row
    this.pet = this.panel.drop(this.pet)
    if (!row || row.effectId <= 0) return
    const { pos, scale } = row
    this.pet = showEffect(this.panel, 'nestImg', row.effectId, { ...pos, scale, zOrder: PET_ORDER })
  }

  /** Shows a speech bubble for a moment. */
  private say(text: string) {
    const { panel } = this
    panel.setTexts({ petChatLabel: text })
    panel.reveal(true, 'petChatBg', 'petChatLabel')
    panel.drop(this.speech)
    this.speech = panel.afterFrames(SPEECH_FRAMES, () => panel.reveal(false, 'petChatBg', 'petChatLabel'))
  }

  // ---- feeding and stroking

  private placeButtons(canHunt: boolean) {
    const { panel } = this
    const { button, food } = canHunt ? FEED_PLACES.beside : FEED_PLACES.alone
    panel.reveal(canHunt, 'huntBtn')
    panel.reveal(canHunt && gameData.homeInfo.canPetHunt(), ...HUNT_WIDGETS)
    if (!canHunt) lightBox(panel, 'huntBtn', false)
    // The highlight does not move with its button.
    if (panel.find('feedBtn').x !== button) lightBox(panel, 'feedBtn', false)
    for (const name of FEED_WIDGETS) panel.find(name).x = button
    for (const name of FOOD_WIDGETS) panel.find(name).x = food
  }

  private showFeedButton() {
    const { panel } = this
    const { visited, home } = panel
    const { MAX_OTHER_HELP_FEED, MAX_CARESS_COUNT } = gameData.allTemplates.homeTemplateList
    const isAwake = this.isAwake()
    const isShown = !visited || visited.getCanFeed()
    panel.reveal(isShown, ...FEED_WIDGETS)
    panel.find('feedBtn', QVSprite).setFrame(isAwake ? 'icon/home_weiyang.png' : 'icon/home_fumo.png')
    panel.setTexts({
      feedTimeLabel: isAwake
        ? `好友喂${MAX_OTHER_HELP_FEED - home.ohterHelpFeedCount}次`
        : `还需抚摸${MAX_CARESS_COUNT - home.caressNum}次`,
    })
    this.showFood()
    if (visited) lightBox(panel, 'feedBtn', isShown)
    else if (!isAwake) lightBox(panel, 'feedBtn', gameData.homeInfo.getCanCaress())
  }

  private pressFeedButton() {
    const { visited } = this.panel
    if (visited) this.careForFriendsPet(visited)
    else if (this.isAwake()) this.feed()
    else this.stroke()
  }

  private careForFriendsPet({ userId }: HomeFriendInfo) {
    const { panel } = this
    const request = { argument: userId, button: 'feedBtn' }
    if (this.isAwake()) {
      if (sendOnce(panel, makeGardenRequest(GardenAction.feedFriendPet, request)))
        this.say('明天再来喂我哟~~')
      return
    }
    const getTip = () => (gameData.homeInfo.caressList.has(userId) ? '你调戏了别人家的灵宠蛋' : null)
    const isSent = sendOnce(panel, makeGardenRequest(GardenAction.caressFriendPet, { ...request, getTip }))
    if (isSent) this.say('我主人不在家，别动手动脚')
  }

  private feed() {
    const food = countFood()
    if (food > 0) {
      const isSent = sendOnce(
        this.panel,
        makeGardenRequest(GardenAction.feedPet, { argument: food, button: 'feedBtn' }),
      )
      if (isSent && gameData.homeInfo.countPetFood() > 0) this.say('好好吃~~~')
    } else {
      showTip('没有口粮了哦')
      this.say('饿死朕了，快来喂我！')
    }
  }

  private stroke() {
    const { homeInfo, allTemplates } = gameData
    const { caressTime } = homeInfo
    const getTip = () => {
      if (homeInfo.caressTime === caressTime) return null
      const left = allTemplates.homeTemplateList.MAX_CARESS_COUNT - homeInfo.caressNum
      return left > 0 ? `抚摸成功，还需${left}次唤醒灵宠` : '抚摸成功，灵宠醒了哦~'
    }
    if (homeInfo.getCanCaress())
      sendOnce(this.panel, makeGardenRequest(GardenAction.caressPet, { button: 'feedBtn', getTip }))
    else showTip('邀请好友帮你抚摸宝宝吧！')
    this.say('主人主人，快邀请好友一起抚摸我吧！')
  }

  // ---- hunting

  private showHunt() {
    const { panel } = this
    const { homeInfo } = gameData
    panel.grey(!homeInfo.canPetHunt(), 'huntBtn')
    if (homeInfo.huntType > 0) {
      this.hunt = panel.eachFrame(this.huntTick)
      this.huntTick()
      return
    }
    const left = homeInfo.getHuntsLeft()
    panel.find('huntBtn', QVSprite).setFrame('icon/home_shoulie.png')
    panel.setTexts({ huntTimeLabel: `可狩猎${left}次` })
    lightBox(panel, 'huntBtn', homeInfo.canPetHunt() && left > 0)
  }

  private readonly huntTick = () => {
    const { panel } = this
    const left = gameData.homeInfo.huntTime - getNow()
    const isBack = left <= 0
    panel.setTexts({ huntTimeLabel: isBack ? '狩猎完成' : gameData.serverTime.secondsToDateString(left) })
    panel.find('huntBtn', QVSprite).setFrame(isBack ? 'icon/home_shouhuo.png' : 'icon/home_shoulie.png')
    lightBox(panel, 'huntBtn', isBack)
    if (isBack) this.hunt = panel.drop(this.hunt)
  }

  private pressHuntButton() {
    const { panel } = this
    const { homeInfo } = gameData
    if (!homeInfo.canPetHunt()) {
      showTip('仙园2级可狩猎!')
      this.say('银家还小，不要去巡山~~')
    } else if (homeInfo.huntType === 0) {
      if (homeInfo.getHuntsLeft() > 0) panel.controller.showHomeHuntView()
      else showTip('狩猎次数已用完')
    } else if (homeInfo.huntTime <= getNow()) {
      sendOnce(panel, makeGardenRequest(GardenAction.collectHunt, { button: 'huntBtn' }))
    } else pay(panel, this.offerReturn)
  }

  /** The price for ending the hunt at once; null if the pet is back, or its price is missing in the tables. */
  private readonly offerReturn = (): Purchase | null => {
    const { homeInfo } = gameData
    const left = homeInfo.huntTime - getNow()
    const [step = 0, each = 0] = this.petInfo?.timePrice ?? []
    if (homeInfo.huntType === 0 || left <= 0 || step <= 0) return null
    const price = Math.ceil(left / step) * each
    const { huntTime } = homeInfo
    // Only a successful purchase moves `huntTime` back, not a pet that has returned by itself.
    const getTip = () =>
      homeInfo.huntType > 0 && homeInfo.huntTime < huntTime ? getText('HomePanel.text9') : null
    return {
      price,
      question: `是否花费${price}钻石立刻完成狩猎。`,
      noAlertKey: facade.noAlertUtils.HOME_HUNT_SPEED,
      ...makeGardenRequest(GardenAction.finishHunt, { button: 'huntBtn', getTip }),
    }
  }
}

function countFood() {
  const { itemInfoList, allTemplates } = gameData
  return itemInfoList.getCountByTempId(allTemplates.homePetTemplateList.FOOD_TEMPLATE_ID)
}

function showTip(text: string) {
  facade.tipsManager.quickTip.show(text)
}
