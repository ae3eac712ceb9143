import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { HomeController } from '../HomeController'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { FriendDrawer } from './FriendDrawer'
import { GardenField } from './GardenField'
import { PetNest } from './PetNest'

const PLAIN_SOIL = 100
/** What is done in the shown garden. */
const TOOLS = ['landBtn', 'feedBtn', 'huntBtn']
/** Half a second, in frames. */
const SURPRISE = 30

/** The player's garden, or that of a friend whom he visits. */
export class HomePanel extends QVPanel {
  /** The friend's user id; 0 at home. */
  private visitedId = 0
  /** Whose garden was drawn, for which a press is meant; nobody at home. */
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
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.updateItems)
    // The egg wants to be stroked again from some full hour on.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, this.initView)
    this.drawer.update()
    this.initView()
  }

  /** What is shown. */
  get home() {
    return this.visited ?? gameData.homeInfo
  }

  visit(userId: number) {
    if (userId === this.visitedId) return
    this.visitedId = userId
    this.initView()
  }

  initView() {
    const visited = gameData.homeInfo.friendInfoTab.get(this.visitedId) ?? null
    this.visited = visited
    const { home } = this
    if (!visited && this.visitedId !== 0) this.comeHome()
    this.showOwner()
    this.showButtons()
    this.showLevel()
    this.setTexts({
      countLabel: getText('HomePanel.text1', home.landAmount),
      levelLabel: home.homeLevel,
      todayFlatLabel: visited ? '' : `今日剩余种植：${gameData.homeInfo.getPlantsLeft()}次`,
    })
    this.field.draw()
    this.nest.draw()
  }

  /**
   * The neighbour is none any more. He is not visited again when he comes back, and what a finger wants of his garden is
   * not done in the player's own.
   */
  private comeHome() {
    this.visitedId = 0
    this.enable(false, ...TOOLS)
    this.afterFrames(SURPRISE, () => {
      this.enable(true, ...TOOLS)
      this.initView()
    })
  }

  // ---- news

  private updateFriends() {
    this.drawer.update()
    this.initView()
  }

  private updateItems() {
    if (this.visited) return
    this.reveal(gameData.homeInfo.getLianDanTip(), 'lianDanTipIcon')
    this.nest.showFood()
  }

  /** From a friend's garden the way leads home first. */
  private leave() {
    if (this.visited) this.visit(0)
    else this.dispose()
  }

  // ---- what stands above the garden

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

  /** Levels are written down by the experience in all at which they end. */
  private showLevel() {
    const { homeLevel, homeExp, landQuality } = this.home
    const { homeTemplateList, homeJinjieTemplateList } = gameData.allTemplates
    const start = homeTemplateList.getInfoByLevel(homeLevel - 1)?.maxExp ?? 0
    const end = homeTemplateList.getInfoByLevel(homeLevel)?.maxExp ?? 0
    const [gained, needed] = [Math.max(0, homeExp - start), end - start]
    this.setTexts({ expCount: needed > 0 ? `${gained}/${needed}` : '' })
    this.find('expBar', QVProgressBar).setPercent(needed > 0 ? Math.floor((gained / needed) * 100) : 0)

    const bonus = (homeJinjieTemplateList.getInfoByQuality(landQuality)?.mulriple ?? PLAIN_SOIL) - PLAIN_SOIL
    this.setTexts({ homeLevelLabel: bonus > 0 ? `+${bonus}%` : '' })
    this.reveal(bonus > 0, 'homeLevelImg')
  }
}
