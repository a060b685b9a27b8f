/*
 * Shows one quiz question and judges the answer. `setData` stacks the options below the question
 * and restores the choices from the cache; each tap changes the options and writes the choices
 * back. An option's state lives in its controller "check", from which `chosen` reads the positions
 * for both judging and storing.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged } from '#platform/ui/text/Tagged'
import type { FAQTestTypeData } from '#tables/readers/FAQTestConfig'
import { selectPage } from '#widgets/selectPage'

export enum Verdict {
  Unanswered,
  Right,
  Wrong,
  Incomplete,
}

/** Pages of an option's controller "check". */
enum Check {
  Off,
  On,
  Wrong,
}

const SINGLE_CHOICE = 1

class TestOption extends FuiComponent {
  get check(): Check {
    return this.getController('check').selectedIndex
  }

  set check(page: Check) {
    selectPage(this, 'check', page)
  }
}

/** A question of the quiz with its options. The choices are kept until the game is restarted. */
export class TestQuestion extends FuiComponent {
  private row!: FAQTestTypeData
  private readonly options: TestOption[] = []

  setData(row: FAQTestTypeData): void {
    // The choices are stored as digits, one for each position: "02" means the first and the third
    // option. This needs positions below 10.
    const stored = MVCMgr.inputCacheProxy.faqTest[row.id] ?? ''
    this.row = row
    this.getChild('txtAsk').text = Tagged.of(`${row.id}.${row.question}`)
    for (const [i, words] of row.option.entries()) {
      const option = FuiPackage.create(UIDefine.FAQ, 'TestOption', TestOption)
      if (!option) continue
      option.getChild('txtOption').text = Tagged.of(words)
      option.check = stored.includes(String(i)) ? Check.On : Check.Off
      selectPage(option, 'bg', i % 2)
      option.onClick(() => this.choose(option))
      // The component's height is the place for the next option. At a height of 100, two options
      // of 40 go to 100 and 140, and the height ends at 180.
      option.y = this.height
      this.height += option.height
      this.options.push(this.addChild(option))
    }
  }

  /** Also marks the wrong choices. An answer that is both wrong and incomplete is `Wrong`. */
  checkAnswer(): Verdict {
    const chosen = this.chosen()
    // The table counts answers from 1. With the answer [1, 3] and the choices [0, 1], position 1
    // becomes 2 and is wrong.
    const wrong = chosen.filter((i) => !this.row.answer.includes(i + 1))
    for (const i of wrong) this.options[i].check = Check.Wrong
    if (chosen.length === 0) return Verdict.Unanswered
    if (wrong.length > 0) return Verdict.Wrong
    // No choice is wrong at this point, so fewer choices than answers can only mean that some are
    // missing.
    return chosen.length < this.row.answer.length ? Verdict.Incomplete : Verdict.Right
  }

  private choose(option: TestOption): void {
    // The tapped option is cleared too, so the next line always turns it on: a single choice can
    // be changed, but not taken back.
    if (this.row.type === SINGLE_CHOICE) for (const one of this.options) one.check = Check.Off
    option.check = option.check === Check.Off ? Check.On : Check.Off
    MVCMgr.inputCacheProxy.faqTest[this.row.id] = this.chosen().join('')
  }

  /** Positions, from 0. */
  private chosen(): number[] {
    // `Check.Wrong` counts as chosen, so marking an option doesn't remove it from the answer.
    return this.options.flatMap(({ check }, i) => (check === Check.Off ? [] : i))
  }
}
