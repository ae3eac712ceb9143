/** Counts the conditions of tasks that only the client sees. */
export class TaskTester {}
