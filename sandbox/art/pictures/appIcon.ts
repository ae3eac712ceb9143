import sharp from 'sharp'
import { paintPicture } from '../paint'
import { drawCrane, drawMist, drawMountains, drawSky, moods } from './landscape'

const DRAWN_SIZE = 512
const STORED_SIZE = 256

/** The game's icon on a phone's home screen, which rounds the corners itself. Some devices read only PNG there. */
export async function appIcon() {
  const moon = { x: 0.5, y: 0.42, radius: 125, color: '#f6cf7e' }
  const canvas = paintPicture(DRAWN_SIZE, DRAWN_SIZE, pen => {
    const view = { pen, width: DRAWN_SIZE, height: DRAWN_SIZE, mood: { ...moods.night, moon } }
    drawSky(view, 5)
    drawMountains(view, { bottom: 470, depth: 0.3, maxHeight: 210, count: 4, seed: 8, gap: [190, 330] })
    drawMist(view, { y: 430, thickness: 70, seed: 3, strength: 0.6 })
    drawMountains(view, { bottom: 560, depth: 0.8, maxHeight: 260, count: 4, seed: 12, gap: [170, 350] })
    drawMist(view, { y: 500, thickness: 60, seed: 4, strength: 0.7 })
    drawCrane(pen, 262, 230, 96, -0.12)
  })
  const icon = sharp(canvas.toBuffer('image/png')).resize(STORED_SIZE).png({ palette: true })
  return new Map([['icon.png', await icon.toBuffer()]])
}
