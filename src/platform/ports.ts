/**
 * Everything through which the platform touches the outside, as types. Ports are as thin as their
 * outside allows: all rules live above them, so that browser and headless runs share them.
 */
import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { KeyInput } from '#platform/engine/input'
import type { Camera } from '#platform/engine/render/Camera'
import type { DataTexture } from '#platform/engine/render/DataTexture'
import type { Material } from '#platform/engine/render/Material'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { Shape } from '#platform/engine/render/shapes'
import type { Texture } from '#platform/engine/render/Texture'
import type { TextBlock, TextStyle } from '#platform/engine/render/text'
import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { Color } from '#platform/util/Color'
import type { Rect, Size } from '#platform/util/geometry'
import type { Matrix } from '#platform/util/Matrix'

/** Reliable datagrams, as the host of a phone offers them. */
export interface KcpEndpoint {
  onmessage: ((e: { data: ArrayBuffer }) => void) | null
  /** `localPort` 0: any free port. Returns the port that was bound; throws when there is none. */
  setContext(host: string, port: number, localPort: number): number
  nodelay(mode: number, interval: number, resend: number, noCongestion: number): void
  /** Hands what has arrived to `onmessage`, at once. */
  recv(): void
  send(bytes: Uint8Array): void
  dispose(): void
}

export interface Ports {
  clock: ClockPort
  screen: ScreenPort
  /** null: nothing is drawn, nodes keep no counterpart. */
  draw: DrawPort | null
  text: TextPort
  input: InputPort
  edit: EditPort
  assets: AssetPort
  audio: AudioPort
  /** Films and web pages that lie over the drawing. */
  overlay: OverlayPort | null
  storage: StoragePort
  /** Phone builds only. */
  files: FilePort | null
  web: WebPort
  sockets: SocketPort
  /** Makes an endpoint; phone builds only. */
  kcp: (() => KcpEndpoint) | null
  /** Phone builds only. */
  host: HostPort | null
  /** Browsers only. */
  page: PagePort | null
  facts: DeviceFacts
  /** Ends this run and begins a new one: a page reload; a headless run stops and tells its harness. */
  restart(): void
}

export enum NetworkType {
  NONE,
  LAN,
  WWAN,
}

export interface DeviceFacts {
  isNative: boolean
  isMobile: boolean
  os: 'android' | 'ios' | 'macos' | 'windows' | 'other'
  networkType(): NetworkType
}

export interface ClockPort {
  /** ms, monotonic, high resolution. */
  now(): number
  /** ms since 1970. */
  wall(): number
  /** Runs once; the engine builds repetition itself. */
  setTimer(fn: () => void, ms: number): unknown
  clearTimer(handle: unknown): void
  /** Has only one consumer: the frame loop. */
  onFrame(fn: () => void): void
}

/** Canvas pixels from the top left; the engine converts. */
export interface ScreenPort {
  canvas(): Size
  safeArea(): Rect
  onResize(fn: () => void): void
  onVisibility(fn: (shown: boolean) => void): void
}

export interface PointerInput {
  type: 'down' | 'move' | 'up' | 'cancel' | 'hover'
  id: number
  x: number
  y: number
  button: number
}

export interface WheelInput {
  x: number
  y: number
  dx: number
  dy: number
}

/** Canvas pixels from the top left, like the screen port. */
export interface InputPort {
  onPointer(fn: (e: PointerInput) => void): void
  onWheel(fn: (e: WheelInput) => void): void
  onKey(fn: (type: 'down' | 'up', e: KeyInput) => void): void
}

export interface Overlay {
  /** `world` maps the node's box (origin at its top left corner, y down) to canvas pixels from the top left. */
  place(world: Matrix, width: number, height: number, opacity: number, visible: boolean): void
  remove(): void
}

export interface EditPort {
  open(box: EditBox, on: { change(text: string): void; enter(): void; blur(): void }): EditField
}

export interface EditField extends Overlay {
  setText(text: string): void
}

export interface PageField extends Overlay {
  open(url: string): void
  show(html: string): void
}

export type VideoEvent = 'ready-to-play' | 'clicked' | 'completed'

