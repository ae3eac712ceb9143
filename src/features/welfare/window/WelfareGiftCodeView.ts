import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** The longest input. Players may type spaces in a code, which are not sent. */
const MAX_INPUT_LENGTH = 30
const FONT_SIZE = 20
const FIELD_Y = 21
// The allowed length of a code. Chinese characters count twice.
const MIN_CODE_LENGTH = 10
const MAX_CODE_LENGTH = 20

/** Where the player redeems a gift code. */
export class WelfareGiftCodeView extends QVPanel {
  private readonly input = this.own(this.makeInput())

  constructor() {
    super('welfareGiftView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareGiftTitleBg.png')
    this.setTexts({
      tipsLabel1: getText('WelfareGiftCodeView.text1'),
      tipsLabel2: getText('WelfareGiftCodeView.text2'),
      tipsLabel3: getText('WelfareGiftCodeView.text3'),
      getBtn: getText('WelfareGiftCodeView.text4'),
    })
    this.onPress({ getBtn: this.send })
  }

  private makeInput() {
    const layer = this.find('labelLayer')
    const { width, height } = layer
    const position = { x: 0, y: FIELD_Y }
    return new InputLabelController(position, { width, height }, layer, MAX_INPUT_LENGTH, FONT_SIZE)
  }

  private send() {
    const { quickTip } = facade.tipsManager
    const code = this.input.getString().replaceAll(' ', '')
    if (!code) {
      quickTip.show(getText('chatPanel.sendTip1'))
      return
    }
    const length = gameData.wordFiltersInfo?.getStringLen(code) ?? code.length
    if (length < MIN_CODE_LENGTH || length > MAX_CODE_LENGTH) {
      quickTip.show(getText('ActiveCodeMessageHandler.text2'))
      return
    }
    facade.welfareMessageSender.sendActiveCode(code)
    this.input.setString('')
  }
}
