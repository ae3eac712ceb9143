import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { QVNode } from '../../../ui/widgets/QVNode'
import { enterCopy, showEntriesLeft, showMissionAwards } from './missions'

interface BondCopy {
  copyId: number
  /** The number of the copy's widgets in the layout. */
  side: number
  /** The number of its price label and money icon, which are swapped in the layout. */
  priceSlot: number
  hasBond: () => boolean
  refusalText: string
}

/** The page of the copies for married couples and for sworn brothers. */
export class CopyXianJieView extends QVNode {
  constructor() {
    super('copyXianJieView.ExportJson')
    for (const copy of this.bondCopies) {
      this.showPicture(`bg${copy.side}`, `outPic/ui_copyBg3_${copy.side}.png`)
      this.onPress({ [`fightBtn${copy.side}`]: () => this.fight(copy) })
    }
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.update)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.update)
    followGrowth(this, this.update)
    this.update()
  }

  private get bondCopies(): readonly BondCopy[] {
    const { XIANYUAN_COPYID, JIEYI_COPYID } = gameData.allTemplates.copyTemplateList
    const { marryOathInfo } = gameData
    return [
      {
        copyId: XIANYUAN_COPYID,
        side: 1,
        priceSlot: 2,
        hasBond: () => marryOathInfo.marryType !== 0,
        refusalText: '未结缘无法进入该副本',
      },
      {
        copyId: JIEYI_COPYID,
        side: 2,
        priceSlot: 1,
        hasBond: () => marryOathInfo.oathType !== 0,
        refusalText: '未结义无法进入该副本',
      },
    ]
  }

  private update() {
    for (const { copyId, side, priceSlot } of this.bondCopies) {
      const mission = gameData.allTemplates.copyTemplateList.getCopy(copyId)?.missions[0]
      const price = getEntryPrice(copyId)
      this.setTexts({
        [`nameLabel${side}`]: `${mission?.name}(${NameType.getSelfXianweiName()})`,
        [`btnLabel${priceSlot}`]: price > 0 ? price : getText('BossWorldPanel.text5'),
      })
      showMissionAwards(this, `cellLayer${side}`, mission, 3)
      showEntriesLeft(this, `timeLabel${side}`, copyId)
      this.enable(price >= 0, `fightBtn${side}`)
      this.reveal(price > 0, `moneyIcon${priceSlot}`)
    }
  }

  private fight({ copyId, side, hasBond, refusalText }: BondCopy) {
    if (!hasBond()) {
      facade.tipsManager.quickTip.show(refusalText)
      return
    }
    const send = () => enterCopy(this, copyId, 0, `fightBtn${side}`)
    pay(this, () => {
      const price = getEntryPrice(copyId)
      return price < 0 ? null : { price, question: getText('CopyPanel.text17', price), send }
    })
  }
}

/** In diamonds; -1 if no entry is left. */
function getEntryPrice(copyId: number) {
  const left = gameData.statInfo.countEntriesLeft(copyId)
  return left > 0 ? (gameData.allTemplates.copyTemplateList.XIANJIE_COSTLIST[left] ?? 0) : -1
}
