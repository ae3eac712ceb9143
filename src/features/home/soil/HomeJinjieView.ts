import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type Purchase, pay } from '../../../ui/common/pay'
import { showItem } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { closeOnSend, makeGardenRequest } from '../gardenRequests'
import type { HomeController } from '../HomeController'
import { GardenAction } from '../homeMessages'

/** Cells for materials in the layout. */
const MATERIAL_CELL_COUNT = 3
/** The yield of plain soil, in percent. */
const PLAIN_SOIL_YIELD = 100
/** X of the button's text, with a price beside it and without one. */
const BUTTON_TEXT_X = { paid: 381, free: 332 }

/**
 * The panel that upgrades the soil of the garden. Materials are taken from the garden's own store, and diamonds
 * replace missing ones.
 */
export class HomeJinjieView extends QVPanel {
  private readonly materials
  private readonly nextSoil

  constructor(_controller: HomeController) {
    super('homeJinJieView.ExportJson', { mask: 150, closesWithMap: true })
    const { landQuality } = gameData.homeInfo
    const soils = gameData.allTemplates.homeJinjieTemplateList
    const soil = soils.getInfoByQuality(landQuality)
    this.materials = soil?.metarialList ?? []
    this.nextSoil = soils.getInfoByQuality(landQuality + 1)
    this.showPicture('bgImg', `outPic/home_jinjie_${landQuality}.png`)
    this.onPress({ closeBtn: this.dispose, jinjieBtn: this.upgrade })
    // If the soil is upgraded while the panel is open, its price is out of date.
    this.follow(gameData.homeInfo, EventNames.home_infoUpdate, () => {
      if (gameData.homeInfo.landQuality !== landQuality) this.dispose()
    })
    if (soil) this.setTexts({ nameLabel1: soil.name })
    this.showMaterials()
    this.showNextSoil()
  }

  private showMaterials() {
    for (let i = 0; i < MATERIAL_CELL_COUNT; i++) {
      const [id = 0, need = 0] = this.materials[i] ?? []
      showItem(this, `materialCell${i + 1}`, id, { need, have: countStoredMaterial(id) })
    }
  }

  /** For the best soil the texts of the layout stay. */
  private showNextSoil() {
    const { nextSoil } = this
    if (!nextSoil) return
    const hasLevel = this.hasRequiredLevel()
    const price = hasLevel ? getPrice(this.materials.slice(0, MATERIAL_CELL_COUNT)) : 0
    this.setTexts({
      nameLabel2: nextSoil.name,
      upcountLabel: `+${nextSoil.mulriple - PLAIN_SOIL_YIELD}%`,
      descLabel: hasLevel ? '' : `仙园达到${nextSoil.needHomeLevel}级可进阶`,
      countLabel: price > 0 ? price : '',
    })
    this.find('jinjieBtn', QVImageView).setFrame(`btn/ui_btn1_${hasLevel ? 2 : 4}.png`)
    this.reveal(price > 0, 'moneyIcon')
    this.find('btnTitleLabel').x = price > 0 ? BUTTON_TEXT_X.paid : BUTTON_TEXT_X.free
  }

  /** Whether the garden has the level for the next soil. */
  private hasRequiredLevel() {
    return this.nextSoil !== undefined && gameData.homeInfo.homeLevel >= this.nextSoil.needHomeLevel
  }

  private upgrade() {
    if (!this.nextSoil) return
    if (this.hasRequiredLevel()) pay(this, this.describePurchase)
    else facade.tipsManager.quickTip.show('仙园等级不够!')
  }

  /** The price includes the materials that have no cell in the panel. */
  private readonly describePurchase = (): Purchase => {
    const price = getPrice(this.materials)
    return {
      price,
      question: `是否花费${price}钻石购买材料进阶仙园？`,
      ...closeOnSend(this, makeGardenRequest(GardenAction.advance, { argument: Number(price > 0) })),
    }
  }
}

function countStoredMaterial(id: number) {
  return gameData.homeInfo.itemList.get(id) ?? 0
}

/** Price in diamonds of the materials that are missing in the garden's store. */
function getPrice(materials: readonly (readonly number[])[]) {
  let price = 0
  for (const [id = 0, need = 0, pricePerPiece = 0] of materials) {
    const missing = Math.max(0, need - countStoredMaterial(id))
    price += missing * pricePerPiece
  }
  return price
}
