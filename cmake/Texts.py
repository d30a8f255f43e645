"""Whether every text that the code asks for by its whole key stands in the table where it is read.

python3 Texts.py SOURCE_FOLDER
"""
import pathlib
import re
import sys

root = pathlib.Path(sys.argv[1])


def keys_in(table, pattern):
    return set(re.findall(pattern, (root / table).read_text()))


tables = {  # and who reads them
    "assets/strings.xml": (keys_in("assets/strings.xml", r'<string name="([^"]+)"'), "textOf|getString|tell"),
    "assets/strings.plist": (keys_in("assets/strings.plist", r"<key>([^<]+)</key>"), "getTips"),
}
faults = []
for file in (root / "game").rglob("*"):
    if file.suffix not in (".h", ".cpp") or re.search(r"_(test|bench)\.cpp$", file.name):
        continue
    code = re.sub(r"//[^\n]*", "", file.read_text())
    for table, (keys, reader) in tables.items():
        for asked in re.finditer(rf'\b(?:{reader})\(\s*"(\w+)"\s*[,)]', code):
            if asked[1] not in keys:
                line = code.count("\n", 0, asked.start()) + 1
                faults.append(f"{file.relative_to(root)}:{line}: {table} has no {asked[1]}")
print("\n".join(faults), file=sys.stderr)
sys.exit(bool(faults))
