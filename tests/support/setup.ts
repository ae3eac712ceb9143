import '../../src/engine/headless'
