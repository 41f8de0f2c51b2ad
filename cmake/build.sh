# Sourced by ./play, ./test and their neighbours: installs the packages that are missing, then builds.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
package_lists=("$root/packages.txt")

# A line of the lists names a package, or several of which one will do, as Debian's releases differ: one | other
install_missing_packages()
{
    local missing
    mapfile -t missing < <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | awk '
        NR == FNR { if ($1 == "installed") installed[$2]; next }
        { sub(/ *#.*/, ""); found = !NF; for (i = 1; i <= NF; i += 2) found = found || $i in installed }
        !found' - "${package_lists[@]}")
    (( ${#missing[@]} )) || return 0

    echo "Installing: ${missing[*]}" >&2
    local install=(apt-get satisfy -y --no-install-recommends "${missing[@]}") as_root=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo > /dev/null || { echo "This needs root and there is no sudo. As root, run: ${install[*]@Q}" >&2; exit 1; }
        as_root=(sudo)
    fi
    "${as_root[@]}" apt-get update >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive "${install[@]}" >&2
}

# Turns Ninja's line for every step into one for every tenth of the work, for logs. Everything else passes through.
report_tenths()
{
    local line shown=0
    while IFS= read -r line; do
        if [[ ! $line =~ ^\[([0-9]+)/([0-9]+)\] ]]; then
            echo "$line"
        elif (( BASH_REMATCH[2] < 10 )); then
            continue
        elif [[ $line == *Baking* ]]; then
            echo "Baking models, grounds and voices ($SECONDS s)"
        elif (( 10 * BASH_REMATCH[1] / BASH_REMATCH[2] > shown )); then
            shown=$(( 10 * BASH_REMATCH[1] / BASH_REMATCH[2] ))
            echo "Building: ${shown}0 % (${BASH_REMATCH[1]} of ${BASH_REMATCH[2]} steps, $SECONDS s)"
        fi
    done
}

# A build folder belongs to one compiler, and to the place where it was made: CMake can't switch it.
get_is_configured()
{
    local compiler
    compiler=$(sed -n 's/.*"CMAKE_CXX_COMPILER": "\([^"]*\)".*/\1/p' "$root/CMakePresets.json")
    [ -f "$1/build.ninja" ] && [ "$(grep -s '^CMAKE_CACHEFILE_DIR:' "$1/CMakeCache.txt" | cut -d= -f2-)" -ef "$1" ] &&
        grep -s '^CMAKE_CXX_COMPILER:' "$1/CMakeCache.txt" | grep -qF "$compiler"
}

# build PRESET FOLDER [TARGET]: says how far it is, and stays quiet when there is nothing to do.
build()
{
    install_missing_packages
    if ! get_is_configured "$root/$2"; then
        echo "First build: compiling the game, then baking its models, grounds and voices. This takes a few minutes." >&2
        (cd "$root" && cmake --preset "$1" --fresh --log-level=WARNING > /dev/null)
    fi
    if [ -t 2 ]; then
        cmake --build "$root/$2" --target "${3:-all}" >&2
    else
        cmake --build "$root/$2" --target "${3:-all}" 2>&1 | report_tenths >&2
    fi
}
