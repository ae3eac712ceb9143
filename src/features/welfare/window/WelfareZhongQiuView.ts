import { gameData } from '../../../core/roots'
import type { ExchangeTemplateInfo } from '../../../data/templates/ExchangeTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { WelfareZhongQiuItemView } from './WelfareZhongQiuItemView'

const HOLIDAY = 1

/** What collected blessings are exchanged for, as long as the holiday's exchange is open. */
export class WelfareZhongQiuView extends QVPanel {
  constructor() {
    super('welfareZhongQiuView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg1.png')
    const rows = new RowList(this, 'scrollView__1', {
      make: (row: ExchangeTemplateInfo) => new WelfareZhongQiuItemView(row),
      id: row => row.id,
    })
    const page = gameData.allTemplates.exchangeTemplateList.getInfoByShowType(HOLIDAY)
    rows.show(page?.exchangeInfoList ?? [])
  }
}
