import { FakeVideo } from '#platform/headless/FakeVideo'
import type { ClockPort, OverlayPort, PageField, VideoEvent } from '#platform/ports'
import type { Size } from '#platform/util/geometry'
import type { Matrix } from '#platform/util/Matrix'

/** A web page above the canvas. Position and size are canvas pixels from the top left. */
export interface ShownPage extends Size {
  url: string
  html: string
  x: number
  y: number
  opacity: number
  visible: boolean
}

export class FakeOverlay implements OverlayPort {
  readonly pages = new Set<ShownPage>()
  readonly videos = new Set<FakeVideo>()

  constructor(private readonly clock: ClockPort) {}

  video(on: (event: VideoEvent) => void): FakeVideo {
    return new FakeVideo(this.clock, on, this.videos)
  }

  page(): PageField {
    const page: ShownPage = { url: '', html: '', x: 0, y: 0, width: 0, height: 0, opacity: 1, visible: false }
    this.pages.add(page)
    return {
      open: (url) => Object.assign(page, { url, html: '' }),
      show: (html) => Object.assign(page, { url: '', html }),
      place(world: Matrix, width, height, opacity, visible) {
        Object.assign(page, { x: world.tx, y: world.ty, width: width * world.a, height: height * world.d, opacity, visible })
      },
      remove: () => this.pages.delete(page),
    }
  }
}