export interface VideoField extends Overlay {
  /** Seconds. */
  time: number
  /** Fills its box instead of keeping its proportions. */
  stretched: boolean
  readonly playing: boolean
  source(url: string | null): void
  /** Starts from the beginning if the end was reached. */
  play(): void
  pause(): void
}

export interface OverlayPort {
  video(on: (event: VideoEvent) => void): VideoField
  page(): PageField
}

export interface AssetPort {
  /** `bundle`: its name, or the address it was asked for by. */
  address(bundle: string, file: string, version?: string): string
  readBytes(url: string): Promise<Uint8Array>
  readText(url: string): Promise<string>
  /** Without a page only the size is known. */
  readImage(url: string): Promise<{ width: number; height: number; source: unknown }>
  /** What was read there could not be used: the next reading takes no cached copy. */
  distrust?(url: string): void
}

export interface AudioPort {
  /** Decodes first when needed. */
  start(clip: AudioClip, offset: number, loop: boolean, volume: number, ended: () => void): AudioVoice
  /** null: everything. */
  unload(clip: AudioClip | null): void
  /** Whether sound can be heard now: not before the first touch, nor in the background. */
  readonly unlocked: boolean
  /** Called each time that sound becomes possible. */
  onUnlock(fn: () => void): void
  suspend(): void
  resume(): void
}

export interface AudioVoice {
  setVolume(v: number): void
  /** Factors of the volume. */
  setChannels(left: number, right: number): void
  position(): number
  stop(): void
}

export interface StoragePort {
  getItem(key: string): string | null
  /** false: the device refuses (full, private mode). */
  setItem(key: string, text: string): boolean
  removeItem(key: string): void
}

/** A phone's own files. Paths that begin with "@assets/" lie in the app's package, which nobody writes. */
export interface FilePort {
  /** Ends with "/". */
  readonly writablePath: string
  exists(path: string): boolean
  readText(path: string): string | null
  readBytes(path: string): Uint8Array | null
  /** Makes the folders on its way; false: the device refuses. */
  writeText(path: string, text: string): boolean
  writeBytes(path: string, bytes: Uint8Array): boolean
  /** Takes the place of what is there. */
  rename(from: string, to: string): boolean
  /** A file, or a folder with all that is in it. */
  remove(path: string): boolean
  /** Folders, with "/" at their end, in which the app looks for its files before it looks into its package. */
  getSearchPaths(): string[]
  setSearchPaths(paths: string[]): void
}

export interface WebRequest {
  url: string
  method?: 'GET' | 'POST'
  body?: string | Uint8Array
  timeout?: number
  binary?: boolean
  /** Learns how many bytes of a good answer have come so far. */
  arrived?(count: number): void
}

export interface WebReply {
  status: number
  ok: boolean
  text: string
  bytes: Uint8Array
  failure: '' | 'network' | 'timeout'
}

export interface WebPort {
  request(options: WebRequest, done: (reply: WebReply) => void): { abort(): void }
}

export interface SocketPort {
  /** Events come on a later turn; after `closed` nothing more. `late`: ms that a message has waited since its bytes arrived. */
  open(
    url: string,
    protocols: string[] | undefined,
    on: { open(): void; message(data: ArrayBuffer, late?: number): void; error(reason: string): void; closed(code: number, reason: string): void },
  ): { send(bytes: Uint8Array): void; close(): void }
}

export type HostValue = string | number | boolean | null

/**
 * The app around a phone build. Android: a class of its script bridge and a static method; iOS: a class and a
 * selector. Answers that take time come later as calls of a published global.
 */
export interface HostPort {
  /** null: no such method, which is reported, or no answer. Structured answers are JSON text. */
  call(target: string, method: string, result: 'void' | 'text' | 'int' | 'float' | 'bool', ...args: (string | number | boolean)[]): HostValue
}

export interface PagePort {
  /** Any letter case, percent-decoded; a broken escape gives the raw text. */
  query(name: string): string | null
  /** The page's parameters as they stand in its address, without the question mark. */
  readonly search: string
  reload(): void
  openWindow(address: string): void
  alert(text: string): void
  title: string
  /** Called from a click and done within that turn; false: only logged. */
  copyText(text: string): boolean
  /** Rows from the top. */
  jpegDataUrl(pixels: Uint8Array, width: number, height: number): string
  readonly platform: string
  readonly userAgent: string
  readonly hasMediaDevices: boolean
  readonly connection: { type?: string; effectiveType?: string } | null
  onError(fn: (file: string, line: number, message: string, error: unknown) => void): void
  onFocus(fn: (inside: boolean) => void): void
  focusCanvas(): void
}

