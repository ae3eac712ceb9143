import sharp from 'sharp'
import { picture } from '../paint'
import { crane, mist, moods, range, sky } from './landscape'

const SIZE = 512
const STORED_SIZE = 256

/** The game on a phone's home screen, which cuts the corners itself. Not every device reads another format there. */
export async function appIcon() {
  const moon = { x: 0.5, y: 0.42, radius: 125, color: '#f6cf7e' }
  const mood = { ...moods.night, moon }
  const canvas = picture(SIZE, SIZE, pen => {
    sky(pen, SIZE, SIZE, mood, 5)
    range(pen, SIZE, 470, mood, { depth: 0.3, tall: 210, count: 4, seed: 8, clear: [190, 330] })
    mist(pen, SIZE, 430, 70, mood, 3, 0.6)
    range(pen, SIZE, 560, mood, { depth: 0.8, tall: 260, count: 4, seed: 12, clear: [170, 350] })
    mist(pen, SIZE, 500, 60, mood, 4, 0.7)
    crane(pen, 262, 230, 96, -0.12)
  })
  const icon = sharp(canvas.toBuffer('image/png')).resize(STORED_SIZE).png({ palette: true })
  return new Map([['icon.png', await icon.toBuffer()]])
}
