# Shared by play, test and the wrappers: installs what is missing, builds, bakes.
# The caller sets `root` to the project's folder.
set -euo pipefail

packages=(
    g++ make cmake ccache pkg-config python3
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libvorbis-dev
    libyaml-cpp-dev librsvg2-dev libfontconfig-dev libzstd-dev libgtest-dev libbenchmark-dev
    sox libsox-fmt-base abcmidi fluidsynth fluidr3mono-gm-soundfont fonts-lato fonts-bebas-neue
)
jobs=${JOBS:-$(nproc)}

install_packages() {
    command -v dpkg-query >/dev/null || return 0 # not a Debian: the build says what it lacks
    local missing=() package installed
    installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' "${packages[@]}" 2>/dev/null || true)
    for package in "${packages[@]}"; do
        grep -qxF "$package installed" <<<"$installed" || missing+=("$package")
    done
    ((${#missing[@]})) || return 0

    echo "Installing ${missing[*]}" >&2
    local as_root=()
    ((EUID == 0)) || as_root=(sudo)
    if ((EUID == 0)) || { command -v sudo >/dev/null && sudo true; }; then
        "${as_root[@]}" apt-get update &&
            "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}" &&
            return 0
    fi
    printf 'Packages are missing. Run this, then try again:\n    sudo apt-get update && sudo apt-get install %s\n' "${missing[*]}" >&2
    exit 1
}

# build fast|checked TARGET...
build() {
    local kind=$1 folder=$root/build/$1
    local warnings=CMAKE_COMPILE_WARNING_AS_ERROR:BOOL=${WARNINGS_ARE_ERRORS:-OFF}
    shift
    cd -P . # or CMake would note down a link by which somebody came here
    # What was configured elsewhere, before a move or a copy, would go on building what lies there.
    grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$folder/CMakeCache.txt" 2>/dev/null || rm -rf "$folder"
    if [[ ! -f $folder/build.ninja && ! -f $folder/Makefile ]]; then
        local options=(-D "$warnings")
        if command -v ninja >/dev/null; then options+=(-G Ninja); fi
        if [[ $kind == checked ]]; then options+=(-DVORL_SANITIZE=ON); fi
        cmake -S "$root" -B "$folder" "${options[@]}" >&2
    fi
    grep -qxF "$warnings" "$folder/CMakeCache.txt" || cmake -D "$warnings" "$folder" >&2
    cmake --build "$folder" --parallel "$jobs" --target "$@" >&2
}

bake() {
    "$root/build/fast/baker" --source "$root/content" --out "$root/build/content" --cache "$root/build/cache" \
        --checker "$root/build/fast/vorl" --code "$root" --jobs "$jobs" "$@"
}

# The game and the named optimised programs, with their content. Wrong data (status 1) is named, and the
# game plays on; a bake that could not be finished stops here.
prepare() {
    install_packages
    build fast baker vorl "$@"
    bake || [[ $? == 1 && -f $root/build/content/content.bin ]]
}
