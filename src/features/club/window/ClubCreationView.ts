import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { canPay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { FOUNDING_PRICE, NAME_WIDTH } from '../clubRules'
import type { ClubController } from './ClubController'

const MAX_NAME_LENGTH = 12
const FONT_SIZE = 20
const FIELD = { width: 300, height: 36 }

/** The panel in which a player names and creates a club. */
export class ClubCreationView extends QVPanel {
  override readonly isQuestion = true
  private readonly input: InputLabelController

  constructor(controller: ClubController) {
    super('clubCreationView.ExportJson', { mask: 150 })
    this.setTexts({
      desLabel1_Copy0: getText('ClubCreationView.text1'),
      desLabel2: getText('ClubCreationView.text8', FOUNDING_PRICE),
      desLabel3: getText('ClubCreationView.text2'),
      desLabel4: getText('ClubCreationView.text3'),
      okBtn__1: getText('ClubCreationView.text4'),
      calBtn__1: getText('ClubCreationView.text5'),
    })
    const hint = getText('ClubCreationView.text6')
    const place = { x: 0, y: FIELD.height / 2 }
    this.input = this.own(
      new InputLabelController(place, FIELD, this.find('labelLayer'), MAX_NAME_LENGTH, FONT_SIZE, hint),
    )
    this.onPress({ okBtn__1: this.create, calBtn__1: () => controller.hideCreationView() })
  }

  private create() {
    const name = this.input.getString().trim()
    if (!canPay({ price: FOUNDING_PRICE })) return
    const refusal = findRefusal(name)
    if (refusal) facade.tipsManager.quickTip.show(getText(refusal))
    else {
      const send = () => facade.clubMessageSender.sendClubCreate(name)
      sendOnce(this, { requestId: 'new club', send, button: 'okBtn__1' })
    }
  }
}

function findRefusal(name: string) {
  const filters = gameData.wordFiltersInfo
  const width = filters?.getStringLen(name) ?? 0
  if (name === '') return 'ClubCreationView.text9'
  if (width > NAME_WIDTH.max) return 'ClubCreationView.text10'
  if (width < NAME_WIDTH.min) return 'ClubCreationView.text11'
  return filters?.checkName(name) ? undefined : 'start.loginTips8'
}
