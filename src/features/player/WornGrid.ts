import { facade, gameData } from '../../core/roots'
import { TipStoneInfo, TipStoneInfoList } from '../../data/TipStoneInfoList'
import { ItemGrid } from '../../ui/common/ItemGrid'
import { ownWearer, type Wearer } from './Wearer'

/** The cell of a worn piece. Its tip also lists the gems of the equipment slot. */
export class WornGrid extends ItemGrid {
  constructor(private readonly wearer: Wearer = ownWearer) {
    super()
    this.setIsShowCount(false)
    this.setIsShowQHLevel(true)
  }

  protected override showTip() {
    const item = this.getItemInfo()
    if (!item?.template) return
    const stones = listGemsForTip(this.wearer, item.template.categoryId)
    facade.tipsManager.showItemFlashTip(item, this.getTipPos(), stones)
  }
}

/** Lists all gems of an equipment slot. A gem without a level is listed with what its first level will give. */
function listGemsForTip(wearer: Wearer, categoryId: number) {
  const { baoShiEquipTemplateList, baoShiTemplateList } = gameData.allTemplates
  const { level } = wearer.playerInfo
  const list = new TipStoneInfoList(level)
  const slots = baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
  for (const [stoneType = 0, openLevel = 0] of slots) {
    const isOpen = level >= openLevel
    const exp = isOpen ? wearer.getStoneExpByType(categoryId, stoneType) : 0
    const current = baoShiTemplateList.getTemplateByTypeAndExp(stoneType, exp)
    const template = current ?? baoShiTemplateList.getTemplateByTypeAndLv(stoneType, 1)
    const stoneLevel = template?.level ?? 1
    list.stoneList.push(Object.assign(new TipStoneInfo(), { stoneType, openLevel, stoneLevel, template }))
  }
  return list
}
