/*
 * Registers the Commentator module and picks its window from the start parameters. The mediator
 * opens one of two windows with the same options, and their ready callback reports the opening as
 * complete.
 */
import { CommentatorScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { CommentatorApplyWindow } from '#modules/Commentator/CommentatorApplyWindow'
import { CommentatorShowWindow } from '#modules/Commentator/CommentatorShowWindow'

interface CommentatorParams {
  type?: CommentatorScreen
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Commentator: CommentatorParams
  }
}

class CommentatorMediator extends MyModuleMediator<CommentatorParams> {
  override startModule(params?: CommentatorParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const options = { showLoading: true, ready: () => this.dispatchModuleOpenComplete() }
    // The else branch also takes a start without params or without a type, so the apply window is
    // the default.
    if (params?.type === CommentatorScreen.COMMENTATOR_AND_AUDIENCE) this.openModuleWindow(CommentatorShowWindow, 'ShowUI', options)
    else this.openModuleWindow(CommentatorApplyWindow, 'ApplyUI', options)
  }
}

export const register = defineModule(UIDefine.Commentator, CommentatorMediator)
