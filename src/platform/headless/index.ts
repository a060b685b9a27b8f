/** The ports of a client without a browser: Node's own functions where it has them, and otherwise fakes that tests control. */
import { DiskAssets } from '#platform/headless/DiskAssets'
import { FakeEdit } from '#platform/headless/FakeEdit'
import type { FakeHost } from '#platform/headless/FakeHost'
import { FakeInput } from '#platform/headless/FakeInput'
import { FakeOverlay } from '#platform/headless/FakeOverlay'
import { FakePage } from '#platform/headless/FakePage'
import { FakeScreen } from '#platform/headless/FakeScreen'
import { FixedText } from '#platform/headless/FixedText'
import type { MemoryFiles } from '#platform/headless/MemoryFiles'
import { MemoryStorage } from '#platform/headless/MemoryStorage'
import { NodeSockets } from '#platform/headless/NodeSockets'
import { NodeWeb } from '#platform/headless/NodeWeb'
import { RecordingDraw } from '#platform/headless/RecordingDraw'
import { SilentAudio } from '#platform/headless/SilentAudio'
import { RealClock, SteppedClock } from '#platform/headless/SteppedClock'
import type { DeviceFacts, Ports } from '#platform/ports'
import { NetworkType } from '#platform/ports'
import type { Size } from '#platform/util/geometry'

export interface HeadlessOptions {
  /** Folder of the built bundles. */
  bundles: string
  clock: 'stepped' | 'real'
  /** ms since 1970 at which a stepped clock starts. */
  startDate: number
  screen: Size
  facts: Partial<DeviceFacts>
  /** The app of a phone build. */
  host: FakeHost
  page: FakePage | null
  kcp: Ports['kcp']
  files: MemoryFiles
  /** Records what would be drawn. Without it, nothing is made for drawing at all. */
  draw: boolean
  storage: Record<string, string>
}

export interface HeadlessPorts extends Ports {
  draw: RecordingDraw | null
  clock: SteppedClock
  screen: FakeScreen
  input: FakeInput
  edit: FakeEdit
  overlay: FakeOverlay
  audio: SilentAudio
  storage: MemoryStorage
  page: FakePage | null
  /** How often the application has restarted. */
  restarts: number
  /** The host of the page doesn't answer. */
  isHostGone: boolean
}

export function headlessPorts(options: Partial<HeadlessOptions> = {}): HeadlessPorts {
  const edit = new FakeEdit()
  const clock = options.clock === 'real' ? (new RealClock() as unknown as SteppedClock) : new SteppedClock(options.startDate)
  const ports: HeadlessPorts = {
    clock,
    screen: new FakeScreen(options.screen ?? { width: 1280, height: 720 }),
    draw: options.draw ? new RecordingDraw() : null,
    text: new FixedText(),
    input: new FakeInput(edit),
    edit,
    assets: new DiskAssets(options.bundles ?? '.build/public/bundles', options.files),
    audio: new SilentAudio(clock),
    overlay: new FakeOverlay(clock),
    storage: new MemoryStorage(options.storage),
    files: options.files ?? null,
    web: new NodeWeb(),
    sockets: new NodeSockets(),
    kcp: options.kcp ?? null,
    host: options.host ?? null,
    page: options.page === undefined ? new FakePage() : options.page,
    facts: { isNative: false, isMobile: false, os: 'other', isPageSecure: false, networkType: () => NetworkType.LAN, ...options.facts },
    restarts: 0,
    restart() {
      ports.restarts++
    },
    isHostGone: false,
    isHostThere: async () => !ports.isHostGone,
    // Node reports its errors itself.
    onError() {},
  }
  if (ports.page) ports.page.focusCanvas = () => edit.blur()
  return ports
}
