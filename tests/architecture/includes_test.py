"""A room includes rooms of its own layer and of the layers under it, never of one above."""

import pathlib
import re
import sys

LAYERS = [
    ("ground", "core platform script toolkit"),
    ("engine", "runtime kvml live"),
    ("services", "connectors environment registry inspector"),
    ("components", "px canvas containers behaviours tables charts gauges media controls trees"),
    ("surfaces", "stage dialogs editor"),
    ("application", "viewer"),
]
layer_of = {room: layer for layer, (_, rooms) in enumerate(LAYERS) for room in rooms.split()}
source = pathlib.Path(sys.argv[1])

faults = []
for path in sorted(source.rglob("*.h")) + sorted(source.rglob("*.cpp")):
    room = path.relative_to(source).parts[0]
    if room == "precompiled.h":
        continue
    if room not in layer_of:
        faults.append(f"{path}: the architecture has no room {room}/")
        continue
    for line, text in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        included = re.match(r'\s*#\s*include\s*"([^/"]+)/', text)
        if not included or included[1] not in layer_of:
            continue
        if layer_of[included[1]] > layer_of[room]:
            faults.append(f"{path}:{line}: {room}/ ({LAYERS[layer_of[room]][0]}) includes {included[1]}/, which stands above it")

print("\n".join(faults) or "every room includes only what it stands on")
sys.exit(1 if faults else 0)
