import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { canPay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { FOUNDING_PRICE, NAME_WIDTH } from '../clubRules'
import type { ClubController } from './ClubController'

const MAX_INPUT_LENGTH = 12
const FONT_SIZE = 20
const FIELD_SIZE = { width: 300, height: 36 }
const FIELD_POSITION = { x: 0, y: FIELD_SIZE.height / 2 }
// Text keys for a name that is refused
const NAME_MISSING = 'ClubCreationView.text9'
const NAME_TOO_LONG = 'ClubCreationView.text10'
const NAME_TOO_SHORT = 'ClubCreationView.text11'
const NAME_FORBIDDEN = 'start.loginTips8'

/** The panel in which the player names and creates a club. */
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
    this.input = this.own(
      new InputLabelController(
        FIELD_POSITION,
        FIELD_SIZE,
        this.find('labelLayer'),
        MAX_INPUT_LENGTH,
        FONT_SIZE,
        getText('ClubCreationView.text6'),
      ),
    )
    this.onPress({ okBtn__1: this.create, calBtn__1: () => controller.hideCreationView() })
  }

  private create() {
    if (!canPay({ price: FOUNDING_PRICE })) return
    const name = this.input.getString().trim()
    const refusal = findRefusal(name)
    if (refusal) {
      facade.tipsManager.quickTip.show(getText(refusal))
      return
    }
    sendOnce(this, {
      requestId: 'new club',
      send: () => facade.clubMessageSender.sendClubCreate(name),
      button: 'okBtn__1',
    })
  }
}

/** The key of a text that says why the name is not possible, or null. */
function findRefusal(name: string) {
  if (name === '') return NAME_MISSING
  const filters = gameData.wordFiltersInfo
  const width = filters?.getStringLen(name) ?? 0
  if (width > NAME_WIDTH.max) return NAME_TOO_LONG
  if (width < NAME_WIDTH.min) return NAME_TOO_SHORT
  return filters?.checkName(name) ? null : NAME_FORBIDDEN
}
