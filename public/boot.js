// Before the game's own script is there, nobody else can say that it is missing. So this one is written for every
// browser, in the language of 2009, and linter and formatter leave it alone.
var TOO_OLD = '此浏览器版本过低，无法运行游戏，请更新或换用其他浏览器。'

function sayMissing(text) {
  var again = document.createElement('button')
  again.textContent = '再试一次'
  again.onclick = function () {
    location.reload()
  }
  document.getElementById('cover').className = ''
  document.getElementById('text').textContent = text
  document.getElementById('buttons').textContent = ''
  document.getElementById('buttons').appendChild(again)
}

addEventListener(
  'error',
  function (event) {
    // A script that the browser cannot read is an error of the page, one that did not come an error of its element.
    if (event.error instanceof SyntaxError) sayMissing(TOO_OLD)
    else if (event.target.tagName === 'SCRIPT') sayMissing('游戏加载失败，请检查网络。')
  },
  true
)

// The newest thing that the game's scripts ask for, but for what follows.
if (!('noModule' in HTMLScriptElement.prototype) || !Array.prototype.findLast) {
  window.isTooOld = true
  sayMissing(TOO_OLD)
}

// Phones whose last browser is of 2022 can do all but this.
function fillIn(owner, name, value) {
  if (!owner[name]) Object.defineProperty(owner, name, { value: value, configurable: true, writable: true })
}

fillIn(Array.prototype, 'toSorted', function (order) {
  return this.slice().sort(order)
})
fillIn(Array.prototype, 'toSpliced', function () {
  var copy = this.slice()
  copy.splice.apply(copy, arguments)
  return copy
})
if (window.AbortSignal) {
  fillIn(AbortSignal, 'timeout', function (time) {
    var line = new AbortController()
    setTimeout(function () {
      line.abort()
    }, time)
    return line.signal
  })
}
