/** An amount of a character property (`PropertyType`), for example 50 points of attack. */
export class PropertyValue {
  constructor(
    public id = 0,
    public value = 0,
  ) {}
}
