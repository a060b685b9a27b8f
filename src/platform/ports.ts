/**
 * The interfaces to everything outside of the program. Ports are as small as possible: all rules are above them, so that
 * browser and headless runs share them.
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

/** Sends reliable datagrams; provided by a phone's app. */
export interface KcpEndpoint {
  onmessage: ((e: { data: ArrayBuffer }) => void) | null
  /** `localPort`: 0 for any free port. Returns the port; throws if there is none. */
  setContext(host: string, port: number, localPort: number): number
  nodelay(mode: number, interval: number, resend: number, noCongestion: number): void
  /** Passes received data to `onmessage` at once. */
  recv(): void
  send(bytes: Uint8Array): void
  dispose(): void
}

export interface Ports {
  clock: ClockPort
  screen: ScreenPort
  /** null if nothing is drawn; nodes then have no `engDraw`. */
  draw: DrawPort | null
  text: TextPort
  input: InputPort
  edit: EditPort
  assets: AssetPort
  audio: AudioPort
  /** Films and web pages above the canvas. */
  overlay: OverlayPort | null
  storage: StoragePort
  /** Phone builds only. */
  files: FilePort | null
  web: WebPort
  sockets: SocketPort
  /** Makes an endpoint. Phone builds only. */
  kcp: (() => KcpEndpoint) | null
  /** Phone builds only. */
  host: HostPort | null
  /** Browsers only. */
  page: PagePort | null
  facts: DeviceFacts
  /** Restarts the client: a browser reloads the page as soon as its host answers, and a headless client stops and tells the test. */
  restart(): void
  /** Whether the host that gave the page answers now. Without one, as in apps, there is nothing to wait for. */
  isHostThere(): Promise<boolean>
  /** Errors that nobody has caught, also in phone apps: the engine only sees those of its own calls. */
  onError(fn: (file: string, line: number, message: string, error: unknown) => void): void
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
  /** Whether the page came encrypted. */
  isPageSecure: boolean
  networkType(): NetworkType
}

export interface ClockPort {
  /** ms, never set back. */
  now(): number
  /** ms since 1970. */
  wall(): number
  /** Runs once. */
  setTimer(fn: () => void, ms: number): unknown
  clearTimer(handle: unknown): void
  /** Called once, by the frame loop. */
  onFrame(fn: () => void): void
}

/** In canvas pixels from the top left. */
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
  /** When it happened, by the clock's `now()`, if that isn't now: a busy page hears of it late. */
  time?: number
}

export interface WheelInput {
  x: number
  y: number
  dx: number
  dy: number
}

/** In canvas pixels from the top left. */
export interface InputPort {
  onPointer(fn: (e: PointerInput) => void): void
  onWheel(fn: (e: WheelInput) => void): void
  onKey(fn: (type: 'down' | 'up', e: KeyInput) => void): void
}

