import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClick } from '../../../ui/common/onClick'
import { Belongings } from '../../../ui/widgets/Belongings'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { CifuItem } from './CifuItem'

/** The `kind` while there is no blessing. */
const NO_BLESSING = 0
const ENVELOPE_COUNT = 3
/**
 * Red envelopes start at a random place below the window, at most `depth` points below its lower edge. The area begins
 * at `x`, and its width is a share of the window's width.
 */
const START_AREA = { x: 200, widthShare: 0.6, depth: 100 }

/** Lets red envelopes rise when a player has blessed everybody (赐福). A touch opens an envelope. */
export class CifuController {
  private readonly items = new Set<CifuItem>()
  /** The kind of the current blessing. */
  private kind = NO_BLESSING

  constructor(private readonly controller: ScenePanelController) {
    new Belongings(this).follow(gameData.warDatas.cifuInfo, EventNames.war_cifu_state, this.launchEnvelopes)
  }

  clear() {
    for (const item of this.items) item.dispose()
    this.items.clear()
  }

  private launchEnvelopes(kind: number) {
    this.clear()
    this.kind = kind
    if (kind === NO_BLESSING) return
    for (let i = 0; i < ENVELOPE_COUNT; i++) this.launchEnvelope()
  }

  private launchEnvelope() {
    const item = new CifuItem(this.kind)
    const x = START_AREA.x + Math.random() * START_AREA.widthShare * gameData.winWidth
    item.setPosition(x, -Math.random() * START_AREA.depth)
    item.start()
    onClick(item.icon, () => this.openEnvelope(item), this)
    this.items.add(item)
  }

  private openEnvelope(item: CifuItem) {
    const isFirstTouch = this.items.delete(item)
    if (isFirstTouch) this.controller.warMessageSender.sendCifuGet(this.kind)
    const { CIFU_BAG_EFFECT } = gameData.allTemplates.effectTemplateList
    const position = { x: item.x + item.icon.x, y: item.y + item.icon.y }
    facade.effectManager.setEffect(CIFU_BAG_EFFECT, false, position, facade.layerManager.topLayer, true)
    item.dispose()
  }
}
