import { ModuleWindow } from '#framework/module/ModuleWindow'
import { TopPageMediator } from '#widgets/features/activity/TopPageMediator'

/** A page of the activity center that only shows information. */
export class OfficialAccountMediator extends TopPageMediator {
  protected readonly page = { window: ModuleWindow, item: 'OfficialAccountUI' }
}
