# Shared by ./play and ./test: brings in what this machine lacks, and builds what changed.

Packages=(g++ cmake ninja-build ccache lld pkg-config nodejs npm
    libsdl2-dev libsdl2-image-dev libvorbis-dev libtheora-dev libgles-dev libegl-dev libgl1-mesa-dri libegl-mesa0
    libfreetype-dev libharfbuzz-dev libpng-dev libxml2-dev libcurl4-openssl-dev libssl-dev libzip-dev nlohmann-json3-dev zlib1g-dev libzstd-dev
    libgtest-dev libgmock-dev libbenchmark-dev fonts-noto-cjk)

say() { printf '\033[1m%s\033[0m\n' "$*" >&2; }

# install_packages PACKAGE...   those that are missing
install_packages() {
    local missing=() root=()
    for package in "$@"; do
        # Node may come from elsewhere than Debian.
        case $package in nodejs) command -v node >/dev/null && continue ;; npm) command -v npm >/dev/null && continue ;; esac
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q "ok installed" || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0
    if ! command -v apt-get >/dev/null; then
        say "Without apt-get, nothing is installed here. The game needs what Debian has as ${missing[*]}"
        return
    fi
    say "Installing ${missing[*]}"
    [ "$(id -u)" = 0 ] || root=(sudo)
    "${root[@]}" apt-get update -qq
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

install_missing() {
    # Asking for all packages takes a moment, so the answer is kept until this file changes.
    [ build/installed -nt tools/prepare.sh ] && return
    install_packages "${Packages[@]}"
    mkdir -p build
    touch build/installed
}

# build FOLDER TARGET...   with further cmake settings in $Settings
build() {
    local folder=$1
    shift
    # What was prepared elsewhere, before the project was moved or copied, would build the files there.
    local place=$(sed -n 's/^CMAKE_CACHEFILE_DIR:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null)
    if [ -n "$place" ] && ! [ "$place" -ef "$folder" ]; then rm -rf "$folder"; fi
    if [ ! -f "$folder/build.ninja" ]; then
        say "Preparing $folder"
        mkdir -p "$folder"
        cmake -S . -B "$folder" -G Ninja ${Settings:-} >"$folder/cmake.log" 2>&1 || { cat "$folder/cmake.log"; return 1; }
    fi
    # The first build takes minutes, so a terminal shows its progress.
    local quiet=--quiet
    if [ -t 1 ] && [ ! -e "$folder/bin/simmerloft" ]; then quiet=; fi
    ninja -C "$folder" $quiet "$@"
}
