// Runs before anything is installed, so it is plain JavaScript and uses nothing but Node.js itself.
import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

installPackages()
if (process.argv.includes('--browser')) installBrowser()

function installPackages() {
  if (packagesFit()) return
  console.log('Installing packages …')
  // Through a shell, since npm is a script of its own kind on Windows.
  const { status } = spawnSync('npm ci --ignore-scripts --no-audit --no-fund', {
    cwd: root,
    stdio: 'inherit',
    shell: true,
  })
  if (status !== 0) fail('The packages could not be installed: see npm above.')
}

/** Compares what was installed with the lock, since a file's date says nothing after a checkout. */
function packagesFit() {
  const installed = `${root}node_modules/.package-lock.json`
  if (!existsSync(installed)) return false
  const have = readPackages(installed)
  return Object.entries(readPackages(`${root}package-lock.json`)).every(
    ([path, wanted]) => path === '' || wanted.optional || have[path]?.version === wanted.version,
  )
}

function readPackages(path) {
  return JSON.parse(readFileSync(path, 'utf8')).packages
}

/** The browser plays need Chromium, and a font that has the game's Chinese texts. */
function installBrowser() {
  const missing = []
  if (!existsSync(process.env.CHROMIUM ?? '/usr/bin/chromium')) missing.push('chromium')
  // Windows and macOS come with one, and without a list of fonts.
  const hasFont = process.platform !== 'linux' || answers('fc-list', [':lang=zh', 'family'])
  if (!hasFont) missing.push('fontconfig', 'fonts-noto-cjk')
  if (missing.length === 0) return
  const wanted = missing.join(' ')
  if (process.getuid?.() !== 0 || !answers('apt-get', ['--version'])) {
    fail(`The tests need ${wanted}. On Debian: apt-get install ${wanted}. Another Chromium: set CHROMIUM.`)
  }
  console.log(`Installing ${wanted} …`)
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  const options = { stdio: 'inherit', env }
  try {
    execFileSync('apt-get', ['update', '-qq'], options)
    execFileSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing], options)
  } catch {
    fail(`The tests need ${wanted}, which apt-get could not install.`)
  }
}

function answers(command, args) {
  const { status, stdout } = spawnSync(command, args, { encoding: 'utf8' })
  return status === 0 && stdout.trim() !== ''
}

function fail(sentence) {
  console.error(sentence)
  process.exit(1)
}
