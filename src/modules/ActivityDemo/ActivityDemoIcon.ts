import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

/** The smallest icon of an activity: a tap opens the activity. */
export class ActivityDemoIcon extends BaseActivityIconMediator {}
