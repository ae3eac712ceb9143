import { TabPages } from '../../../ui/common/TabPages'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { RankPage } from './RankPage'
import { rankKinds } from './rankKinds'

/** The rank window with its eleven rankings. */
export class RankPanel extends QVPanel {
  /** `page` counts from 1; 0 opens the first one. */
  constructor(page = 0) {
    super('rankPanel.ExportJson')
    this.setTexts({ tipLabel: '※排行榜信息在每个整点的50分自动刷新，向上滑动显示更多排名' })
    const pages = rankKinds.map((kind, i) => ({
      tab: i + 1,
      title: kind.title,
      icon: kind.icon,
      make: () => new RankPage(kind),
    }))
    new TabPages(this, pages, { pages: 'panelLayer' }).open(page)
  }
}
