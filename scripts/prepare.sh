# Sourced by who builds: installs what is missing from Debian, and configures the builds.

build_packages="g++ cmake ninja-build lld pkg-config libtinyxml-dev libxerces-c-dev libpng-dev zlib1g-dev
    libfreetype-dev libegl-dev libgl-dev libglu1-mesa-dev libgl1-mesa-dri libsdl2-dev libsndfile1-dev
    fonts-dejavu-core fonts-liberation"
[[ $(uname -m) == *86* ]] || build_packages="$build_packages libsimde-dev"
test_packages="libgtest-dev locales"

install_missing() {
    local missing="" package
    for package in "$@"; do
        dpkg-query -W -f='${Status}\n' "$package" 2>/dev/null | grep -q '^install ok installed$' ||
            missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    echo "Installing from Debian:$missing"
    local sudo=""
    [ "$(id -u)" = 0 ] || sudo="sudo"
    # An interrupted apt-get claims success. An update fails when any source is out of reach: what counts is whether
    # the packages come.
    $sudo bash -c "trap 'exit 130' INT
        apt-get update -qq
        DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends$missing >/dev/null" ||
        { echo "Nothing can be built without them. Let root run: apt-get update; apt-get install$missing" >&2; exit 1; }
}

# configure PRESET [OPTIONS]: afresh when the folder was moved or copied since, which CMake alone refuses.
configure() {
    local configured log fresh=--fresh
    configured=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null || true)
    [ "$configured" -ef . ] && fresh=""
    log=$(cmake $fresh --preset "$@" 2>&1) || { echo "$log" >&2; return 1; }
}
