/*
 * A login notice whose button opens the rebate's page, handed as a callback to the inherited
 * openAndSkipPopups.
 */
import { ActivityId } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { Click } from '#framework/module/bindings'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { LoginNotice } from '#widgets/features/activity/families/LoginNotice'

/** Announces the rebate for recharges. */
export class Activity39Window extends LoginNotice {
  protected readonly dayFlag = FrontIndexDefine.activity39index

  @Click('btnSee')
  onSee(): void {
    this.openAndSkipPopups(() => ActivityMgr.openActivity(ActivityId.Rebate))
  }
}
