import { figurePictures } from '../../sandbox/content/ids'
import { facade } from '../../src/core/roots'
import { AnimaTypeTable } from '../../src/data/AnimaTypeTable'
import { ColorType } from '../../src/data/ColorType'
import { DirType } from '../../src/data/DirType'
import { CharacterFigure } from '../../src/render/CharacterFigure'
import { FlowTextureNode } from '../../src/ui/widgets/FlowTextureNode'
import type { QVSprite } from '../../src/ui/widgets/QVSprite'
import { playOn, Sheet } from './Sheet'

const COLUMNS = 10
const ICONS = [1, 2, 3, 4, 6, 7, 8, 10].map(n => `icon/ui_menuIcon${n}.png`)
const RED = { r: 255, g: 90, b: 90 }

type IconChange = (icon: QVSprite) => void

const turnGrey: IconChange = icon => facade.shaderCache.setColor(icon, 1)

/** What is done to the icons of each row: nothing, a tint, transparency, grey, and all three at once. */
const iconChanges: readonly IconChange[] = [
  () => {},
  icon => {
    icon.color = RED
  },
  icon => {
    icon.opacity = 120
  },
  turnGrey,
  icon => {
    icon.color = RED
    icon.opacity = 120
    turnGrey(icon)
  },
]

function showIcons(sheet: Sheet) {
  for (const [row, change] of iconChanges.entries()) {
    for (const [column, name] of ICONS.entries()) {
      const icon = facade.displayFactory.newQVSprite()
      icon.setFrame(name)
      const { x, y } = sheet.getPlace(column, row)
      icon.setPosition(x, y + 30)
      sheet.addChild(icon)
      change(icon)
    }
  }
}

/** Shows a figure in its own colours, and one that is being hit. */
function showFigures(sheet: Sheet) {
  for (const [row, color] of [null, ColorType.behitWhite].entries()) {
    const info = facade.getCharacterInfo(figurePictures.bullKing, AnimaTypeTable.stand)
    const figure = new CharacterFigure(info)
    figure.init(DirType.leftBottom, sheet)
    const { x, y } = sheet.getPlace(8.5, row * 3 + 2)
    figure.move(x, y + 80)
    figure.setColor(color)
  }
}

/** Shows a landscape that flows through a round mask, in four positions. */
function showFlowingTextures(sheet: Sheet) {
  for (let i = 0; i < 4; i++) {
    const landscape = 'res/GameUI/outPic/advertImg_1.png'
    const mask = 'res/GameUI/outPic/oathToken2.png'
    const size = 120
    const speed = { u: i / 4, v: i / 8 }
    const flow = new FlowTextureNode(landscape, mask, size, speed.u, speed.v)
    const { x, y } = sheet.getPlace(i * 2 + 0.5, 5)
    flow.setPosition(x - size / 2, y - 20)
    sheet.addChild(flow)
  }
}

export const colorSheets = {
  async colors() {
    const sheet = new Sheet(COLUMNS, 6)
    showIcons(sheet)
    showFigures(sheet)
    showFlowingTextures(sheet)
    await playOn(60)
  },
}
