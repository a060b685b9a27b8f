/*
 * Adds the two buttons that lift a gag or a seal to the notice, whose texts and other buttons are
 * inherited. Each asks first, and sends its command with the userID and the report's id, if there
 * is one, only after a yes.
 */
import { Click } from '#framework/module/bindings'
import { GmSealUserTipsWin } from '#modules/GmModule/GmSealUserTipsWin'
import { confirmMeasure, targetOf } from '#modules/GmModule/tools/measures'
import { tagged } from '#platform/ui/text/Tagged'
import { GMHandler } from '#session/handlers/GMHandler'

/** The notice as a manager sees it. */
export class GmPardonWin extends GmSealUserTipsWin {
  @Click('btnJiejin')
  onLiftGag(): void {
    const { userID, name, tipOffRid } = targetOf(this.params)
    confirmMeasure(tagged`是否解除对${name}的发言限制？`, () => GMHandler.instance.cmdUnGagUser(userID, tipOffRid))
  }

  @Click('btnUnSeal')
  onLiftSeal(): void {
    const { userID, name, tipOffRid } = targetOf(this.params)
    confirmMeasure(tagged`是否解除对${name}的封号限制？`, () => GMHandler.instance.cmdUnSealUser(userID, tipOffRid))
  }
}
