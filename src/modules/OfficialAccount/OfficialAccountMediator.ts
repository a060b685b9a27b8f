import { ModuleWindow } from '#framework/module/ModuleWindow'
import { TopPageMediator } from '#widgets/features/activity/TopPageMediator'

/** A page of the activity centre that is only there to be read. */
export class OfficialAccountMediator extends TopPageMediator {
  protected readonly page = { window: ModuleWindow, item: 'OfficialAccountUI' }
}
