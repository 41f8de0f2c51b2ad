#!/usr/bin/env bash
# Installs what is missing, builds, and lets random players loose on the game: ./monkey --count 20 --frames 50000
source "$(dirname "$0")/cmake/build.sh"

build develop build monkey
exec "$root/build/monkey_runner" "$@"
