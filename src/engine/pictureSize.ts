import type { Size } from './geometry'

const PNG_SIGNATURE = 0x89504e47
/** "WEBP", at offset 8. */
const WEBP_SIGNATURE = 0x57454250
const JPEG_START = 0xffd8
/** JPEG markers that lie among those of the frame headers, but mean something else. */
const NON_FRAME_MARKERS = [0xffc4, 0xffc8, 0xffcc]

/** Reads the size of a PNG, JPEG or WebP picture from its header, without decoding it. */
export function readPictureSize(bytes: Uint8Array): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  if (bytes.length > 24 && view.getUint32(0) === PNG_SIGNATURE) {
    return { width: view.getUint32(16), height: view.getUint32(20) }
  }
  if (bytes.length > 30 && view.getUint32(8) === WEBP_SIGNATURE) return readWebpSize(view)
  if (bytes.length > 4 && view.getUint16(0) === JPEG_START) return readJpegSize(view)
  throw new Error('neither a PNG nor a JPEG nor a WebP picture')
}

/** Skips segments up to the frame header, which holds the size. */
function readJpegSize(view: DataView): Size {
  let offset = 2
  while (offset + 9 < view.byteLength) {
    const marker = view.getUint16(offset)
    const isFrameHeader = marker >= 0xffc0 && marker <= 0xffcf && !NON_FRAME_MARKERS.includes(marker)
    if (isFrameHeader) return { width: view.getUint16(offset + 7), height: view.getUint16(offset + 5) }
    offset += 2 + view.getUint16(offset + 2)
  }
  throw new Error('a JPEG picture without a size')
}

/** The first chunk is "VP8X" (extended), "VP8L" (lossless) or "VP8 " (lossy). Each stores the size differently. */
function readWebpSize(view: DataView): Size {
  const format = String.fromCharCode(view.getUint8(15))
  if (format === 'X') {
    const read24Bits = (offset: number) => view.getUint32(offset, true) & 0xffffff
    return { width: read24Bits(24) + 1, height: read24Bits(27) + 1 }
  }
  if (format === 'L') {
    // 14 bits each, one after the other
    const sizes = view.getUint32(21, true)
    return { width: (sizes & 0x3fff) + 1, height: ((sizes >> 14) & 0x3fff) + 1 }
  }
  return { width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff }
}
