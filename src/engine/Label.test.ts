import { describe, expect, test } from 'vitest'
import { Label } from './Label'

describe('a label', () => {
  test('knows its width right after a change', () => {
    const label = new Label('中文', 20)
    expect(label.width).toBeCloseTo(40)
    label.text = '中文字'
    expect(label.width).toBeCloseTo(60)
    label.fontSize = 10
    expect(label.width).toBeCloseTo(30)
  })

  test('wraps in a fixed box', () => {
    const label = new Label('一二三四五', 20)
    label.setDimensions(45, 0)
    expect(label.getContentSize()).toEqual({ width: 45, height: 75 })
  })
})
