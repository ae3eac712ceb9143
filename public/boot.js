// Before the game's own script is there, nobody else can say that it is missing.
function sayMissing() {
  const again = document.createElement('button')
  again.textContent = '再试一次'
  again.onclick = () => location.reload()
  document.getElementById('cover').className = ''
  document.getElementById('text').textContent = '游戏加载失败，请检查网络。'
  document.getElementById('buttons').replaceChildren(again)
}

addEventListener(
  'error',
  ({ target }) => {
    if (target.tagName !== 'SCRIPT') return
    if (document.readyState === 'loading') addEventListener('DOMContentLoaded', sayMissing)
    else sayMissing()
  },
  true,
)
