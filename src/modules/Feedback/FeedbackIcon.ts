import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** For lobbies whose icon table lists the form: a tap opens it. */
export class FeedbackIcon extends BaseModuleIconMediator {}