export interface Overlay {
  /** `world` converts from the node's box (origin at its top left corner, y down) to canvas pixels from the top left. */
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

/** "failed": the film can't be loaded, or the device can't play films of its kind. */
export type VideoEvent = 'ready-to-play' | 'clicked' | 'completed' | 'failed'

export interface VideoField extends Overlay {
  /** Seconds. */
  time: number
  /** 0 to 1. */
  volume: number
  /** Fills its box, even if that changes its proportions. */
  stretched: boolean
  readonly playing: boolean
  source(url: string | null): void
  /** Restarts a film that has ended, and loads one anew that has failed. */
  play(): void
  pause(): void
}

export interface OverlayPort {
  video(on: (event: VideoEvent) => void): VideoField
  page(): PageField
}

export interface AssetPort {
  /** `bundle`: its name, or the address from which it was requested. */
  address(bundle: string, file: string, version?: string): string
  readBytes(url: string): Promise<Uint8Array>
  readText(url: string): Promise<string>
  /** Without a browser only the size is read. */
  readImage(url: string): Promise<{ width: number; height: number; source: unknown }>
  /** Begins to load the file for somebody who will read it soon. */
  fetchEarly?(url: string): void
  /** Called when the file's content was damaged, so that the next read doesn't take it from a cache. */
  distrust?(url: string): void
}

export interface AudioPort {
  /** Decodes the clip first if needed. If that takes longer than `patience`, in seconds, the sound stays silent, but still ends. */
  start(clip: AudioClip, offset: number, loop: boolean, volume: number, ended: () => void, patience: number): AudioVoice
  /** null frees all clips. */
  unload(clip: AudioClip | null): void
  /** Whether sound is possible now. It isn't before the first touch and in the background. */
  readonly unlocked: boolean
  /** The listener is called whenever sound becomes possible. */
  onUnlock(fn: () => void): void
  suspend(): void
  resume(): void
}

export interface AudioVoice {
  setVolume(v: number): void
  /** Factors by which the volume is multiplied. */
  setChannels(left: number, right: number): void
  position(): number
  stop(): void
}

export interface StoragePort {
  getItem(key: string): string | null
  /** False if the device refuses (full, or private mode). Then the text counts until the page is closed. */
  setItem(key: string, text: string): boolean
  removeItem(key: string): void
}

/** A phone's files. Paths that begin with "@assets/" are in the app's package and can't be written. */
export interface FilePort {
  /** Ends with "/". */
  readonly writablePath: string
  exists(path: string): boolean
  readText(path: string): string | null
  readBytes(path: string): Uint8Array | null
  /** Makes missing folders. False if the device refuses. */
  writeText(path: string, text: string): boolean
  writeBytes(path: string, bytes: Uint8Array): boolean
  /** Replaces what is there. */
  rename(from: string, to: string): boolean
  /** Removes a file, or a folder with its contents. */
  remove(path: string): boolean
  /** Folders, ending with "/", that the app searches for its files before its package. */
  getSearchPaths(): string[]
  setSearchPaths(paths: string[]): void
}

export interface WebRequest {
  url: string
  method?: 'GET' | 'POST'
  body?: string | Uint8Array
  timeout?: number
  binary?: boolean
  /** Gets the number of bytes received so far. */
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
  /** Events come in a later task, and none after `closed`. `late`: ms between a message's arrival and its event. */
  open(
    url: string,
    protocols: string[] | undefined,
    on: { open(): void; message(data: ArrayBuffer, late?: number): void; error(reason: string): void; closed(code: number, reason: string): void },
  ): { send(bytes: Uint8Array): void; close(): void }
}

export type HostValue = string | number | boolean | null

/**
 * The app around a phone build. `target` and `method` are a class and a static method on Android, and a class and a
 * selector on iOS. Answers that take time come later, as calls of a global function.
 */
export interface HostPort {
  /** null if there is no answer, or no such method, which is reported. Structured answers are JSON. */
  call(target: string, method: string, result: 'void' | 'text' | 'int' | 'float' | 'bool', ...args: (string | number | boolean)[]): HostValue
}

export interface PagePort {
  /** Any letter case, percent-decoded; a broken escape gives the raw text. */
  query(name: string): string | null
  /** Without its parameters, which may sign the player in. */
  readonly address: string
  /** The page's parameters as they stand in its address, without the question mark. */
  readonly search: string
  reload(): void
  openWindow(address: string): void
  alert(text: string): void
  title: string
  /** Only works within a click. False if the browser has refused, which is logged. */
  copyText(text: string): boolean
  /** Rows from the top. */
  jpegDataUrl(pixels: Uint8Array, width: number, height: number): string
  readonly platform: string
  readonly userAgent: string
  readonly hasMediaDevices: boolean
  readonly connection: { type?: string; effectiveType?: string } | null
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
  /** Frees text pages that hold no text any more. */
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
  /** Gives the subtree draw batches of its own. */
  batchApart(): void
  /** Draws the subtree in that render group instead of with its parent; null ends that. */
  drawInGroup(group: string | null): void
  /** Called before each pass of that group, with what the parents would give to the node. */
  placeSeparately(world: Matrix, opacity: number, visible: boolean): void
  destroy(): void
}

export interface Face {
  setBox(width: number, height: number, anchorX: number, anchorY: number): void
  setLook(color: Color, gray: boolean, src: BlendFactor, dst: BlendFactor): void
  /** Uses the material's switches as they are now, but its properties as they are at each drawing. */
  setMaterial(material: Material): void
  destroy(): void
}

export interface SpriteFace extends Face {
  setFrame(frame: SpriteFrame | null): void
  setFill(sprite: Sprite): void
}

/** For skeletons, particles, bitmap texts and sprites with their own vertices. */
export interface MeshFace extends Face {
  setMesh(format: readonly VertexAttribute[], vertices: ArrayBuffer, indices: Uint16Array, indexCount: number): void
  setTexture(texture: Texture | null): void
  /** Several textures instead of one, each for a number of successive triangles. */
  setRuns(runs: readonly MeshRun[]): void
}

export interface MeshRun {
  texture: Texture
  /** The number of indices that use it. */
  indexCount: number
}

export interface GraphicsFace extends Face {
  add(shape: Shape): void
  /** Removes all shapes after the first `count`. */
  keep(count: number): void
}

export interface TextFace extends Face {
  setBlock(block: TextBlock | null): void
}
