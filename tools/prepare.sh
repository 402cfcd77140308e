# Sourced by ./run and ./test: installs what is missing, then configures and builds.

say() { printf '\033[1m%s\033[0m\n' "$*"; }

install_packages() {
  local missing=()
  for package in $(cat tools/packages.txt); do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  say "Installing missing packages: ${missing[*]}"
  local sudo=""
  [ "$(id -u)" -eq 0 ] || sudo="sudo"
  $sudo apt-get update -qq || say "The package lists could not be refreshed; going on with the old ones."
  DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null || {
    say "The packages above could not be installed. Install them by hand, then start again."
    exit 1
  }
}

# build PRESET TARGET...
build() {
  local preset=$1
  shift
  install_packages
  if [ ! -f "build/$preset/build.ninja" ]; then
    say "Configuring build/$preset"
    cmake --preset "$preset" >/dev/null || exit 1
  fi
  say "Building $* (a first build takes some minutes)"
  cmake --build "build/$preset" --target "$@" || exit 1
}
