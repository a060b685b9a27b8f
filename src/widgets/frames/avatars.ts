import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FrameMgr } from '#widgets/frames/FrameMgr'

/**
 * A player's picture in his frame, with his VIP badge unless `noble` is left out. Its screen has to remove it with `removeAvatar`; rows that extend
 * `PlayerRow` do that by themselves (`showHead`).
 */
export function showAvatar(box: FuiComponent, { headFrameID, avatar, noble }: { headFrameID?: number; avatar?: string; noble?: object | null }): void {
  if (headFrameID) FrameMgr.instance.setFrameUi(box, headFrameID, avatar, noble)
  else removeAvatar(box)
}

export function removeAvatar(box: FuiComponent | undefined): void {
  FrameMgr.instance.removeFrameUi(box)
}
