/*
 * Compares friends' winning streaks, picks the longest and turns one into a chat line. The line
 * carries its streak in `misc`, by which a line can later be matched with the streak it announces.
 */
import { ChatContentType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import type { ChatMessage, IFriendWinningStreak } from '#models/vo/chat'
import { tagged } from '#platform/ui/text/Tagged'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'

export function isSameStreak(a: IFriendWinningStreak, b: IFriendWinningStreak): boolean {
  return a.userID === b.userID && a.cntStreak === b.cntStreak && a.camp === b.camp
}

/** The longest streak; among equals the first. */
export function longestStreak(streaks: readonly IFriendWinningStreak[]): IFriendWinningStreak | undefined {
  // An empty list makes `streaks[0]` undefined, and `reduce` returns that start value without
  // calling the function.
  return streaks.reduce((best, streak) => (streak.cntStreak > best.cntStreak ? streak : best), streaks[0])
}

export function announcesStreak({ chatType, misc }: ChatMessage, streak: IFriendWinningStreak): boolean {
  // `!!misc` keeps a line without data from reaching the comparison.
  return chatType === ChatContentType.FRIENDWIN && !!misc && isSameStreak(misc, streak)
}

/** For the world channel; it names the win that the friend is playing for now. */
export function streakLine(streak: IFriendWinningStreak): ChatMessage {
  const { userID, userName, noble, cntStreak } = streak
  const name = StringUtil.toUbb(userName, NoblePrivilegeConfig.inst.getNameColor(noble))
  // The stored count is of wins already made, so a streak of 4 is announced as going for 5.
  const content = tagged`好友${name}正挑战${cntStreak + 1}连胜 [查看]`
  return { chatType: ChatContentType.FRIENDWIN, userID, userName, misc: streak, content: content.tags }
}
