/*
 * Shows one prompt entry as a line with an icon, a text, a background page and, for a status that
 * ends, the seconds left. `setData` first resets what the previous entry left behind, then sets up
 * the new one. After that `OnUpdate` must be called regularly, or the seconds stand still.
 */
import type { BattlePromptInfo } from '#battle/comps/BattlePromptInfo'
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { setTexts } from '#battle/hud/notices/pieces/views'
import type { PromptValues } from '#battle/hud/notices/prompts/replaceStr'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { passedTime } from '#common/BattleTime'
import { BundleDefine } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { TextValue } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Pages of the background. */
const PLAIN = 0
const ITEM = 3
const BLINKING: Record<number, string> = { 1: 'bgRed', 2: 'bgBlue' }

/** One line of the prompt list. */
export class BattlePromptComp extends FuiComponent {
  info: BattlePromptInfo | null = null
  private picture!: IconBox
  private blink: FuiTransition | null = null
  private status: StatusInfo | undefined
  /**
   * The second that was written last, so that the text is rebuilt only when the number changes. -1
   * equals no second that can be shown.
   */
  private shownSeconds = -1

  override onConstruct(): void {
    super.onConstruct()
    this.picture = new IconBox(this.getChild('iconBox'))
  }

  /** null hides the line. */
  setData(entry: BattlePromptInfo | null): void {
    // Must be set before `setTxt` runs, because that reads the choice of font from it.
    this.info = entry
    this.visible = !!entry
    // The previous entry may still be blinking on this line.
    this.blink?.stop()
    this.status = undefined
    this.shownSeconds = -1
    if (!entry) return
    const { icon, bgTypeData } = entry.typeData
    if (icon) this.picture.show(BundleDefine.BATTLE, icon)
    else this.picture.clear()
    this.setTxt(entry.desc)
    const { type = PLAIN, loop = 0 } = bgTypeData ?? {}
    const values: PromptValues | null = entry.exData
    // With `loop` 3, an entry whose `loopNum` has reached 3 gets the plain page and doesn't blink
    // again. With `loop` 0 this is never the case.
    const hasBlinked = type in BLINKING && loop > 0 && entry.loopNum >= loop
    selectPageIfThere(this, 'c1', hasBlinked ? PLAIN : type)
    if (type in BLINKING && !hasBlinked) this.startBlink(this.getChildByPath(BLINKING[type]).getTransition('t0'), entry, loop)
    if (type === ITEM) setTexts(this, { 'skillComp/txt': values?.itemName ?? '' })
    if (bgTypeData) this.status = values?.statusInfo
    // Adds the seconds at once instead of at the next tick.
    this.OnUpdate()
  }

  OnUpdate(): void {
    const { info, status } = this
    if (!info || !status?.statusTypeData || status.isforever) return
    const left = status.endTime - passedTime()
    // Rounded down: 2999 ms left are shown as 2s, the last 999 ms as 0s. Once the time is up, the
    // last text stays until the line gets other data.
    const seconds = Math.floor(left / 1000)
    if (left <= 0 || seconds === this.shownSeconds) return
    this.shownSeconds = seconds
    this.setTxt(tagged`${info.desc}${seconds}s`)
  }

  /** The entry counts its blinks itself, because it may move to another line. */
  private startBlink(blink: FuiTransition, entry: BattlePromptInfo, times: number): void {
    this.blink = blink
    const again = (): void => {
      // Counts a finished blink, then decides on the next. With `times` 3, a fresh entry blinks
      // three times, and one that arrives with `loopNum` 1 twice more.
      if (++entry.loopNum < times) blink.play(again)
    }
    if (times > 0) blink.play(again)
    else blink.play(null, -1)
  }

  private setTxt(text: TextValue): void {
    const inImageFont = !!this.info?.typeData.useImgFont
    selectPage(this, 'txtType', inImageFont)
    // Both fields are written each time, so that the unused one can't keep the text of an earlier
    // entry.
    setTexts(this, { txt: inImageFont ? '' : text, imgTxt: inImageFont ? text : '' })
  }
}

bindToBattleUi(BattlePromptComp, BATTLE_UI, 'PromptComp')
