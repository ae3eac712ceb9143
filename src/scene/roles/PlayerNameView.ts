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

const PLAIN_MARRIAGE = 1
const BLOOD_OATH = 3
/** In the merchant event, players with more goods than this are marked as worth robbing. */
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
  private areBondsDirty = true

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

  /** Marriage and sworn brotherhood are sent together with the name. */
  override setNameDirty() {
    super.setNameDirty()
    this.areBondsDirty = true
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
    this.showScore('', null)
    super.dispose()
  }

  protected override updateLabels() {
    super.updateLabels()
    if (this._clubFlag) this.updateClubName()
    if (this._titleFlag) this.updateTitle()
    if (this._campFlag) this.updateCampIcon()
    if (this.areBondsDirty) this.updateBondIcons()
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
      this.placeIcons(this._nameLabel.width / 2, y)
      y += LINE_HEIGHT
    }
    if (this._clubLabel) {
      this._clubLabel.setPosition(x, y)
      y += LINE_HEIGHT
    }
    if (this._scoreIcon) {
      this._scoreLabel?.setPosition(x - 15, y + 5)
      this._scoreIcon.setPosition(x - 40, y + 5)
      y += LINE_HEIGHT
    }
    this._titleView?.move(x, y + TITLE_OFFSET_Y)
  }

  private placeIcons(halfName: number, y: number) {
    const x = this._posX
    this._campIcon?.setPosition(x - halfName - TEAM_ICON_GAP, y)
    this._marryIcon?.setPosition(x - halfName - BOND_ICON_GAP, y)
    this._oathIcon?.setPosition(x + halfName + BOND_ICON_GAP, y)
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
    if (!gameData.allTemplates.copyTemplateList.isShowClubName(gameData.copyInfo.currentId) || !clubName) {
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
    this._campIcon = this.updateIcon(this._campIcon, `flag/ui_campFlag${flag}.png`)
    this._campIcon?.setScale(TEAM_ICON_SCALE)
  }

  private findTeamFlag() {
    const { DALUANDOU_COPYID, JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    const { warState } = this._roleInfo
    switch (gameData.copyInfo.currentId) {
      case DALUANDOU_COPYID:
        return [1, 2, 3].find(flag => flag === warState)
      case JIAZUWAR_COPYID:
        return { 1: 1, 2: 3 }[warState]
      default:
        return undefined
    }
  }

  private updateBondIcons() {
    this.areBondsDirty = false
    const { isMarry, marryType, isOath, oathType } = this._roleInfo.figureInfo
    const hasRoom = !this._campIcon
    const marriage = marryType === PLAIN_MARRIAGE ? 1 : 2
    const oath = oathType === BLOOD_OATH ? 1 : 2
    this._marryIcon = this.updateIcon(
      this._marryIcon,
      hasRoom && isMarry !== 0 && `sceneIcon/ui_marryNameIcon${marriage}.png`,
    )
    this._oathIcon = this.updateIcon(
      this._oathIcon,
      hasRoom && isOath !== 0 && `sceneIcon/ui_oathNameIcon${oath}.png`,
    )
  }

  /** `frame` is the icon's picture; false removes the icon. */
  private updateIcon(sign: QVSprite | null, frame: string | false) {
    this._posDirty = true
    if (!frame) {
      sign?.dispose()
      return null
    }
    const shown = sign ?? facade.displayFactory.newQVSprite()
    shown.setFrame(frame)
    if (!shown.parent) this.iconContainer.addChild(shown)
    return shown
  }

  // ---- the score in an event

  private listenToScores() {
    const { currentMapId, copyInfo, allTemplates, warDatas } = gameData
    const { TGPS_COPYID, WUSHEN_COPYID, WUSHEN_MAPID_SHILIAN } = allTemplates.copyTemplateList
    if (!warDatas) return
    if (copyInfo.currentId === TGPS_COPYID) {
      this.eventScores = warDatas.tgpsInfo
      this.eventScores.addEventListener(EventNames.war_tgps_info, this.tgpsInfoUpdate, this)
      this.tgpsInfoUpdate()
    } else if (copyInfo.currentId === WUSHEN_COPYID && currentMapId !== WUSHEN_MAPID_SHILIAN) {
      this.eventScores = warDatas.wuShenInfo
      this.eventScores.addEventListener(EventNames.war_wushen_info, this.wszbInfoUpdate, this)
      this.wszbInfoUpdate()
    }
  }

  /** The player's goods in the merchant event (天宫跑商). */
  private tgpsInfoUpdate() {
    const id = this._roleInfo.getObjId()
    const score = gameData.warDatas.tgpsInfo.infoList.get(id)
    const isScoreShown =
      score !== undefined && (score > MAX_HIDDEN_GOODS || id === gameData.selfPlayerInfo?.userId)
    this.showScore('sceneIcon/silverIcon.png', isScoreShown ? score : null)
  }

  /** The player's score in the war of gods (武神争霸). */
  private wszbInfoUpdate() {
    const score = gameData.warDatas.wuShenInfo.itemList.get(this._roleInfo.getObjId())?.score
    this.showScore('sceneIcon/swordIcon.png', score || null)
  }

  private showScore(frame: string, score: number | null) {
    this._scoreIcon = this.updateIcon(this._scoreIcon, score !== null && frame)
    if (score === null) {
      this._scoreLabel?.dispose()
      this._scoreLabel = null
      return
    }
    this._scoreLabel ??= this.makeScoreLabel()
    this._scoreLabel.text = `x${score}`
  }

  private makeScoreLabel() {
    const label = this.addLabel()
    label.setAnchorPoint(0, 0.5)
    return label
  }
}
