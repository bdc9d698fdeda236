# For ./play, ./test and .ci/run: installs what is missing, then builds. Each does only what is not done yet.

packages="clang-19 libclang-rt-19-dev lld-19 llvm-19 cmake ninja-build ccache pkg-config python3
  libsdl2-dev libegl-dev libopengl-dev libgl1-mesa-dri libstb-dev libglm-dev libfreetype-dev libharfbuzz-dev libthai-dev
  libopenal-dev nlohmann-json3-dev libcurl4-openssl-dev libssl-dev libsqlite3-dev libfmt-dev zlib1g-dev
  libgtest-dev libgmock-dev libbenchmark-dev librsvg2-bin fonts-nanum-extra fonts-noto-core fonts-noto-cjk"

# install [MORE PACKAGES]
install() {
    missing=
    for package in $packages "$@"; do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing="$missing $package"
    done
    [ -z "$missing" ] && return
    command="apt-get install -y --no-install-recommends$missing"
    as_root=
    if [ "$(id -u)" != 0 ]; then
        as_root=sudo
        if ! command -v sudo >/dev/null; then
            echo "Zimzim needs some packages. As root, run:  apt-get update && $command" >&2
            exit 1
        fi
    fi
    echo "Installing what is missing, which takes some minutes:$missing" >&2
    log=$(mktemp)
    if ! { $as_root apt-get update && $as_root env DEBIAN_FRONTEND=noninteractive $command; } >"$log" 2>&1; then
        tail -n 20 "$log" >&2
        echo "Could not install the packages. As root, try:  apt-get update && $command" >&2
        exit 1
    fi
    rm -f "$log"
}

# show_progress LOG    of ninja, in a terminal, until it is stopped
show_progress() {
    while sleep 1 && kill -0 $$ 2>/dev/null; do
        step=$(grep -o '^\[[0-9]*/[0-9]*\]' "$1" | tail -n 1)
        [ -z "$step" ] || printf '\rBuilding %s ' "$step" >&2
    done
}

# build FOLDER TARGET [CMAKE OPTIONS]
build() {
    folder=build/$1 target=$2
    shift 2
    mkdir -p "$folder"
    if [ ! -f "$folder/build.ninja" ]; then
        echo "Building Zimzim, which takes some minutes the first time." >&2
        cmake -G Ninja -S . -B "$folder" -DCMAKE_CXX_COMPILER=clang++-19 "$@" >"$folder/log" 2>&1 || { cat "$folder/log" >&2; exit 1; }
    fi
    progress=
    if [ -t 2 ]; then
        show_progress "$folder/log" &
        progress=$!
    fi
    fault=
    NINJA_STATUS="[%f/%t] " ninja -C "$folder" "$target" >"$folder/log" 2>&1 || fault=yes
    [ -z "$progress" ] || { kill "$progress"; printf '\r\033[K' >&2; }
    [ -z "$fault" ] && return
    grep -vE '^(\[|ninja: |env CCACHE_)' "$folder/log" >&2
    exit 1
}
