/** How much of one character property something gives. */
export class PropertyValue {
  constructor(
    public id = 0,
    public value = 0,
  ) {}
}
