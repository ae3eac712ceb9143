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

const LINE = 22
const TITLE_RISE = 15
/** From the ends of the name to the middle of what stands beside it. */
const CAMP_GAP = 10
const SIGN_GAP = 20
const CAMP_SCALE = 0.6

const PLAIN_MARRIAGE = 1
const BLOOD_OATH = 3
/** Whoever carries less on the merchant run is no prey worth a sign. */
const WORTHWHILE_GOODS = 500

/** Over a player from below: life, name with camp or bonds, club, score of an event, title. */
export class PlayerNameView extends RoleNameView {
  private _clubLabel: QVLabel | null = null
  private _titleView: TitleShowView | null = null
  private _campIcon: QVSprite | null = null
  private _marryIcon: QVSprite | null = null
  private _oathIcon: QVSprite | null = null
  private _scoreIcon: QVSprite | null = null
  private _scoreLabel: QVLabel | null = null

  // What is to be looked at anew with the next frame
  private _clubFlag = true
  private _titleFlag = true
  private _campFlag = true
  private bondsFlag = true

  /** The scores of the event that the player is in. */
  private scores: EventDispatcher | null = null

  constructor(
    protected override readonly _roleInfo: ScenePlayerInfo,
    container: Node,
  ) {
    super(_roleInfo, container)
    _roleInfo.figureInfo.addEventListener(EventNames.playerInfo_club, this.clubNameHandler, this)
    _roleInfo.addEventListener(EventNames.playerInfo_titleChange, this.titleChangeHandler, this)
    this.listenToScores()
  }

  /** Bonds are told together with the name. */
  override setNameDirty() {
    super.setNameDirty()
    this.bondsFlag = true
  }

  override setOpacity(value: number) {
    super.setOpacity(value)
    this._titleView?.setOpacity(value)
  }

  override dispose() {
    const { _roleInfo } = this
    _roleInfo.figureInfo.removeEventListener(EventNames.playerInfo_club, this.clubNameHandler, this)
    _roleInfo.removeEventListener(EventNames.playerInfo_titleChange, this.titleChangeHandler, this)
    this.scores?.removeEventListener(EventNames.war_tgps_info, this.tgpsInfoUpdate, this)
    this.scores?.removeEventListener(EventNames.war_wushen_info, this.wszbInfoUpdate, this)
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
    if (this.bondsFlag) this.updateBonds()
  }

  /** From the lowest line upwards. Whoever had a line once keeps it free. */
  protected override updateLabelPos() {
    const x = this._posX
    let y = this._posY
    if (this._hpBar) {
      this._hpBar.move(x, y)
      y += LINE
    }
    if (this._nameLabel) {
      this._nameLabel.setPosition(x, y)
      this.placeSigns(this._nameLabel.width / 2, y)
      y += LINE
    }
    if (this._clubLabel) {
      this._clubLabel.setPosition(x, y)
      y += LINE
    }
    if (this._scoreIcon) {
      this._scoreLabel?.setPosition(x - 15, y + 5)
      this._scoreIcon.setPosition(x - 40, y + 5)
      y += LINE
    }
    this._titleView?.move(x, y + TITLE_RISE)
  }

  private placeSigns(halfName: number, y: number) {
    const x = this._posX
    this._campIcon?.setPosition(x - halfName - CAMP_GAP, y)
    this._marryIcon?.setPosition(x - halfName - SIGN_GAP, y)
    this._oathIcon?.setPosition(x + halfName + SIGN_GAP, y)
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

  // ---- beside the name: the camp in battles, else marriage and sworn brotherhood

  private updateCampIcon() {
    this._campFlag = false
    const flag = this.findCampFlag()
    if (flag === undefined) return
    this._campIcon = this.updateSign(this._campIcon, `flag/ui_campFlag${flag}.png`)
    this._campIcon?.setScale(CAMP_SCALE)
  }

  private findCampFlag() {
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

  private updateBonds() {
    this.bondsFlag = false
    const { isMarry, marryType, isOath, oathType } = this._roleInfo.figureInfo
    const isFree = !this._campIcon
    const marriage = marryType === PLAIN_MARRIAGE ? 1 : 2
    const oath = oathType === BLOOD_OATH ? 1 : 2
    this._marryIcon = this.updateSign(
      this._marryIcon,
      isFree && isMarry !== 0 && `sceneIcon/ui_marryNameIcon${marriage}.png`,
    )
    this._oathIcon = this.updateSign(
      this._oathIcon,
      isFree && isOath !== 0 && `sceneIcon/ui_oathNameIcon${oath}.png`,
    )
  }

  /** Without a picture the sign goes. */
  private updateSign(sign: QVSprite | null, frame: string | false) {
    this._posDirty = true
    if (!frame) {
      sign?.dispose()
      return null
    }
    const shown = sign ?? facade.displayFactory.newQVSprite()
    shown.setFrame(frame)
    if (!shown.parent) this.stand.addChild(shown)
    return shown
  }

  // ---- the score in an event

  private listenToScores() {
    const { currentMapId, copyInfo, allTemplates, warDatas } = gameData
    const { TGPS_COPYID, WUSHEN_COPYID, WUSHEN_MAPID_SHILIAN } = allTemplates.copyTemplateList
    if (!warDatas) return
    if (copyInfo.currentId === TGPS_COPYID) {
      this.scores = warDatas.tgpsInfo
      this.scores.addEventListener(EventNames.war_tgps_info, this.tgpsInfoUpdate, this)
      this.tgpsInfoUpdate()
    } else if (copyInfo.currentId === WUSHEN_COPYID && currentMapId !== WUSHEN_MAPID_SHILIAN) {
      this.scores = warDatas.wuShenInfo
      this.scores.addEventListener(EventNames.war_wushen_info, this.wszbInfoUpdate, this)
      this.wszbInfoUpdate()
    }
  }

  private tgpsInfoUpdate() {
    const id = this._roleInfo.getObjId()
    const score = gameData.warDatas.tgpsInfo.infoList.get(id)
    const isSeen = score !== undefined && (score > WORTHWHILE_GOODS || id === gameData.selfPlayerInfo?.userId)
    this.showScore('sceneIcon/silverIcon.png', isSeen ? score : null)
  }

  private wszbInfoUpdate() {
    const score = gameData.warDatas.wuShenInfo.itemList.get(this._roleInfo.getObjId())?.score
    this.showScore('sceneIcon/swordIcon.png', score || null)
  }

  private showScore(frame: string, score: number | null) {
    this._scoreIcon = this.updateSign(this._scoreIcon, score !== null && frame)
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
