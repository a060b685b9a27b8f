import type { CommonStartUpParams } from '#framework/module/BaseModuleMediator'

/**
 * The type of each module's start record, by module id. A module adds its own in its `index.ts`, so that every call
 * that opens it is checked:
 *
 *     declare module '#framework/module/startRecords' {
 *       interface StartRecords {
 *         Feedback: FeedbackParams
 *       }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: the modules add their own members
export interface StartRecords {}

/** Ids that come from tables and pushes can't be checked. */
export type StartRecord<Id extends string> = Id extends keyof StartRecords ? WithCommon<StartRecords[Id]> : object | number

/** A few modules take just the number of a page. */
type WithCommon<Own> = Own extends object ? (Own & CommonStartUpParams) | (object extends Own ? CommonStartUpParams : never) : Own
