import sharp from 'sharp'
import { picture } from '../paint'
import { drawCrane, drawMist, drawMountains, drawSky, moods } from './landscape'

const DRAWN_SIZE = 512
const STORED_SIZE = 256

/** The game's icon on a phone's home screen, which rounds the corners itself. Some devices read only PNG there. */
export async function appIcon() {
  const moon = { x: 0.5, y: 0.42, radius: 125, color: '#f6cf7e' }
  const mood = { ...moods.night, moon }
  const canvas = picture(DRAWN_SIZE, DRAWN_SIZE, pen => {
    drawSky(pen, DRAWN_SIZE, DRAWN_SIZE, mood, 5)
    drawMountains(pen, DRAWN_SIZE, 470, mood, { depth: 0.3, tall: 210, count: 4, seed: 8, clear: [190, 330] })
    drawMist(pen, DRAWN_SIZE, 430, 70, mood, 3, 0.6)
    drawMountains(pen, DRAWN_SIZE, 560, mood, {
      depth: 0.8,
      tall: 260,
      count: 4,
      seed: 12,
      clear: [170, 350],
    })
    drawMist(pen, DRAWN_SIZE, 500, 60, mood, 4, 0.7)
    drawCrane(pen, 262, 230, 96, -0.12)
  })
  const icon = sharp(canvas.toBuffer('image/png')).resize(STORED_SIZE).png({ palette: true })
  return new Map([['icon.png', await icon.toBuffer()]])
}
