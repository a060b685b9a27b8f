import { StringUtil } from '#common/StringUtil'

/** Chinese characters count as two. */
const MAX_LENGTH = 12

/** Removes everything but Chinese characters, letters and digits, and cuts the text to the maximum length. */
export function filterName(typed: string): string {
  return StringUtil.subChineseStr(typed.replace(/[^\u4E00-\u9FA5a-zA-Z0-9]/g, ''), MAX_LENGTH)
}

/** undefined: the name can be sent to the server. */
export function reasonNotToRename(name: string, current: string): string | undefined {
  const checks: [fails: boolean, reason: string][] = [
    [name === '', '请先输入昵称'],
    [!StringUtil.isValidUserName(name), '新昵称只能包含文字、字母和数字'],
    [/^\d+$/.test(name), '新昵称不能是纯数字'],
    [name === current, '新昵称与当前一样，不需改名'],
    [StringUtil.getLength(name) > MAX_LENGTH, '昵称长度上限为6个字'],
  ]
  return checks.find(([fails]) => fails)?.[1]
}
