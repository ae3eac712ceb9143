import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { FashionPanel } from '../../../ui/common/FashionPanel'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/** The clothes that the local player can collect and wear. They depend on his career. */
export class RoleFashionPanel extends FashionPanel {
  constructor() {
    const { fashionTemplateList } = gameData.allTemplates
    const { career } = gameData.selfPlayerInfo!
    super({
      layoutName: 'roleFashionPanel.ExportJson',
      type: CLOTH,
      templates: fashionTemplateList.getListByTypeAndCarrer(CLOTH, career) ?? [],
      notEnoughTextKey: 'RoleFashionPanel.text2',
    })
  }
}
