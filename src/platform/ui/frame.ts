/** Lists that the root runs in each frame, in this order. Objects add themselves while they need it. */
import { FrameList } from '#platform/engine/loop'

/** Transitions, gliding scroll panes. */
export const uiMotion = new FrameList()
/** `onUpdate` of the components on the stage whose class has one. */
export const uiUpdates = new FrameList()
