import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const MAX_LETTERS = 30
const FONT_SIZE = 20
const FIELD_Y = 21
// The allowed length of a code; Chinese characters count twice
const MIN_LENGTH = 10
const MAX_LENGTH = 20

/** Where the player redeems a gift code. */
export class WelfareGiftCodeView extends QVPanel {
  private readonly input: InputLabelController

  constructor() {
    super('welfareGiftView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareGiftTitleBg.png')
    this.setTexts({
      tipsLabel1: getText('WelfareGiftCodeView.text1'),
      tipsLabel2: getText('WelfareGiftCodeView.text2'),
      tipsLabel3: getText('WelfareGiftCodeView.text3'),
      getBtn: getText('WelfareGiftCodeView.text4'),
    })
    const layer = this.find('labelLayer')
    const { width, height } = layer
    const place = { x: 0, y: FIELD_Y }
    this.input = this.own(new InputLabelController(place, { width, height }, layer, MAX_LETTERS, FONT_SIZE))
    this.onPress({ getBtn: this.send })
  }

  private send() {
    const code = this.input.getString().replaceAll(' ', '')
    const length = gameData.wordFiltersInfo?.getStringLen(code) ?? code.length
    const { quickTip } = facade.tipsManager
    if (!code) quickTip.show(getText('chatPanel.sendTip1'))
    else if (length < MIN_LENGTH || length > MAX_LENGTH)
      quickTip.show(getText('ActiveCodeMessageHandler.text2'))
    else {
      facade.welfareMessageSender.sendActiveCode(code)
      this.input.setString('')
    }
  }
}
