// Shows an error message if the game's own scripts do not load or cannot run in this browser. It has to work in every
// browser, so it is written in the JavaScript of 2009 and excluded from linter and formatter.
var TOO_OLD = '此浏览器版本过低，无法运行游戏，请更新或换用其他浏览器。'

function showError(text) {
  var retryButton = document.createElement('button')
  retryButton.textContent = '再试一次'
  retryButton.onclick = function () {
    location.reload()
  }
  document.getElementById('cover').className = ''
  document.getElementById('text').textContent = text
  document.getElementById('buttons').textContent = ''
  document.getElementById('buttons').appendChild(retryButton)
}

addEventListener(
  'error',
  function (event) {
    // A script with unknown syntax causes an error of the window. A script that fails to load causes one of its element.
    if (event.error instanceof SyntaxError) showError(TOO_OLD)
    else if (event.target.tagName === 'SCRIPT') showError('游戏加载失败，请检查网络。')
  },
  true
)

// `findLast` is the newest function that the game needs, apart from those that are added below.
if (!('noModule' in HTMLScriptElement.prototype) || !Array.prototype.findLast) {
  window.isTooOld = true
  showError(TOO_OLD)
}

// The last browser for some phones is of 2022 and lacks only these functions.
function addIfMissing(owner, name, value) {
  if (!owner[name]) Object.defineProperty(owner, name, { value: value, configurable: true, writable: true })
}

addIfMissing(Array.prototype, 'toSorted', function (order) {
  return this.slice().sort(order)
})
addIfMissing(Array.prototype, 'toSpliced', function () {
  var copy = this.slice()
  copy.splice.apply(copy, arguments)
  return copy
})
if (window.AbortSignal) {
  addIfMissing(AbortSignal, 'timeout', function (time) {
    var controller = new AbortController()
    setTimeout(function () {
      controller.abort()
    }, time)
    return controller.signal
  })
}
