import { FrameType } from '#common/define/Enums'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { Head } from '#widgets/features/social/players'
import { FrameMgr } from '#widgets/frames/FrameMgr'

// biome-ignore lint/suspicious/noExplicitAny: what a mixin has to accept
type ComponentClass = new (...args: any[]) => FuiComponent

/** For whatever shows avatars and chat bubbles: they are handed back when it is disposed. */
export function WithFrames<B extends ComponentClass>(Base: B) {
  return class extends Base {
    private holders?: Set<FuiComponent>

    showHead(holder: FuiComponent, { headFrameID, avatar, noble }: Head): void {
      this.showFrame(holder, FrameType.Head, headFrameID, avatar, noble)
    }

    /** The usual one of its kind stands in for a frame that the table lacks. */
    showFrame(holder: FuiComponent, type: FrameType, frameID: number | undefined, avatar?: string, noble?: NobleInfo): void {
      const named = frameID ? FrameConfig.inst.getTypeData(frameID, false) : null
      const row = named?.type === type ? named : FrameConfig.inst.getDefaultByType(type)
      this.holders ??= new Set()
      this.holders.add(holder)
      if (row) FrameMgr.instance.setFrameUi(holder, row.id, avatar, noble)
    }

    override dispose(): void {
      for (const holder of this.holders ?? []) FrameMgr.instance.removeFrameUi(holder)
      super.dispose()
    }
  }
}
