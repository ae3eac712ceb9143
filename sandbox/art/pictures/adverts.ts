import type { Canvas } from '@napi-rs/canvas'
import type { Hero } from '../figures/heroes'
import { linearGradient, type Pen, paintPicture, strokeShape, withSavedState, writeText } from '../paint'
import { palette } from '../palette'
import { insetRect } from '../shapes'
import { drawFarView, drawPavilionPeak, viewOf, type Weather } from './backgrounds'
import { drawMist, drawPetals, type View } from './landscape'
import { hero } from './portraits'

/** The part of the landscape that a picture shows begins here. */
const LANDSCAPE_START = { x: 250, y: 130 }

/** The middle of the hero in a picture of the loading screen, and that of the name beside him. */
const advertLayouts = {
  heroOnRight: { heroX: 704, nameX: 236 },
  heroOnLeft: { heroX: 264, nameX: 656 },
}

/**
 * A picture in the middle of the loading screen: a hero before the moon, and a name above a distant pavilion. Each index
 * gives another landscape.
 */
export function advert(index: number, name: string, weather: Weather, figure: Hero) {
  const { heroX, nameX } = index % 2 ? advertLayouts.heroOnLeft : advertLayouts.heroOnRight
  return paintPicture(900, 400, pen => {
    const frame = insetRect(pen, 4, 18)
    withSavedState(pen, () => {
      pen.clip(frame)
      withSavedState(pen, () => {
        pen.translate(-LANDSCAPE_START.x, -LANDSCAPE_START.y)
        drawLandscape(viewOf(pen, weather), index, heroX + LANDSCAPE_START.x, nameX + LANDSCAPE_START.x)
      })
      drawHero(pen, hero(figure), heroX)
    })
    strokeShape(pen, frame, palette.ink, 7)
    const gold = linearGradient(pen, 0, 0, 900, 400, ['#fff7d8', '#d6a043', '#f8e1a0', '#7a4d17'])
    strokeShape(pen, frame, gold, 3.5)
    writeText(pen, name, 88, { x: nameX, y: 104, rim: 4, shadow: 10 })
  })
}

/** The moon stands behind the hero. */
function drawLandscape(view: View, index: number, moonX: number, pavilionX: number) {
  const seed = 63 + index * 13
  const moon = { ...view.mood.moon, x: moonX / view.width, y: 0.42, radius: 120 }
  const moonView = { ...view, mood: { ...view.mood, moon } }
  drawFarView(moonView, seed, [pavilionX - 200, pavilionX + 200])
  const tiers = 1 + ((index + 1) % 3)
  drawPavilionPeak(moonView, { x: pavilionX, floor: 446, halfWidth: 34, tiers, depth: 0.35 })
  drawMist(moonView, { y: 520, thickness: 80, seed: seed + 9, strength: 0.7 })
  drawPetals(moonView, 40, seed)
}

/** The hero's upper body. The lower edge of the frame cuts off the legs. */
function drawHero(pen: Pen, picture: Canvas, x: number) {
  const scale = 0.76
  const width = picture.width * scale
  pen.drawImage(picture, x - width / 2, 30, width, picture.height * scale)
}
