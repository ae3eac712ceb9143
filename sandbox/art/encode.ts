import type { Canvas } from '@napi-rs/canvas'
import sharp from 'sharp'

/**
 * WebP settings for each kind of picture, chosen so that the loss is invisible. The files still end in `.png` or
 * `.jpg`, since the client asks for those names; browsers go by the content.
 */
const webpSettings = {
  /** Texts, icons and frames: thin lines in full colours. */
  interface: { nearLossless: true, quality: 40 },
  /** Figures and effects, which move over the map. */
  figure: { quality: 90, smartSubsample: true },
  /** Landscapes without sharp edges. */
  painting: { quality: 88, smartSubsample: true },
} as const

export type PictureKind = keyof typeof webpSettings

// Each core already has a worker, so sharp gets only one thread.
sharp.concurrency(1)

export async function encode(canvas: Canvas, kind: PictureKind): Promise<Uint8Array> {
  const { width, height } = canvas
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height)
  return sharp(data, { raw: { width, height, channels: 4 } })
    .webp(webpSettings[kind])
    .toBuffer()
}
