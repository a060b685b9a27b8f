/*
 * Builds the hunting mode's loading screen, with a ground per team sized from the mode table;
 * missing team or ghost numbers count as 1.
 */
import { GameModeID } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { brush, text, uiPackage, well } from './kit/index'
import { loadingScreen, TEAM_SEAT, teamRow, teamSeats } from './kit/loading'

const mode = rowsOf('mode').find(({ id }) => id === GameModeID.hunting)
const teams = (mode?.misc as { teamsNum?: number } | undefined)?.teamsNum ?? 1
/**
 * With two teams the grounds start at 640 - pitch + 6 and 646, 12 narrower than the pitch.
 */
const pitch = (mode?.ghostNum ?? 1) * (TEAM_SEAT.w + TEAM_SEAT.gap)

/** One ground behind the seats of each team. */
const wells = Array.from({ length: teams }, (_, i) => well({ x: 640 + (i - teams / 2) * pitch + 6, y: TEAM_SEAT.y - 14, w: pitch - 12, h: TEAM_SEAT.h + 28 }))

const UISkin = loadingScreen(
  {},
  brush('幽分狩猎', 68, { at: 'top', y: 28 }),
  text('', '轮流躲藏与狩猎，总分最高的队伍获胜', { color: 'dim', at: 'top', y: 124 }),
  ...wells,
  teamRow(),
)

uiPackage('BattleHuntingLoad', { UISkin, ...teamSeats('violet') })
