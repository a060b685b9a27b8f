import { FrameType } from '#common/define/Enums'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { AvatarLook } from '#widgets/features/social/players'
import type { BadgeOptions } from '#widgets/frames/FrameBox'
import { FrameMgr } from '#widgets/frames/FrameMgr'

// biome-ignore lint/suspicious/noExplicitAny: what a mixin has to accept
type ComponentClass = new (...args: any[]) => FuiComponent

/** For components that show the frames of avatars and chat bubbles. The frames are released when the component is disposed. */
export function WithFrames<B extends ComponentClass>(Base: B) {
  return class extends Base {
    private holders: Set<FuiComponent> | undefined = undefined

    showHead(holder: FuiComponent, { headFrameID, avatar, noble }: AvatarLook, badge?: BadgeOptions): void {
      this.showFrame(holder, FrameType.Head, headFrameID, avatar, noble, badge)
    }

    /** Shows the default frame of that type if the table lacks this one. */
    showFrame(holder: FuiComponent, type: FrameType, frameID: number | undefined, avatar?: string, noble?: NobleInfo, badge?: BadgeOptions): void {
      const named = frameID ? FrameConfig.inst.getTypeData(frameID, false) : null
      const row = named?.type === type ? named : FrameConfig.inst.getDefaultByType(type)
      this.holders ??= new Set()
      this.holders.add(holder)
      if (row) FrameMgr.instance.setFrameUi(holder, row.id, avatar, noble, badge)
    }

    override dispose(): void {
      for (const holder of this.holders ?? []) FrameMgr.instance.removeFrameUi(holder)
      super.dispose()
    }
  }
}
