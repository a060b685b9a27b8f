import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Opens the form. Only shown if the icon table lists it. */
export class FeedbackIcon extends BaseModuleIconMediator {}
