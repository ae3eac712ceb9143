import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { FashionPanel } from '../../ui/common/FashionPanel'
import { findCompanionType } from './skinTypes'

/** The skins of a companion, worn instead of the shapes of its stages. */
class WaiGuanChangePanel extends FashionPanel {
  constructor(type: number) {
    super({
      layoutName: 'waiGuanChangePanel.ExportJson',
      type,
      templates: gameData.allTemplates.fashionTemplateList.getList(type) ?? [],
      advanceType: findCompanionType(type),
      notEnoughTextKey: 'WaiGuanChangePanel.text1',
    })
  }
}

export class WaiGuanRiderPanel extends WaiGuanChangePanel {
  constructor() {
    super(CommonStaticType.style_fashion_horse)
  }
}

export class WaiGuanPetPanel extends WaiGuanChangePanel {
  constructor() {
    super(CommonStaticType.style_fashion_pet)
  }
}

export class WaiGuanWingPanel extends WaiGuanChangePanel {
  constructor() {
    super(CommonStaticType.style_fashion_wing)
  }
}
