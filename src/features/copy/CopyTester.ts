/** Says whether a copy can be entered, and why not. */
export class CopyTester {}