export interface TextPort {
  measure(text: string, style: TextStyle): number
  metrics(style: TextStyle): { ascent: number; descent: number; lineHeight: number }
  /** Missing characters have arrived: measure and draw the texts anew. */
  onFonts(fn: () => void): void
}

// --- drawing -------------------------------------------------------------------------------------

export type BlendFactor = 'zero' | 'one' | 'srcColor' | 'srcAlpha' | 'dstColor' | 'dstAlpha' | 'oneMinusSrcAlpha' | 'oneMinusSrcColor'

export interface VertexAttribute {
  name: string
  type: 'f32' | 'u8n'
  count: 1 | 2 | 4
}

/** `view` maps world units (y up) to target pixels from the bottom left. */
export interface DrawPass {
  camera: Camera
  groups: string[]
  target: RenderTexture | null
  view: Matrix
  clear: Color | null
}

export interface DrawPort {
  /** Every SceneNode gets one when it is made. */
  createNode(): DrawNode
  createSprite(): SpriteFace
  createMesh(): MeshFace
  createGraphics(): GraphicsFace
  createText(): TextFace
  /** The node whose subtree is on screen: the scene's root. */
  setRoot(root: DrawNode): void
  render(pass: DrawPass): void
  renderNode(node: DrawNode, target: RenderTexture, view: Matrix): void
  readPixels(target: RenderTexture): Uint8Array
  resize(canvas: Size, units: Size): void
  /** The texture's `wrap` has changed. */
  setWrap(texture: Texture): void
  /** Uploads the texture before it is drawn. */
  prepare(texture: Texture): void
  /** Called when the texture's bytes have changed. */
  upload(texture: DataTexture): void
  free(texture: Texture): void
  /** Frees the text pages on which no text lies any more. */
  clearTextCache(): void
  /** Shows frame rate, frame time, draw calls and nodes; null hides them. */
  showStats(stats: { frameRate: number; frameTime: number } | null): void
}

export interface DrawNode {
  /** Node space, y up; the adapter turns it over. */
  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void
  setVisible(on: boolean): void
  /** 0 to 255. */
  setOpacity(value: number): void
  insert(child: DrawNode, index: number): void
  remove(child: DrawNode): void
  /** What the node itself shows, below its children. */
  setFace(face: Face | null): void
  /** In the node's own space, y up; x and y are the lower left corner. */
  setClip(rect: Rect | null): void
  setStencil(shape: DrawNode | null, inverted: boolean): void
  /** The subtree gets batches of its own from now on. */
  batchApart(): void
  /** Draw this subtree from the group's own root; null: with its parent again. */
  drawInGroup(group: string | null): void
  /** Before each pass that draws the group: what the node's parents would give it. */
  placeSeparately(world: Matrix, opacity: number, visible: boolean): void
  destroy(): void
}

export interface Face {
  setBox(width: number, height: number, anchorX: number, anchorY: number): void
  setLook(color: Color, gray: boolean, src: BlendFactor, dst: BlendFactor): void
  /** Takes the material with its present switches. Its properties are read whenever it is drawn. */
  setMaterial(material: Material): void
  destroy(): void
}

export interface SpriteFace extends Face {
  setFrame(frame: SpriteFrame | null): void
  setFill(sprite: Sprite): void
}

/** Armatures, particles, bitmap texts, sprites with own vertices. */
export interface MeshFace extends Face {
  setMesh(format: readonly VertexAttribute[], vertices: ArrayBuffer, indices: Uint16Array, indexCount: number): void
  setTexture(texture: Texture | null): void
  /** Instead of one texture: the mesh shows pictures of several pages, one run of triangles after another. */
  setRuns(runs: readonly MeshRun[]): void
}

export interface MeshRun {
  texture: Texture
  /** How many of the mesh's indices belong to it. */
  indexCount: number
}

export interface GraphicsFace extends Face {
  add(shape: Shape): void
  /** Drops all shapes after the first `count`. */
  keep(count: number): void
}

export interface TextFace extends Face {
  setBlock(block: TextBlock | null): void
}
