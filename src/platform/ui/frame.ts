/** What the UI does each frame, in this order. The root runs the lists; whoever moves puts itself in while it does. */
import { FrameList } from '#platform/engine/loop'

/** Transitions, gliding scroll panes. */
export const uiMotion = new FrameList()
/** `onUpdate` of the components on the stage whose class has one. */
export const uiUpdates = new FrameList()
