import type { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { Node } from '../../engine/Node'
import { TitleShowView } from '../../features/player/TitleShowView'
import type { QVLabel } from '../../ui/widgets/QVLabel'
import type { QVSprite } from '../../ui/widgets/QVSprite'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { RoleNameView } from './RoleNameView'

const LINE_HEIGHT = 22
const TITLE_OFFSET_Y = 15
/** From either end of the name to the middle of the icon beside it, in pixels. */
const TEAM_ICON_GAP = 10
const BOND_ICON_GAP = 20
const TEAM_ICON_SCALE = 0.6

// The score of an event, with its icon on the left
const SCORE_LABEL_OFFSET_X = -15
const SCORE_ICON_OFFSET_X = -40
const SCORE_OFFSET_Y = 5

/** The lowest value of `marryType`. It has the first marriage icon, all others have the second one. */
const PLAIN_MARRIAGE = 1
/** The value of `oathType` that has the first oath icon. All others have the second one. */
const BLOOD_OATH = 3

// Numbers of the flag pictures, by the player's team (`warState`)
const MELEE_FLAG_BY_TEAM: Readonly<Record<number, number>> = { 1: 1, 2: 2, 3: 3 }
const CLUB_WAR_FLAG_BY_TEAM: Readonly<Record<number, number>> = { 1: 1, 2: 3 }

/** In the merchant event, other players see a merchant's goods only if he has more than this. */
const MAX_HIDDEN_GOODS = 500

/** The lines over a player, from bottom to top: HP bar, name with icons, club (guild), event score, title. */
export class PlayerNameView extends RoleNameView {
  private _clubLabel: QVLabel | null = null
  private _titleView: TitleShowView | null = null
  private _campIcon: QVSprite | null = null
  private _marryIcon: QVSprite | null = null
  private _oathIcon: QVSprite | null = null
  private _scoreIcon: QVSprite | null = null
  private _scoreLabel: QVLabel | null = null

  // Parts to be updated with the next frame.
  private _clubFlag = true
  private _titleFlag = true
  private _campFlag = true
  private areBondIconsDirty = true

  /** The score list of the event that the player is in. */
  private eventScores: EventDispatcher | null = null

  constructor(
    protected override readonly _roleInfo: ScenePlayerInfo,
    container: Node,
  ) {
    super(_roleInfo, container)
    _roleInfo.figureInfo.addEventListener(EventNames.playerInfo_club, this.clubNameHandler, this)
    _roleInfo.addEventListener(EventNames.playerInfo_titleChange, this.titleChangeHandler, this)
    this.listenToScores()
  }

  /** Also updates the icons for marriage and sworn brotherhood, which the server sends together with the name. */
  override setNameDirty() {
    super.setNameDirty()
    this.areBondIconsDirty = true
  }

  override setOpacity(value: number) {
    super.setOpacity(value)
    this._titleView?.setOpacity(value)
  }

  override dispose() {
    const { _roleInfo } = this
    _roleInfo.figureInfo.removeEventListener(EventNames.playerInfo_club, this.clubNameHandler, this)
    _roleInfo.removeEventListener(EventNames.playerInfo_titleChange, this.titleChangeHandler, this)
    this.eventScores?.removeEventListener(EventNames.war_tgps_info, this.tgpsInfoUpdate, this)
    this.eventScores?.removeEventListener(EventNames.war_wushen_info, this.wszbInfoUpdate, this)
    this._clubLabel?.dispose()
    this._titleView?.dispose()
    for (const icon of [this._campIcon, this._marryIcon, this._oathIcon]) icon?.dispose()
    this.hideScore()
    super.dispose()
  }

  protected override updateLabels() {
    super.updateLabels()
    if (this._clubFlag) this.updateClubName()
    if (this._titleFlag) this.updateTitle()
    if (this._campFlag) this.updateCampIcon()
    if (this.areBondIconsDirty) this.updateBondIcons()
  }

  /** Stacks the lines from bottom to top. A line that is hidden again keeps its space. */
  protected override updateLabelPos() {
    const x = this._posX
    let y = this._posY
    if (this._hpBar) {
      this._hpBar.move(x, y)
      y += LINE_HEIGHT
    }
    if (this._nameLabel) {
      this._nameLabel.setPosition(x, y)
      this.placeIconsBesideName(this._nameLabel.width, y)
      y += LINE_HEIGHT
    }
    if (this._clubLabel) {
      this._clubLabel.setPosition(x, y)
      y += LINE_HEIGHT
    }
    if (this._scoreIcon) {
      this._scoreLabel?.setPosition(x + SCORE_LABEL_OFFSET_X, y + SCORE_OFFSET_Y)
      this._scoreIcon.setPosition(x + SCORE_ICON_OFFSET_X, y + SCORE_OFFSET_Y)
      y += LINE_HEIGHT
    }
    this._titleView?.move(x, y + TITLE_OFFSET_Y)
  }

  private placeIconsBesideName(nameWidth: number, y: number) {
    const nameStart = this._posX - nameWidth / 2
    const nameEnd = this._posX + nameWidth / 2
    this._campIcon?.setPosition(nameStart - TEAM_ICON_GAP, y)
    this._marryIcon?.setPosition(nameStart - BOND_ICON_GAP, y)
    this._oathIcon?.setPosition(nameEnd + BOND_ICON_GAP, y)
  }

  // ---- club and title

  private clubNameHandler() {
    this._clubFlag = true
    this._posDirty = true
  }

  private titleChangeHandler() {
    this._titleFlag = true
    this._posDirty = true
  }

  private updateClubName() {
    this._clubFlag = false
    const { clubName } = this._roleInfo.figureInfo
    const { copyTemplateList } = gameData.allTemplates
    if (!clubName || !copyTemplateList.isShowClubName(gameData.copyInfo.currentId)) {
      this._clubLabel?.removeFromParent()
      return
    }
    this._clubLabel ??= this.addLabel()
    this._clubLabel.color = ColorType.lightGreen
    this._clubLabel.text = getText('scene.nameWord1') + clubName
    if (!this._clubLabel.parent) this._container.addChild(this._clubLabel)
  }

  private updateTitle() {
    this._titleFlag = false
    const { currentTitleId } = this._roleInfo
    const { copyTemplateList } = gameData.allTemplates
    if (currentTitleId <= 0 || !copyTemplateList.isShowTitle(gameData.copyInfo.currentId)) {
      this._titleView?.hide()
      return
    }
    this._titleView ??= new TitleShowView(currentTitleId, this._container)
    this._titleView.setTitileId(currentTitleId)
    this._titleView.setOpacity(this.opacity)
    this._titleView.show()
  }

  // ---- icons beside the name: the team in battles, else marriage and sworn brotherhood

  private updateCampIcon() {
    this._campFlag = false
    const flag = this.findTeamFlag()
    if (flag === undefined) return
    this._campIcon = this.addIcon(`flag/ui_campFlag${flag}.png`)
    this._campIcon.setScale(TEAM_ICON_SCALE)
  }

  private findTeamFlag() {
    const { DALUANDOU_COPYID, JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    switch (gameData.copyInfo.currentId) {
      case DALUANDOU_COPYID:
        return MELEE_FLAG_BY_TEAM[this._roleInfo.warState]
      case JIAZUWAR_COPYID:
        return CLUB_WAR_FLAG_BY_TEAM[this._roleInfo.warState]
      default:
        return undefined
    }
  }

  private updateBondIcons() {
    this.areBondIconsDirty = false
    this._marryIcon = this.removeIcon(this._marryIcon)
    this._oathIcon = this.removeIcon(this._oathIcon)
    if (this._campIcon) return
    const { isMarry, marryType, isOath, oathType } = this._roleInfo.figureInfo
    if (isMarry !== 0) {
      const grade = marryType === PLAIN_MARRIAGE ? 1 : 2
      this._marryIcon = this.addIcon(`sceneIcon/ui_marryNameIcon${grade}.png`)
    }
    if (isOath !== 0) {
      const grade = oathType === BLOOD_OATH ? 1 : 2
      this._oathIcon = this.addIcon(`sceneIcon/ui_oathNameIcon${grade}.png`)
    }
  }

  private addIcon(frame: string) {
    this._posDirty = true
    const icon = facade.displayFactory.newQVSprite()
    icon.setFrame(frame)
    this.iconContainer.addChild(icon)
    return icon
  }

  private removeIcon(icon: QVSprite | null) {
    this._posDirty = true
    icon?.dispose()
    return null
  }

  // ---- the score in an event

  private listenToScores() {
    const { currentMapId, copyInfo, allTemplates, warDatas } = gameData
    if (!warDatas) return
    const { TGPS_COPYID, WUSHEN_COPYID, WUSHEN_MAPID_SHILIAN } = allTemplates.copyTemplateList
    const isMerchantEvent = copyInfo.currentId === TGPS_COPYID
    const isWarOfGods = copyInfo.currentId === WUSHEN_COPYID && currentMapId !== WUSHEN_MAPID_SHILIAN
    if (isMerchantEvent) {
      this.eventScores = warDatas.tgpsInfo
      this.eventScores.addEventListener(EventNames.war_tgps_info, this.tgpsInfoUpdate, this)
      this.tgpsInfoUpdate()
    } else if (isWarOfGods) {
      this.eventScores = warDatas.wuShenInfo
      this.eventScores.addEventListener(EventNames.war_wushen_info, this.wszbInfoUpdate, this)
      this.wszbInfoUpdate()
    }
  }

  /** The player's goods in the merchant event (天宫跑商). */
  private tgpsInfoUpdate() {
    const id = this._roleInfo.getObjId()
    const isSelf = id === gameData.selfPlayerInfo?.userId
    const goods = gameData.warDatas.tgpsInfo.infoList.get(id)
    if (goods !== undefined && (isSelf || goods > MAX_HIDDEN_GOODS)) {
      this.showScore('sceneIcon/silverIcon.png', goods)
    } else this.hideScore()
  }

  /** The player's score in the war of gods (武神争霸). */
  private wszbInfoUpdate() {
    const score = gameData.warDatas.wuShenInfo.itemList.get(this._roleInfo.getObjId())?.score
    if (score) this.showScore('sceneIcon/swordIcon.png', score)
    else this.hideScore()
  }

  private showScore(iconFrame: string, score: number) {
    this._scoreIcon ??= this.addIcon(iconFrame)
    this._scoreLabel ??= this.makeScoreLabel()
    this._scoreLabel.text = `x${score}`
  }

  private hideScore() {
    this._scoreIcon = this.removeIcon(this._scoreIcon)
    this._scoreLabel?.dispose()
    this._scoreLabel = null
  }

  private makeScoreLabel() {
    const label = this.addLabel()
    label.setAnchorPoint(0, 0.5)
    return label
  }
}
