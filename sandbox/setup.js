// Runs before the packages are installed, so it is plain JavaScript and imports nothing but Node.js itself.
import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

installPackages()
if (process.argv.includes('--browser')) installBrowser()

function installPackages() {
  if (arePackagesInstalled()) return
  console.log('Installing packages …')
  // On Windows npm is a script, which only a shell can start.
  const { status } = spawnSync('npm ci --ignore-scripts --no-audit --no-fund', {
    cwd: root,
    stdio: 'inherit',
    shell: true,
  })
  if (status !== 0) fail('The packages could not be installed: see npm above.')
}

/** Compares the installed packages with the lock file. File dates do not help, since a checkout changes them. */
function arePackagesInstalled() {
  const installed = `${root}node_modules/.package-lock.json`
  if (!existsSync(installed)) return false
  const installedPackages = readPackages(installed)
  return Object.entries(readPackages(`${root}package-lock.json`)).every(
    ([path, wanted]) => path === '' || wanted.optional || installedPackages[path]?.version === wanted.version,
  )
}

function readPackages(path) {
  return JSON.parse(readFileSync(path, 'utf8')).packages
}

/** The tests in the browser need Chromium, and a font with Chinese characters. */
function installBrowser() {
  const missing = []
  if (!existsSync(process.env.CHROMIUM ?? '/usr/bin/chromium')) missing.push('chromium')
  // Windows and macOS have such a font, but no `fc-list` that could tell.
  const hasFont = process.platform !== 'linux' || hasOutput('fc-list', [':lang=zh', 'family'])
  if (!hasFont) missing.push('fontconfig', 'fonts-noto-cjk')
  if (missing.length === 0) return
  const wanted = missing.join(' ')
  if (process.getuid?.() !== 0 || !hasOutput('apt-get', ['--version'])) {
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

function hasOutput(command, args) {
  const { status, stdout } = spawnSync(command, args, { encoding: 'utf8' })
  return status === 0 && stdout.trim() !== ''
}

function fail(message) {
  console.error(message)
  process.exit(1)
}
