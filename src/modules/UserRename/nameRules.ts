import { StringUtil } from '#common/StringUtil'

/** An ideograph counts two. */
const LONGEST = 12

/** What is left of typed text: ideographs, letters and digits, as many as a name may have. */
export function filterName(typed: string): string {
  return StringUtil.subChineseStr(typed.replace(/[^\u4E00-\u9FA5a-zA-Z0-9]/g, ''), LONGEST)
}

/** Why the name isn't sent, if it isn't. */
export function faultOfName(name: string, current: string): string | undefined {
  const checks: [fails: boolean, why: string][] = [
    [name === '', '请先输入昵称'],
    [!StringUtil.isValidUserName(name), '新昵称只能包含文字、字母和数字'],
    [/^\d+$/.test(name), '新昵称不能是纯数字'],
    [name === current, '新昵称与当前一样，不需改名'],
    [StringUtil.getLength(name) > LONGEST, '昵称长度上限为6个字'],
  ]
  return checks.find(([fails]) => fails)?.[1]
}
