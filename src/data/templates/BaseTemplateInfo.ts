/** The common part of template rows for things with a picture and an icon. */
export interface BaseTemplateInfo {
  templateId: number
  /** The name of its icon folder or file. */
  iconPath: number | string
  getPicPath(): number | string
}
