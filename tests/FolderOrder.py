#!/usr/bin/env python3
"""Fails if a source file includes a folder that stands above its own. source/README.md and source/online/README.md explain the order."""
import pathlib
import re
import sys

GAME = ["engine", "core", "ui", "data", "match", "user", "telemetry", "economy", "presentation", "setup", "modes", "online",
        "frontend", "tools", "app"]

# The folders of online/. What stands in none of them is above all.
ONLINE = ["rooms", "wire", "backend", "kit", "cloud", "accounts", "session", "leagues", "ranked", "buffs", "tours", "results", "shops",
          "match", "friends", "talk", "setup", "spectate", "four", "hub", "contest", "team"]

# The part of the engine that needs neither SDL nor OpenGL.
BASE = ("engine/Log.h", "engine/Random.h", "engine/Words.h", "engine/Attempt.h", "engine/files/")


def get_allowed(folder, inner):
    """The beginnings of the paths that a top folder may include, or the folder `inner` in it."""
    if folder == "protocol":
        return ("protocol/",) + BASE
    if folder == "server":
        return ("server/", "protocol/") + BASE
    below = GAME[:GAME.index(folder) + 1] if folder in GAME else GAME + [folder]
    if folder == "online" and inner in ONLINE:
        below.remove("online")
        below += ["online/" + name for name in ONLINE[:ONLINE.index(inner) + 1]]
    if folder != "engine":
        below.append("protocol")
    if folder == "bench":
        below.append("server")
    return tuple(name + "/" for name in below)


def find_upward_includes(source):
    for file in sorted(source.glob("*/**/*")):
        if file.suffix not in (".h", ".cpp", ".inl"):
            continue
        path = file.relative_to(source)
        allowed = get_allowed(path.parts[0], path.parts[1])
        for included in re.findall(r'^#include "([^"]+)"', file.read_text(encoding="utf-8"), re.MULTILINE):
            if not included.startswith(allowed):
                yield f"{path} includes {included}"


if __name__ == "__main__":
    problems = list(find_upward_includes(pathlib.Path(__file__).resolve().parent.parent / "source"))
    if problems:
        sys.exit("\n".join(problems) + "\nA lower folder tells a higher one by a typed event or a small interface.")
