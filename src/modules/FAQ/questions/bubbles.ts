/** The bubbles of question and answer. Each is as high as its text. */

import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import type { FAQTypeData } from '#tables/readers/FAQConfig'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { FrameMgr } from '#widgets/frames/FrameMgr'

const PADDING = 26
const PICTURE_GAP = 12

/** Returns the y at which the text ends. */
function setBubbleText(bubble: FuiComponent, text: string): number {
  const words = bubble.getChild<FuiTextField>('txtContent')
  words.text = Tagged.of(StringUtil.replaceWrapLine(text))
  return words.y + words.textHeight
}

/** Never lower than in its package, where a short text leaves room for the portrait beside it. */
function fitHeight(bubble: FuiComponent, end: number): void {
  bubble.height = Math.max(bubble.packageItem?.height ?? 0, end + PADDING)
}

export class MyChat extends FuiComponent {
  setData({ text }: FAQTypeData): void {
    this.getChild('txtName').text = shortNameOf(GlobalValue.userInfo)
    FrameMgr.instance.setMyFrameUi(this.getChild('comAvatar'))
    fitHeight(this, setBubbleText(this, text))
  }
}

export class AIChat extends FuiComponent {
  setData({ text, img }: FAQTypeData): void {
    const picture = this.getChild<FuiLoader>('ldrImg')
    const end = setBubbleText(this, text)
    picture.visible = Boolean(img)
    picture.y = end + PICTURE_GAP
    if (img) picture.url = `ui://${UIDefine.FAQ}/${img}`
    fitHeight(this, img ? picture.y + picture.height : end)
  }
}
