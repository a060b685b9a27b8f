/** The record is defined on a lower floor, because the screens after a battle read it without loading the battle's code. */
export * from '#common/define/settlement'
