/*
 * Registers the quest page under its UI id, without an icon class. Creating the mediator also
 * prints a banner and a small picture to the console.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { Activity2UI } from '#modules/Activity2/Activity2UI'
import { definePage, PageMediator } from '#widgets/features/activity/PageMediator'

/**
 * The markup is percent-encoded, because its quotes, spaces and angle brackets have no place in a
 * plain data URI.
 */
const MOON = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path fill="orange" d="M5 0a4 4 0 1 0 3 6 4 4 0 0 1-3-6"/></svg>')}`

class Activity2Mediator extends PageMediator {
  protected readonly page = { id: ActivityId.Quests, window: Activity2UI, item: 'ActivityUI', marksSeen: true }

  constructor() {
    super()
    Log.big('■■■■ Activity2 夜幕下有礼 ■■■■', 'orange')
    Log.img(MOON, 32, 32)
  }
}

export const register = definePage(UIDefine.Activity2, Activity2Mediator)
