import { MyFuiComponent } from '#framework/module/MyFuiComponent'

/** A place for entries on the lobby's right side. */
export class HudRightCom extends MyFuiComponent {}
