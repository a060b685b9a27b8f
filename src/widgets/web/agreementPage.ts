/**
 * Builds the page of a legal text in three steps: the text is put into the template, misplaced
 * heading numbers are moved into their spans, and line breaks are removed.
 */
export interface AgreementText {
  title: string
  /** HTML. */
  content: string
}

/** The children's policy has the numbers of its headings outside their style. */
const HEADING_FIXES: readonly (readonly [wrong: string, right: string])[] = [
  ['1.<span>儿童利益优先原则</span>', '<span>1.儿童利益优先原则</span>'],
  ['2.<span>儿童信息的收集、使用</span>', '<span>2.儿童信息的收集、使用</span>'],
  ['2.1<span>尊重儿童隐私的数据处理</span>', '<span>2.1尊重儿童隐私的数据处理</span>'],
  ['2.2<span>用于保障儿童的基本安全的数据处理</span>', '<span>2.2用于保障儿童的基本安全的数据处理</span>'],
  ['2.3<span>儿童个人信息存储</span>', '<span>2.3儿童个人信息存储</span>'],
  ['3.&nbsp;<span>儿童个人信息的管理</span>', '<span>3.儿童个人信息的管理</span>'],
  ['3.1<span>访问儿童个人信息</span>', '<span>3.1访问儿童个人信息</span>'],
  ['3.2<span>更正儿童个人信息</span>', '<span>3.2更正儿童个人信息</span>'],
  ['3.3<span>删除儿童个人信息</span>', '<span>3.3删除儿童个人信息</span>'],
  ['3.3.1<span>', '<span>3.3.1'],
  ['3.3.2<span>', '<span>3.3.2'],
  ['3.3.3<span>', '<span>3.3.3'],
  ['3.3.4<span>', '<span>3.3.4'],
  ['3.4&nbsp;<span>注销帐号</span>', '&nbsp;<span>3.4注销帐号</span>'],
  ['3.5<span>改变授权同意的范围</span>', '<span>3.5改变授权同意的范围</span>'],
  ['4.&nbsp;<span>变更</span>', '&nbsp;<span>4.变更</span>'],
  ['5.&nbsp;<span>联系我们</span>', '&nbsp;<span>5.联系我们</span>'],
  ['6.&nbsp;<span>本政策的适用</span>', '&nbsp;<span>6.本政策的适用</span>'],
]

/** The template with the text in the place of its markers. */
export function agreementPage(template: string, text: AgreementText): string {
  // A function as the replacement keeps a `$&` in the text literal. Markers within the inserted
  // text are not replaced again.
  let page = template.replace(/\$\{(title|content)\}/g, (_marker, field: keyof AgreementText) => text[field])
  for (const [wrong, right] of HEADING_FIXES) page = page.replaceAll(wrong, right)
  // Nothing takes the place of a break, so words that only a break separates are joined.
  return page.replace(/[\r\n]/g, '')
}
