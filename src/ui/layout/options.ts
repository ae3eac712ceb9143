import { gameData } from '../../core/roots'
import { bool, float, i8, i16, i32, str, u8, wireRecord } from '../../net/wire'

/** The options that all widgets in layouts have. */
export class OptionDataII extends wireRecord({
  className: str,
  width: i16,
  height: i16,
  tag: i32,
  name: str,
  x: i16,
  y: i16,
  scaleX: float,
  scaleY: float,
  rotation: i16,
  visible: bool,
  zorder: i16,
  opacity: i16,
  colorB: i16,
  colorG: i16,
  colorR: i16,
  anchorPointX: float,
  anchorPointY: float,
}) {}

export class OptionPanelDataII extends OptionDataII {}

export class OptionImageDataII extends wireRecord({ path: str }, OptionDataII) {}

export class OptionCCUIImageDataII extends wireRecord(
  {
    capInsetsHeight: i16,
    capInsetsWidth: i16,
    capInsetsX: i16,
    capInsetsY: i16,
    path: str,
    scale9Enable: bool,
    scale9Height: i16,
    scale9Width: i16,
  },
  OptionDataII,
) {}

export class OptionCheckBoxDataII extends wireRecord(
  { selectedState: bool, selectPath: str, unselectPath: str },
  OptionDataII,
) {}

export class OptionLabelDataII extends wireRecord(
  { areaWidth: i16, areaHeight: i16, fontSize: i8, hAlignment: i8, vAlignment: i8, text: str },
  OptionDataII,
) {
  get fontName() {
    return gameData.defaultFontName
  }
}

export class OptionScrollViewDataII extends wireRecord(
  { direction: i8, innerWidth: i16, innerHeight: i16 },
  OptionDataII,
) {}

export class OptionTextFieldDataII extends wireRecord(
  {
    placeHolder: str,
    areaWidth: i16,
    areaHeight: i16,
    fontSize: i8,
    text: str,
    maxLengthEnable: bool,
    maxLength: i16,
    passwordEnable: bool,
    passwordStyleText: str,
  },
  OptionDataII,
) {
  get fontName() {
    return gameData.defaultFontName
  }
}

export class OptionListViewDataII extends wireRecord({ direction: i8 }, OptionDataII) {}

export class OptionTileContainerDataII extends wireRecord({ direction: i8 }, OptionDataII) {}

export class OptionLoadingBarDataII extends wireRecord(
  { path: str, direction: i8, percent: u8 },
  OptionDataII,
) {}

export class OptionLabelAtlasDataII extends wireRecord({ labelAtlasType: i8 }, OptionDataII) {}
