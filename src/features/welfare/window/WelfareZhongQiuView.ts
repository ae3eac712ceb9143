import { gameData } from '../../../core/roots'
import type { ExchangeTemplateInfo } from '../../../data/templates/ExchangeTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { WelfareZhongQiuItemView } from './WelfareZhongQiuItemView'

/** The rows of the exchange table that belong to the holiday have this `showType`. */
export const HOLIDAY_EXCHANGE_TYPE = 1

/** The holiday's exchange, where the player gives collected blessings for rewards. */
export class WelfareZhongQiuView extends QVPanel {
  constructor() {
    super('welfareZhongQiuView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg1.png')
    const rows = new RowList(this, 'scrollView__1', {
      make: (row: ExchangeTemplateInfo) => new WelfareZhongQiuItemView(row),
      id: row => row.id,
    })
    const page = gameData.allTemplates.exchangeTemplateList.getInfoByShowType(HOLIDAY_EXCHANGE_TYPE)
    rows.show(page?.exchangeInfoList ?? [])
  }
}
