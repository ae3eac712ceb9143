import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { disableBriefly } from '../../../ui/common/disableBriefly'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { HomeController } from '../HomeController'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { FriendDrawer } from './FriendDrawer'
import { GardenField } from './GardenField'
import { PetNest } from './PetNest'

/** The yield of plain soil, in percent. */
const PLAIN_SOIL_YIELD = 100
/** The buttons that act on the shown garden. */
const GARDEN_BUTTONS = ['landBtn', 'feedBtn', 'huntBtn']
/** Frames for which the garden's buttons are disabled when the server ends a visit. */
const BUTTON_PAUSE_FRAMES = 30

/** The garden panel: the player's own garden, or that of a friend whom he visits. */
export class HomePanel extends QVPanel {
  /** The visited friend's user id, 0 in the player's own garden. */
  private visitedUserId = 0
  /** The friend's garden that is drawn; null for the player's own. The buttons act on the drawn garden. */
  visited: HomeFriendInfo | null = null
  private readonly field = new GardenField(this)
  private readonly nest = new PetNest(this)
  private readonly drawer = new FriendDrawer(this)

  constructor(readonly controller: HomeController) {
    super('homePanel.ExportJson', { closesWithMap: true, hidesWorld: true })
    this.showPicture('bg', 'outPic/homeBg.png')
    this.showPicture('nestImg', 'outPic/home_nest.png')
    this.onPress({
      closeBtn: this.leave,
      shuomingBtn: () => controller.showHomeDescView(),
      liandanBtn: () => controller.showHomeLianDanView(),
      jinjieBtn: () => controller.showHomeJinjieView(),
    })
    const { homeInfo, itemInfoList } = gameData
    this.follow(homeInfo, EventNames.home_infoUpdate, this.initView)
    this.follow(homeInfo, EventNames.home_friendInfoUpdate, this.updateFriends)
    this.follow(homeInfo, EventNames.home_LianDanReward, () => controller.showHomeLianDanRewardView())
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.updateItemCounts)
    // The egg can be stroked again from a certain hour of the day on, so the view is updated every hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.initView)
    this.drawer.update()
    this.initView()
  }

  /** The garden that is shown. */
  get home() {
    return this.visited ?? gameData.homeInfo
  }

  visit(userId: number) {
    if (userId === this.visitedUserId) return
    this.visitedUserId = userId
    this.initView()
  }

  /** Draws the shown garden anew. */
  initView() {
    const visited = gameData.homeInfo.friendInfoTab.get(this.visitedUserId) ?? null
    this.visited = visited
    const { home } = this
    const isVisitOver = this.visitedUserId !== 0 && !visited
    if (isVisitOver) this.endVisit()
    this.showOwner()
    this.showButtons()
    this.showLevel()
    this.showSoilBonus()
    this.setTexts({
      countLabel: getText('HomePanel.text1', home.landAmount),
      todayFlatLabel: visited ? '' : `今日剩余种植：${gameData.homeInfo.countSowingsLeft()}次`,
    })
    this.field.draw()
    this.nest.draw()
  }

  /**
   * Returns to the player's own garden when the visited player is no longer a friend. The buttons pause, so that a
   * press meant for the friend's garden does nothing in the player's own.
   */
  private endVisit() {
    this.visitedUserId = 0
    this.enable(false, ...GARDEN_BUTTONS)
    this.afterFrames(BUTTON_PAUSE_FRAMES, () => {
      this.enable(true, ...GARDEN_BUTTONS)
      this.initView()
    })
  }

  // ---- updates

  private updateFriends() {
    this.drawer.update()
    this.initView()
  }

  private updateItemCounts() {
    if (this.visited) return
    this.reveal(gameData.homeInfo.getLianDanTip(), 'lianDanTipIcon')
    this.nest.showFood()
  }

  /** Returns from a friend's garden to the player's own, or closes the panel. */
  private leave() {
    if (!this.visited) {
      this.dispose()
      return
    }
    this.visit(0)
    // The second tap of a double tap would close the panel.
    disableBriefly(this, 'closeBtn')
  }

  // ---- header

  private showOwner() {
    const { nick, career } = this.visited ?? gameData.selfPlayerInfo ?? { nick: '', career: 1 }
    this.setTexts({ nameLabel: getText('HomePanel.text2', nick) })
    this.find('careerIcon', QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${career}.png`)
  }

  private showButtons() {
    const isOwn = !this.visited
    const { homeInfo, allTemplates } = gameData
    const canImprove = isOwn && homeInfo.landQuality < allTemplates.homeJinjieTemplateList.MAX_QUALITY
    this.reveal(isOwn, 'shuomingBtn', 'liandanBtn')
    this.reveal(isOwn && homeInfo.getLianDanTip(), 'lianDanTipIcon')
    this.reveal(canImprove, 'jinjieBtn')
    this.reveal(canImprove && homeInfo.getCanJinjie(), 'jinJieTipIcon')
    this.find('closeBtn', QVSprite).setFrame(isOwn ? 'icon/ui_backIcon.png' : 'icon/home_back.png')
  }

  /** The table has the total experience at the end of each level. The level begins at the end of the previous one. */
  private showLevel() {
    const { homeLevel, homeExp } = this.home
    const { homeTemplateList } = gameData.allTemplates
    const levelStart = homeTemplateList.getInfoByLevel(homeLevel - 1)?.maxExp ?? 0
    const levelEnd = homeTemplateList.getInfoByLevel(homeLevel)?.maxExp ?? 0
    const gained = Math.max(0, homeExp - levelStart)
    const needed = levelEnd - levelStart
    const isKnownLevel = needed > 0
    this.setTexts({ levelLabel: homeLevel, expCount: isKnownLevel ? `${gained}/${needed}` : '' })
    const percent = isKnownLevel ? Math.floor((gained / needed) * 100) : 0
    this.find('expBar', QVProgressBar).setPercent(percent)
  }

  /** Better soil raises the yield. */
  private showSoilBonus() {
    const soil = gameData.allTemplates.homeJinjieTemplateList.getInfoByQuality(this.home.landQuality)
    const bonus = (soil?.mulriple ?? PLAIN_SOIL_YIELD) - PLAIN_SOIL_YIELD
    this.setTexts({ homeLevelLabel: bonus > 0 ? `+${bonus}%` : '' })
    this.reveal(bonus > 0, 'homeLevelImg')
  }
}
