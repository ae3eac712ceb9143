import { facade, gameData } from '../core/roots'
import { getNameRefusalKey } from '../data/getNameRefusalKey'
import { getText } from '../data/getText'
import type { Node } from '../engine/Node'
import { InputLabelController } from '../ui/common/InputLabelController'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVSprite } from '../ui/widgets/QVSprite'
import { HeroPicture } from './HeroPicture'
import type { StartController } from './StartController'

const MAX_INPUT_LENGTH = 15
const FONT_SIZE = 20
/** A random name can contain a blocked word. Then another one is drawn, at most this many times. */
const MAX_NAME_DRAWS = 50

/** The screen for creating a role, with its career and its name. */
export class CreateRolePanel extends QVPanel {
  private readonly heroes = [1, 2].map(career =>
    this.own(new HeroPicture(this.find(`roleImg${career}`, QVSprite))),
  )
  private readonly nameField = this.own(makeNameField(this.find('nameLabel'), this))
  private _career = 0
  private _lastRandomName = ''

  constructor(private readonly controller: StartController) {
    super('startCreatePanel.ExportJson')
    this.showPictures()
    this.onPress({
      randomBtn: this.setRandomName,
      backBtn: this.goBack,
      enterBtn: this.create,
      roleBtn1: () => this.setCareer(1),
      roleBtn2: () => this.setCareer(2),
    })
    this.setCareer(Math.random() < 0.5 ? 1 : 2)
  }

  /** Selects a career, and draws a new random name unless the player has typed one. */
  setCareer(career: number) {
    if (career === this._career) return
    this._career = career
    if (this.nameField.getString() === this._lastRandomName) this.setRandomName()
    this.heroes.forEach((hero, i) => {
      hero.setChosen(i + 1 === career)
    })
  }

  setRandomName() {
    for (let draw = 0; draw < MAX_NAME_DRAWS; draw++) {
      this._lastRandomName = gameData.randomNameInfo?.getName(this._career) ?? ''
      if (getNameRefusalKey(this._lastRandomName) === null) break
    }
    this.nameField.setString(this._lastRandomName)
  }

  private create() {
    // Some keyboards append a space.
    const name = this.nameField.getString().trim()
    const refusal = getNameRefusalKey(name)
    if (refusal) {
      facade.tipsManager.quickTip.show(getText(refusal))
      return
    }
    facade.panelQuote.showLoading('createRole')
    const { serverId } = gameData.accountInfo
    facade.accountMessageSender.sendAccountRoleCreate(serverId, name, this._career)
  }

  private goBack() {
    this.controller.showChoiseRolePanel()
    this.controller.hideCreateRolePanel()
  }

  private showPictures() {
    this.showPicture('bg', 'outPic/roleCreateBg.png')
    this.showPicture('enterBtn', 'outPic/loginBtn.png')
    for (const career of [1, 2]) this.showPicture(`roleImg${career}`, `outPic/roleImg${career}.png`)
  }
}

/** Puts the text field where the layout has a label. */
function makeNameField(label: Node, panel: CreateRolePanel) {
  const hint = getText('start.loginTips2')
  return new InputLabelController(
    label.getPosition(),
    label.getContentSize(),
    panel,
    MAX_INPUT_LENGTH,
    FONT_SIZE,
    hint,
  )
}
