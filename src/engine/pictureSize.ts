import type { Size } from './geometry'

const PNG_SIGNATURE = 0x89504e47
/** "WEBP", behind the length of the file. */
const WEBP_SIGNATURE = 0x57454250
const JPEG_START = 0xffd8

/** The size of a PNG, JPEG or WebP picture, read from its head without decoding it. */
export function readPictureSize(bytes: Uint8Array): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  if (bytes.length > 24 && view.getUint32(0) === PNG_SIGNATURE) {
    return { width: view.getUint32(16), height: view.getUint32(20) }
  }
  if (bytes.length > 30 && view.getUint32(8) === WEBP_SIGNATURE) return readWebpSize(view)
  if (bytes.length > 4 && view.getUint16(0) === JPEG_START) return readJpegSize(view)
  throw new Error('neither a PNG nor a JPEG nor a WebP picture')
}

/** Goes from segment to segment up to the one that starts a frame. */
function readJpegSize(view: DataView): Size {
  let place = 2
  while (place + 9 < view.byteLength) {
    const marker = view.getUint16(place)
    const startsFrame = marker >= 0xffc0 && marker <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(marker)
    if (startsFrame) return { width: view.getUint16(place + 7), height: view.getUint16(place + 5) }
    place += 2 + view.getUint16(place + 2)
  }
  throw new Error('a JPEG picture without a size')
}

/** The first part says how the picture is stored: with alpha, without losses, or plain. */
function readWebpSize(view: DataView): Size {
  const kind = String.fromCharCode(view.getUint8(15))
  if (kind === 'X') {
    const read = (place: number) => (view.getUint32(place, true) & 0xffffff) + 1
    return { width: read(24), height: read(27) }
  }
  if (kind === 'L') {
    const sizes = view.getUint32(21, true)
    return { width: (sizes & 0x3fff) + 1, height: ((sizes >> 14) & 0x3fff) + 1 }
  }
  return { width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff }
}
