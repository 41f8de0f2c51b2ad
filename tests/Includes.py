#!/usr/bin/env python3
"""Fails if a source file that changed lately only builds together with its neighbours: it forgot an include.

The files of a folder are compiled in units, where each sees what those before it have included. Checking all of them one by one takes
minutes (cmake -DUNITS=OFF does), so this looks at the latest commits, and at what isn't committed yet.
"""
import concurrent.futures
import json
import os
import pathlib
import re
import shlex
import subprocess
import sys

COMMITS = 20
BUILD = pathlib.Path(sys.argv[1])
ROOT = pathlib.Path(__file__).resolve().parent.parent


def find_changed_files():
    log = subprocess.run(["git", "log", f"-{COMMITS}", "--name-only", "--format="], cwd=ROOT, capture_output=True, text=True).stdout
    status = subprocess.run(["git", "status", "--porcelain"], cwd=ROOT, capture_output=True, text=True).stdout
    names = set(log.split()) | {line.split()[-1] for line in status.splitlines()}
    return sorted(ROOT / name for name in names if re.search(r"\.(cpp|h)$", name) and (ROOT / name).exists())


def read_commands():
    """How each file is compiled as a part of its unit, without the unit and its output."""
    commands = {}
    for entry in json.loads((BUILD / "compile_commands.json").read_text()):
        words = shlex.split(entry["command"])
        words = words[next(i for i, word in enumerate(words) if word.endswith("clang++-19")):]
        output = words.index("-o")
        del words[output:output + 2]
        words = words[:words.index("-c")]
        unit = pathlib.Path(entry["file"])
        for name in re.findall(r'^#include "(.+\.cpp)"', unit.read_text(), re.MULTILINE) if "units" in unit.parts else []:
            commands[next(base / name for base in (ROOT / "source", ROOT) if (base / name).exists())] = words, entry["directory"]
    return commands


def check(file, commands):
    """The first error of a file that is compiled alone, or nothing. A header goes with any file of its folder, or below it."""
    command = commands.get(file) or next((c for other, c in commands.items() if file.parent in other.parents), None)
    if not command:
        return ""
    words, folder = command
    result = subprocess.run([*words, "-fsyntax-only", "-Wno-pragma-once-outside-header", "-x", "c++", file], cwd=folder,
                            capture_output=True, text=True)
    error = next((line for line in result.stderr.splitlines() if "error:" in line), "")
    return error and f"{file.relative_to(ROOT)}: {error[error.index('error:'):]}"


if __name__ == "__main__":
    known = read_commands()
    with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
        problems = [line for line in pool.map(lambda file: check(file, known), find_changed_files()) if line]
    if problems:
        sys.exit("\n".join(problems) + "\nAn include is missing: these files only build after others of their folder.")
