/*
 * Plays the opening story in a box of this view and reports its end once. play() picks puppets for
 * phone browsers and a film elsewhere, with the puppets taking over if the film fails. The skip
 * button and the story itself both arrive at end(), which disposes the story, takes the view off
 * its parent and only then sends the notification.
 */
import { ChannelFun } from '#common/ChannelFun'
import { DebugValue } from '#common/DebugValue'
import { GuideSeqType, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { FilmStory } from '#modules/guide/screens/intro/FilmStory'
import { PuppetStory } from '#modules/guide/screens/intro/PuppetStory'
import type { Story } from '#modules/guide/screens/intro/Story'
import { CMD } from '#net/CMD'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** For testers, by the name of their button. */
const DEBUG_BUTTONS: Record<string, () => void> = {
  btn() {
    if (GlobalValue.userInfo.isHumanFirstGuide) CMD.instance.skipGuide()
    else CMD.instance.skipGhostGuide()
    GlobalValue.refreshGame()
  },
  autoBtn() {
    DebugValue.isDebugAuToGuide = true
  },
  ghostFirstBtn: () => CMD.instance.GMFunc({ methods: 'setGuideSeqType', guideSeqType: GuideSeqType.GhostFirst }, () => GlobalValue.refreshGame()),
}

/** The story that opens a first tutorial, with a button that skips it. */
export class GuideVideoUI extends FuiComponent {
  private story: Story | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.getChild('jumpBtn').onClick(() => {
      CMD.instance.operlog(LogId.Log_1000)
      this.end()
    })
    for (const [name, act] of Object.entries(DEBUG_BUTTONS)) {
      const button = this.findChild(name)
      // A package without this button is fine. Visibility is decided once, at construction, so a
      // later change of the debug flag doesn't show it.
      if (button) button.visible = DebugValue.isDebug
      button?.onClick(act)
    }
  }

  /** `onPlaying` runs when a film has played for a moment. */
  play(onPlaying: () => void): void {
    ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.teaching_click)
    const stage = { view: this, box: this.getChild<FuiComponent>('box'), ended: () => this.end() }
    // Also serves as the film's failure handler. The film is dropped first, which closes its
    // loading view and destroys its player before the puppets use the same box.
    const playPuppets = () => {
      this.dropStory()
      this.story = new PuppetStory(stage)
    }
    if (GlobalValue.isPhoneWeb) playPuppets()
    // Older iPhones can't play every kind of film.
    else this.story = new FilmStory(stage, onPlaying, playPuppets)
  }

  override dispose(): void {
    // Goes first, because a film still has to take its size listener off this view.
    this.dropStory()
    super.dispose()
  }

  private end(): void {
    // A film that is still loading or offline ignores the skip. After the first end there is no
    // story left, so a second call sends nothing.
    if (!this.story?.canEnd()) return
    this.dropStory()
    this.removeFromParent()
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_PLAY_VIEW_END)
  }

  private dropStory(): void {
    this.story?.dispose()
    this.story = undefined
  }
}
