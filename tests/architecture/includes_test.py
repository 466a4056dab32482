"""A room includes only itself and the rooms that stand before it in cmake/rooms.cmake."""

import pathlib
import re
import sys

source = pathlib.Path(sys.argv[1])
rooms = re.search(r"set\(SARVIK_ROOMS([^)]*)\)", (source.parent / "cmake/rooms.cmake").read_text())[1].split()

faults = []
for path in sorted(source.rglob("*.h")) + sorted(source.rglob("*.cpp")):
    room = path.relative_to(source).parts[0]
    if room not in rooms:
        faults.append(f"{path}: the architecture has no room {room}/")
        continue
    for line, text in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        included = re.match(r'\s*#\s*include\s*["<]([^/">]+)/', text)
        if included and included[1] == "..":
            faults.append(f"{path}:{line}: an include begins with its room, not with ../")
        elif included and included[1] in rooms[rooms.index(room) + 1:]:
            faults.append(f"{path}:{line}: {room}/ includes {included[1]}/, which comes after it")

print("\n".join(faults) or "every room includes only what it stands on")
sys.exit(1 if faults else 0)
