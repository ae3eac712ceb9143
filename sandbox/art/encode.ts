import type { Canvas } from '@napi-rs/canvas'
import sharp from 'sharp'

/**
 * How pictures are stored, each kind so that nobody can tell it from what was drawn. Their names keep the endings that
 * the client asks for; browsers go by the content.
 */
const forms = {
  /** Letters, icons and frames: thin lines in full colours. */
  interface: { nearLossless: true, quality: 40 },
  /** What moves over the ground: figures and effects. */
  figure: { quality: 90, smartSubsample: true },
  /** Landscapes without sharp edges. */
  painting: { quality: 88, smartSubsample: true },
} as const

export type Form = keyof typeof forms

// There is a worker for each core already.
sharp.concurrency(1)

export async function encode(canvas: Canvas, form: Form): Promise<Uint8Array> {
  const { width, height } = canvas
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height)
  return sharp(data, { raw: { width, height, channels: 4 } })
    .webp(forms[form])
    .toBuffer()
}
