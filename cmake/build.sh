# Sourced by ./play, ./test and their neighbours: installs the packages that are missing, then builds.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

install_missing_packages()
{
    local wanted missing
    wanted=$(sed 's/#.*//' "$root/packages.txt" | xargs -n 1 | sort)
    missing=$(comm -23 <(echo "$wanted") <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0

    echo "Installing:" $missing >&2
    local as_root=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo > /dev/null || { echo "This needs root and there is no sudo. As root, run: apt-get install" $missing >&2; exit 1; }
        as_root=(sudo)
    fi
    "${as_root[@]}" apt-get update >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing >&2
}

# build PRESET FOLDER [TARGET]: quiet when there is nothing to do, and the compiler's words when it fails.
build()
{
    install_missing_packages
    [ -f "$root/$2/build.ninja" ] || (cd "$root" && cmake --preset "$1" >&2)
    local quiet=--quiet
    [ -t 2 ] && quiet=  # a terminal shows progress in one line; a log would get thousands
    cmake --build "$root/$2" --target "${3:-all}" -- $quiet >&2
}
