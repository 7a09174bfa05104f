# Sourced by who builds: installs what is missing from Debian, and configures the builds.

build_packages="g++ cmake ninja-build lld pkg-config libtinyxml-dev libxerces-c-dev libpng-dev zlib1g-dev
    libfreetype-dev libegl-dev libgl-dev libglu1-mesa-dev libgl1-mesa-dri libsdl2-dev libasound2-dev libpulse-dev
    libsndfile1-dev fonts-dejavu-core fonts-liberation"
[[ $(uname -m) == *86* ]] || build_packages="$build_packages libsimde-dev"
# The same letters on both: Debian 13 has taken the narrow ones out of fonts-liberation, and put fonts-liberation2 in.
if [ "$(. /etc/os-release; echo "${VERSION_ID:-}")" = 12 ]; then
    build_packages="$build_packages fonts-liberation2"
else
    build_packages="$build_packages fonts-liberation-sans-narrow"
fi
test_packages="libgtest-dev locales python3"

# Two at a time in one checkout would break each other's NAME: the second one waits here, until the first one has
# built or ended. Whatever lives longer must not inherit the lock, which is file 9.
lock() { # NAME
    mkdir -p build
    [ -z "$(find build -uid 0 ! -writable -print -quit 2>/dev/null)" ] ||
        { echo "Root has built here before. To go on: sudo chown -R $(id -un) ${PWD@Q}/{build,bin}" >&2; exit 1; }
    exec 9>"build/$1.lock"
    flock -n 9 || { echo "Waiting for another build here to end"; flock 9; }
}

install_missing() {
    local missing="" package
    for package in "$@"; do
        dpkg-query -W -f='${Status}\n' "$package" 2>/dev/null | grep -q '^install ok installed$' ||
            missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    lock packages
    echo "Installing from Debian:$missing"
    local sudo=""
    [ "$(id -u)" = 0 ] || sudo="sudo"
    # An interrupted apt-get claims success. An update fails when any source is out of reach: what counts is whether
    # the packages come.
    $sudo bash -c "trap 'exit 130' INT
        apt-get update -qq
        DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends$missing >/dev/null" 9>&- ||
        { echo "Nothing can be built without them. Let root run: apt-get update; apt-get install$missing" >&2; exit 1; }
}

# configure PRESET [OPTIONS]: afresh when the folder was moved or copied since, or the compiler is gone. CMake alone
# refuses both.
configure() {
    local log fresh=--fresh cache="build/$1/CMakeCache.txt"
    lock "$1"
    cached() { sed -n "s/^$1:[A-Z]*=//p" "$cache" 2>/dev/null || true; }
    [ "$(cached CMAKE_HOME_DIRECTORY)" -ef . ] && [ -x "$(cached CMAKE_CXX_COMPILER)" ] && fresh=""
    log=$(cmake $fresh --preset "$@" 2>&1) && return
    echo "$log" >&2
    rm -f "$cache" # it would remember what a full disk has made fail
    return 1
}

# build PRESET [OPTIONS], once that is configured: tells only what goes wrong and, on a terminal, how far it is, in one
# line that is gone in the end.
build() {
    local line new_line="" step='^\[([0-9]+)/([0-9]+)\] '
    if [ -t 1 ] && [ "${TERM:-dumb}" != dumb ]; then new_line=$'\r\e[K'; fi
    cmake --build --preset "$@" 2>&1 | while IFS= read -r line; do
        if [[ $line =~ $step ]]; then
            [ -z "$new_line" ] || printf '%s%d of %d' "$new_line" "${BASH_REMATCH[@]:1}"
        elif [ "$line" != "ninja: no work to do." ]; then
            printf '%s%s\n' "$new_line" "$line"
        fi
    done
    printf %s "$new_line"
    exec 9>&-
}
