"""Whether every text that the code asks for by its whole key stands in the table of texts.

python3 Texts.py SOURCE_FOLDER
"""
import pathlib
import re
import sys

root = pathlib.Path(sys.argv[1])
keys = set(re.findall(r'<string name="([^"]+)"', (root / "assets/strings.xml").read_text()))
faults = []
for file in (root / "game").rglob("*"):
    if file.suffix not in (".h", ".cpp") or re.search(r"_(test|bench)\.cpp$", file.name):
        continue
    code = re.sub(r"//[^\n]*", "", file.read_text())
    for asked in re.finditer(r'\b(?:textOf|getString|tell)\(\s*"(\w+)"\s*[,)]', code):
        if asked[1] not in keys:
            line = code.count("\n", 0, asked.start()) + 1
            faults.append(f"{file.relative_to(root)}:{line}: assets/strings.xml has no {asked[1]}")
print("\n".join(faults), file=sys.stderr)
sys.exit(bool(faults))
