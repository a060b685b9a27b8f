import { DateUtil } from '#common/DateUtil'
import { DISPLAY_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'

export const ROLE_CHOOSER = 1
export const GHOST_GRADE_PAGE = 1
export const FIRST_VALUE_PAGE = 2
export const ROLE_PAGE = 6
export const PASS_LIST = '15'

interface Page {
  /** One list for each tab, or a single one for all tabs. */
  lists: string[]
  /** For the free mode, where that has its own. */
  freeLists?: string[]
  help?: string
}

/** The pages in the order of the left menu. */
export const PAGES: readonly Page[] = [
  { lists: ['1'] },
  { lists: ['2'] },
  { lists: ['3', '4', '5'], help: 'SaveTip' },
  { lists: ['6', '7', '8'], help: 'KillTip' },
  { lists: ['9', '10', '11'], help: 'RichTip' },
  { lists: ['12', '13', '14'], help: 'CharmTip' },
  // Each letter follows "role" and the role's id.
  { lists: ['w', 'm', 't'] },
  { lists: [PASS_LIST], help: 'PassCheckTip' },
  { lists: ['18', '19', '20'], freeLists: ['24', '25', '26'], help: 'HumanWinTip' },
  { lists: ['21', '22', '23'], freeLists: ['27', '28', '29'], help: 'GhostWinTip' },
]

export function rankNameOf(page: number, tab: number, display = DISPLAY_TYPE.dan): string {
  const { lists, freeLists = lists } = PAGES[page]
  const names = display === DISPLAY_TYPE.free ? freeLists : lists
  return names[tab] ?? names[0]
}

export function isGradeList(rankName: string): boolean {
  return PAGES.slice(0, FIRST_VALUE_PAGE).some(({ lists }) => lists.includes(rankName))
}

/** The page of the menu to which a list belongs; those of single roles have names of their own. */
export function pageOf(rankName: string): number {
  const page = PAGES.findIndex(({ lists, freeLists }) => lists.includes(rankName) || freeLists?.includes(rankName))
  return page < 0 ? ROLE_PAGE : page
}

/** The key under which the device remembers the last role. */
export function lastRoleKey(): string {
  return `ranklastrole_${GlobalValue.userInfo.userID}`
}

/** `dates`: the first days of the periods as "month:day", in a JSON list with doubled quotes. */
export function periodLabel(dates: string, serverDate: Date): string {
  const starts = (JSON.parse(dates.replaceAll('""', '"')) as string[]).map((date) => {
    const [month, day] = date.split(':').map(Number)
    return new Date(serverDate.getFullYear(), month - 1, day)
  })
  const next = Math.max(
    0,
    starts.findIndex((start) => start > serverDate),
  )
  const write = (date: Date) => DateUtil.millisecondsToDate(date.getTime(), 'MM月dd日')
  return `${write(starts.at(next - 1)!)}到${write(DateUtil.dayBefore(starts[next]))}`
}
