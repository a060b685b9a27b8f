import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { WithFrames } from '#widgets/features/social/WithFrames'

/** A row that shows a player's avatar. */
export class PlayerRow extends WithFrames(MyFuiComponent) {}
