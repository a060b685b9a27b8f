/** An example of a plain class. Nothing makes one. */
export class TestData {
  constructor() {
    console.log('TestData')
  }
}
