import { facade, gameData } from '../core/roots'
import { getText } from '../data/getText'
import { refuseName } from '../data/refuseName'
import type { Node } from '../engine/Node'
import { InputLabelController } from '../ui/common/InputLabelController'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVSprite } from '../ui/widgets/QVSprite'
import { HeroPicture } from './HeroPicture'
import type { StartController } from './StartController'

const LONGEST_TEXT = 15
/** Chance may put together what the filters refuse, but hardly that often. */
const DRAWS = 50

/** Where a new role gets its career and its name. */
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

  /** A name that the player has typed stays. */
  setCareer(career: number) {
    if (career === this._career) return
    this._career = career
    if (this.nameField.getString() === this._lastRandomName) this.setRandomName()
    this.heroes.forEach((hero, i) => {
      hero.choose(i + 1 === career)
    })
  }

  setRandomName() {
    for (let draw = 0; draw < DRAWS; draw++) {
      this._lastRandomName = gameData.randomNameInfo?.getName(this._career) ?? ''
      if (refuseName(this._lastRandomName) === null) break
    }
    this.nameField.setString(this._lastRandomName)
  }

  private create() {
    // Keyboards add a blank by themselves.
    const name = this.nameField.getString().trim()
    const refusal = refuseName(name)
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

/** At the place of a label, and as large. */
function makeNameField(place: Node, panel: CreateRolePanel) {
  const hint = getText('start.loginTips2')
  return new InputLabelController(place.getPosition(), place.getContentSize(), panel, LONGEST_TEXT, 20, hint)
}
