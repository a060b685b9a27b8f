/*
 * Joins the kits of five modules and flattens them into the rows of one table on request.
 */
import { commonKits } from './everyBattle'
import { ghostKits } from './ghosts'
import { humanKits } from './humans'
import { itemKits } from './items'
import type { Kit } from './kit'
import { thingKits } from './things'

/**
 * This order is also the order of the rows in each table.
 */
const kits = [...humanKits, ...ghostKits, ...itemKits, ...commonKits, ...thingKits]

type RowOf<Table extends keyof Kit> = NonNullable<Kit[Table]>[number]

/** The rows that all kits have for one table. */
export const rowsOfKits = <Table extends keyof Kit>(table: Table) => kits.flatMap((kit) => (kit[table] ?? []) as RowOf<Table>[])
