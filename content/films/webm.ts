/** Writes a film without a video encoder: a lossy WebP picture is a VP8 key frame, and WebM is a thin wrapping around such frames. */
import sharp from 'sharp'
import type { Bitmap, Size } from '#content/build/image'

const IDS = {
  header: '1a45dfa3',
  docType: '4282',
  segment: '18538067',
  info: '1549a966',
  timeScale: '2ad7b1',
  duration: '4489',
  muxingApp: '4d80',
  writingApp: '5741',
  tracks: '1654ae6b',
  track: 'ae',
  trackNumber: 'd7',
  trackUid: '73c5',
  trackType: '83',
  frameLength: '23e383',
  codec: '86',
  video: 'e0',
  width: 'b0',
  height: 'ba',
  cluster: '1f43b675',
  time: 'e7',
  block: 'a3',
}

/** Track number 1, the time of the cluster, and the flag of a key frame. */
const BLOCK_HEAD = Buffer.of(0x81, 0, 0, 0x80)
/** In nanoseconds. */
const MILLISECOND = 1_000_000

function whole(value: number): Buffer {
  const bytes = Buffer.alloc(4)
  bytes.writeUInt32BE(value)
  return bytes
}

function real(value: number): Buffer {
  const bytes = Buffer.alloc(8)
  bytes.writeDoubleBE(value)
  return bytes
}

/** Id, length, content. The length takes four bytes, which its leading bit says. */
function element(id: keyof typeof IDS, ...content: (Buffer | string | number)[]): Buffer {
  const body = Buffer.concat(content.map((one) => (typeof one === 'number' ? whole(one) : Buffer.from(one))))
  return Buffer.concat([Buffer.from(IDS[id], 'hex'), whole(0x1000_0000 + body.length), body])
}

/** A picture of the film. */
export async function keyFrame(background: Bitmap, { width, height, data }: Bitmap): Promise<Buffer> {
  const raw = { width, height, channels: 4 } as const
  const webp = await sharp(background.data, { raw })
    .composite([{ input: Buffer.from(data), raw }])
    .removeAlpha()
    .webp({ quality: 70 })
    .toBuffer()
  const chunk = webp.indexOf('VP8 ')
  return webp.subarray(chunk + 8, chunk + 8 + webp.readUInt32LE(chunk + 4))
}

export function webm({ width, height }: Size, pictures: readonly Buffer[], perSecond: number): Uint8Array {
  const step = 1000 / perSecond
  const size = element('video', element('width', width), element('height', height))
  // Without the length of a frame, WebKitGTK sometimes waits for ever after the last one.
  const kind = [element('trackType', 1), element('codec', 'V_VP8'), element('frameLength', step * MILLISECOND)]
  const track = element('track', element('trackNumber', 1), element('trackUid', 1), ...kind, size)
  const apps = [element('muxingApp', 'wispwold'), element('writingApp', 'wispwold')]
  const info = element('info', element('timeScale', MILLISECOND), element('duration', real(pictures.length * step)), ...apps)
  const clusters = pictures.map((picture, i) => element('cluster', element('time', Math.round(i * step)), element('block', BLOCK_HEAD, picture)))
  return Buffer.concat([element('header', element('docType', 'webm')), element('segment', info, element('tracks', track), ...clusters)])
}
