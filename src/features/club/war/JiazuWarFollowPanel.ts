import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { ScoreRankItem } from '../../../ui/common/ScoreRankItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const PLACES = [1, 2, 3] as const
const SIDES = [1, 2] as const
/** Position of the team view: x from the right edge of the window, y from the bottom of the panel. */
const TEAM_VIEW_PLACE = { right: 813, y: 280 }
/** Distance in points at which a crystal is handed in, and the longest way that the character walks for it. */
const HAND_IN_DISTANCE = 200
const MAX_WALK_DISTANCE = 10_000
/** States of the skill pad. While a crystal is carried, its large button leads to the hand-in point. */
const SkillState = { fights: 0, carries: 1 }
const LOST = '水晶已掉落'

/**
 * The follow panel of the club war: the best players, the scores of both clubs, and the crystal that the player
 * carries.
 */
export class JiazuWarFollowPanel extends FollowPanel {
  private readonly war = gameData.warDatas.jiazuWarInfo
  private readonly rows = new RowList(this, 'rankPanel', {
    make: () => new ScoreRankItem(),
    fill: (row, player: (typeof this.war.players)[number]) => row.setData(player),
  })
  private hadCrystal = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdClubWarFollowPanel.ExportJson')
    this.setTexts({ titleLabel: '前5名有丰富奖励', 'teamInfoView/inspireBtn': '鼓舞' })
    this.find('teamInfoView').setPosition(gameData.winWidth - TEAM_VIEW_PLACE.right, TEAM_VIEW_PLACE.y)
    this.onPress({ 'teamInfoView/inspireBtn': () => controller.showJiazuWarGuwuPanel() })
    this.own({ dispose: () => gameData.skillItemList.setState(SkillState.fights) })
    this.follow(this.war, EventNames.war_jiazu_infoUpdate, this.jiazuInfoUpdate)
    this.follow(this.war, EventNames.war_jiazu_guwuUpdate, this.jiazuGuwuUpdate)
    const { scenePlayerList } = controller.sceneInfo
    this.follow(scenePlayerList, EventNames.sceneInfo_selfInfo, this.addSelfHandler)
    this.follow(facade.dispatcher, EventNames.sceneInfo_defaultSkillClick, this.defaultClickHandler)
    this.followTime()
    this.jiazuInfoUpdate()
    this.jiazuGuwuUpdate()
    this.addSelfHandler()
  }

  /** There are two wars in an evening. The exit button counts down to the end of the current one. */
  private followTime() {
    const { currentCopyInfo } = gameData.copyInfo
    if (!currentCopyInfo) return
    this.follow(currentCopyInfo, EventNames.copy_timeUpdate, () =>
      facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, currentCopyInfo.leftTime),
    )
    facade.copyMessageSender.sendTimeUpdate()
  }

  private get self() {
    return this.controller.sceneInfo.scenePlayerList.selfPlayer
  }

  private get hasCrystal() {
    return this.self !== null && !this.self.buffInfo.getCanCollect()
  }

  // ---- scores and inspirations

  private jiazuInfoUpdate() {
    const { clubs, players, selfRank, selfScore } = this.war
    this.setTexts({
      myRankLabel: selfRank,
      myNameLabel: gameData.selfPlayerInfo?.nick,
      myScoreLabel: selfScore,
    })
    this.rows.show(players)
    for (const side of SIDES) {
      const club = clubs.get(side)
      if (club) this.setTexts({ [`teamInfoView/scoreLabel${side}`]: club.score })
    }
  }

  private jiazuGuwuUpdate() {
    const { personGuwuInfo, jiazuGuwu1Info, jiazuGuwu2Info } = this.war
    for (const place of PLACES) {
      const level = (slots: typeof personGuwuInfo) => `Lv.${slots[place - 1]!.level}`
      this.setTexts({
        [`teamInfoView/myLevelLabel${place}`]: level(personGuwuInfo),
        [`teamInfoView/levelLabel1${place}`]: level(jiazuGuwu1Info),
        [`teamInfoView/levelLabel2${place}`]: level(jiazuGuwu2Info),
      })
    }
  }

  // ---- the crystal

  private addSelfHandler() {
    const { self } = this
    if (!self) return
    this.follow(self, EventNames.playerInfo_move, this.selfMoveHandler)
    this.follow(self.buffInfo, EventNames.playerInfo_updateBuff, this.buffUpdateHandler)
    this.buffUpdateHandler()
  }

  /** Hands in the crystal when the character passes a point of his side. */
  private selfMoveHandler() {
    const { war, self } = this
    if (!self || war.hasCollectSubmit || !this.hasCrystal) return
    const distance = this.findNearestPoint()?.distance ?? HAND_IN_DISTANCE
    if (distance >= HAND_IN_DISTANCE) return
    war.hasCollectSubmit = true
    this.controller.warMessageSender.sendJiazuSubmit()
    facade.messageManager.requests.add('crystal', () => {
      war.hasCollectSubmit = false
    })
  }

  private buffUpdateHandler() {
    if (!this.self) return
    const { hasCrystal } = this
    gameData.skillItemList.setState(hasCrystal ? SkillState.carries : SkillState.fights)
    if (this.hadCrystal && !hasCrystal && !this.war.hasCollectSubmit) facade.tipsManager.quickTip.show(LOST)
    this.hadCrystal = hasCrystal
    this.controller.updateSkillPad()
  }

  /** The large button of the skill pad leads the character to the nearest hand-in point. */
  private defaultClickHandler() {
    const nearest = this.hasCrystal ? this.findNearestPoint() : undefined
    if (!nearest || nearest.distance >= MAX_WALK_DISTANCE) return
    const { walkTester } = this.controller.sceneModule
    walkTester.walkToPoint(gameData.currentMapId, nearest.point, 0, null, true)
  }

  /** The nearest hand-in point of the player's side. */
  private findNearestPoint() {
    const place = this.self!.getPos()
    return this.war.sendPoints
      .map(point => ({ point, distance: facade.stringUtils.getDistance(place, point) }))
      .sort((one, other) => one.distance - other.distance)[0]
  }
}
