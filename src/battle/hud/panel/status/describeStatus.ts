import type { StatusInfo } from '#battle/comps/StatusInfo'

type Numbers = Pick<StatusInfo, 'reamainTime' | 'keepTime' | 'statusProps' | 'isforever'>

const ENDLESS = '∞'

/** Fills the first of each placeholder: "{0}" and "keepTime" with the duration, "{3}" with the value of that property. */
export function describeStatus(desc: string, { reamainTime, keepTime, statusProps, isforever }: Numbers): string {
  let text = desc.replace('{0}', isforever ? ENDLESS : String(reamainTime)).replace('keepTime', isforever ? ENDLESS : (keepTime / 1000).toFixed(1))
  for (const [name, value] of statusProps) {
    if (value === undefined) continue
    const placeholder = `{${name}}`
    const isPercent = text[text.indexOf(placeholder) + placeholder.length] === '%'
    text = text.replace(placeholder, String(Number((isPercent ? value * 100 : value).toFixed(1))))
  }
  return text
}
