import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { ScoreRankItem } from '../../../ui/common/ScoreRankItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The `place` of each encouragement (鼓舞): 1 raises the attack, 2 the defence, 3 the health. */
const ENCOURAGEMENTS = [1, 2, 3] as const
const WAR_SIDES = [1, 2] as const
/** Position of the view with both clubs. `fromRight` is its distance from the right edge of the window. */
const TEAM_VIEW_POSITION = { fromRight: 813, y: 280 }
/** The character hands in his crystal when he is this close to a hand-in point of his side. */
const HAND_IN_DISTANCE = 200
/** The character does not walk to hand-in points that are farther away. */
const MAX_WALK_DISTANCE = 10_000
/** States of the skill pad. While a crystal is carried, its large button leads to the hand-in point. */
const SkillPadState = { fighting: 0, carryingCrystal: 1 }
const CRYSTAL_LOST = '水晶已掉落'

/**
 * The follow panel of the club war (家族大战). It shows the best players, the scores of both clubs and their
 * encouragements. It also hands in the crystal that the player carries.
 */
export class JiazuWarFollowPanel extends FollowPanel {
  private readonly war = gameData.warDatas.jiazuWarInfo
  private readonly rows = new RowList(this, 'rankPanel', {
    make: () => new ScoreRankItem(),
    fill: (row, player: (typeof this.war.players)[number]) => row.setData(player),
  })
  /** Whether the player carried a crystal at the last change of his buffs. */
  private hadCrystal = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdClubWarFollowPanel.ExportJson')
    this.setTexts({ titleLabel: '前5名有丰富奖励', 'teamInfoView/inspireBtn': '鼓舞' })
    this.find('teamInfoView').setPosition(
      gameData.winWidth - TEAM_VIEW_POSITION.fromRight,
      TEAM_VIEW_POSITION.y,
    )
    this.onPress({ 'teamInfoView/inspireBtn': () => controller.showJiazuWarGuwuPanel() })
    this.own({ dispose: () => gameData.skillItemList.setState(SkillPadState.fighting) })
    this.follow(this.war, EventNames.war_jiazu_infoUpdate, this.jiazuInfoUpdate)
    this.follow(this.war, EventNames.war_jiazu_guwuUpdate, this.jiazuGuwuUpdate)
    const { scenePlayerList } = controller.sceneInfo
    this.follow(scenePlayerList, EventNames.sceneInfo_selfInfo, this.addSelfHandler)
    this.follow(facade.dispatcher, EventNames.sceneInfo_defaultSkillClick, this.defaultClickHandler)
    this.followTimeLeft()
    this.jiazuInfoUpdate()
    this.jiazuGuwuUpdate()
    this.addSelfHandler()
  }

  /** Lets the exit button count down to the end of the war. */
  private followTimeLeft() {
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

  /** While the player carries a crystal, a buff prevents him from gathering another one. */
  private get hasCrystal() {
    return this.self !== null && !this.self.buffInfo.getCanCollect()
  }

  // ---- scores and encouragements

  private jiazuInfoUpdate() {
    const { clubs, players, selfRank, selfScore } = this.war
    this.setTexts({
      myRankLabel: selfRank,
      myNameLabel: gameData.selfPlayerInfo?.nick,
      myScoreLabel: selfScore,
    })
    this.rows.show(players)
    for (const side of WAR_SIDES) {
      const club = clubs.get(side)
      if (club) this.setTexts({ [`teamInfoView/scoreLabel${side}`]: club.score })
    }
  }

  /** Shows the levels of all encouragements (鼓舞). */
  private jiazuGuwuUpdate() {
    const { personGuwuInfo: own, jiazuGuwu1Info: ofClub1, jiazuGuwu2Info: ofClub2 } = this.war
    for (const place of ENCOURAGEMENTS) {
      const index = place - 1
      this.setTexts({
        [`teamInfoView/myLevelLabel${place}`]: `Lv.${own[index]!.level}`,
        [`teamInfoView/levelLabel1${place}`]: `Lv.${ofClub1[index]!.level}`,
        [`teamInfoView/levelLabel2${place}`]: `Lv.${ofClub2[index]!.level}`,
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

  /** Hands in the crystal as soon as the character passes a hand-in point. */
  private selfMoveHandler() {
    if (this.war.hasCollectSubmit || !this.hasCrystal) return
    const nearest = this.findNearestPoint()
    if (nearest && nearest.distance < HAND_IN_DISTANCE) this.handInCrystal()
  }

  /** Hands in the player's crystal. `hasCollectSubmit` prevents a second request until the server has answered. */
  private handInCrystal() {
    const { war } = this
    war.hasCollectSubmit = true
    this.controller.warMessageSender.sendJiazuSubmit()
    facade.messageManager.requests.add('crystal', () => {
      war.hasCollectSubmit = false
    })
  }

  private buffUpdateHandler() {
    if (!this.self) return
    const { hasCrystal } = this
    const wasLost = this.hadCrystal && !hasCrystal && !this.war.hasCollectSubmit
    if (wasLost) facade.tipsManager.quickTip.show(CRYSTAL_LOST)
    this.hadCrystal = hasCrystal
    gameData.skillItemList.setState(hasCrystal ? SkillPadState.carryingCrystal : SkillPadState.fighting)
    this.controller.updateSkillPad()
  }

  /** Called for a press on the skill pad's large button. A character with a crystal then walks to hand it in. */
  private defaultClickHandler() {
    const nearest = this.hasCrystal ? this.findNearestPoint() : undefined
    if (!nearest || nearest.distance >= MAX_WALK_DISTANCE) return
    const { walkTester } = this.controller.sceneModule
    const needsDoubleTapToStop = true
    walkTester.walkToPoint(gameData.currentMapId, nearest.point, 0, null, needsDoubleTapToStop)
  }

  /** The nearest hand-in point of the player's side, with its distance. */
  private findNearestPoint() {
    const ownPos = this.self!.getPos()
    const points = this.war.sendPoints.map(point => ({
      point,
      distance: facade.stringUtils.getDistance(ownPos, point),
    }))
    const [nearest] = points.sort((one, other) => one.distance - other.distance)
    return nearest
  }
}
