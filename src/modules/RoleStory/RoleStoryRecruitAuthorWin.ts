/*
 * Shows the player's own user id and the topic of a vote, and hides on a tap on btnClose or bgCom.
 * ChapterVotes calls setTopic before each show, because the hidden window is reused and the
 * chapter may have changed.
 */
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleStoryVoteTypeData } from '#tables/readers/RoleStoryVoteConfig'

/** Invites the player to write the next part of the story. */
export class RoleStoryRecruitAuthorWin extends OwnedWindow {
  override adaptScreen = true
  private txtQQ!: FuiObject
  private txtTopic!: FuiObject

  setTopic({ topic }: RoleStoryVoteTypeData): void {
    this.txtQQ.text = GlobalValue.userInfo.userID
    this.txtTopic.text = Tagged.of(topic)
  }

  @Click('btnClose')
  @Click('bgCom')
  onClose(): void {
    this.hide()
  }
}
