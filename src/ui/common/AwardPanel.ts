import { facade } from '../../core/roots'
import { getText } from '../../data/getText'
import type { Node } from '../../engine/Node'
import { QVImageView } from '../widgets/QVImageView'
import { QVListView } from '../widgets/QVListView'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { type AwardEntry, AwardItemView } from './AwardItemView'

/** Whether the rewards can be claimed; with 2 the button leads to what the player must do for them. */
export type AwardState = boolean | 2

const CAPTIONS = new Map<AwardState, string>([
  [2, 'AwardZhanChangPanel.text7'],
  [true, 'AwardZhanChangPanel.text8'],
  [false, 'WelfareSignView.tip3'],
])
const BIG_BUTTON_STYLE = 2

/** A panel that lists rewards, with a button to claim them or a text that says how they are delivered. */
export class AwardPanel extends QVPanel {
  private readonly getBtn = this.find('getBtn', QVImageView)

  constructor(
    title: string,
    list: readonly AwardEntry[],
    tips?: string | null,
    canAccept: AwardState = false,
    private readonly callBack?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    super('clubGodTreeResultView.ExportJson', { closesWithMap: true })
    this.setTexts({
      delLabel: title,
      tipsLabel: tips,
      titleLabel: tips ? '' : getText(CAPTIONS.get(canAccept)),
    })
    this.getBtn.visible = !tips
    facade.stringUtils.setQVBtnEnabled(this.getBtn, canAccept !== false, BIG_BUTTON_STYLE)
    const listView = this.find('listView', QVListView)
    for (const entry of list) listView.pushBackItem(this.own(new AwardItemView(entry)))
    this.addListeners()
  }

  /** Closes the panel after a touch outside of it. */
  override hideFormContainer() {
    this.dispose()
  }

  /** The background blocks touches. On the mask below they would close the panel. */
  private addListeners() {
    this.find('borad', QVImageView).blockTouches()
    this.find('closeBtn', QVSprite).addListener(this, this.btnClickHandler)
    this.getBtn.addListener(this, this.btnClickHandler)
  }

  private btnClickHandler(widget: Node) {
    // The panel closes even if the callback throws: if it stayed open, the next press would claim again.
    try {
      if (widget === this.getBtn && this.executor) this.callBack?.call(this.executor)
    } finally {
      this.dispose()
    }
  }
}
