"""Whether every file includes only what its module may use, as cmake/Modules.cmake lists it.

python3 Includes.py SOURCE_FOLDER
"""
import pathlib
import re
import sys

root = pathlib.Path(sys.argv[1])
listed = re.sub(r"#.*", "", (root / "cmake/Modules.cmake").read_text())
uses, test_uses = {}, {}
for words in re.findall(r"^module\(([^)]*)\)", listed, re.M):
    folder, *rest = words.split()
    key, found = None, {}
    for word in rest:
        if word in ("USES", "LIBS", "TEST_USES", "TEST_LIBS", "TEST_PARTS"):
            key = word
        else:
            found.setdefault(key, []).append(word)
    uses[folder] = found.get("USES", [])
    test_uses[folder] = found.get("TEST_USES", [])


def reach(modules):
    """The modules, and whatever those may use."""
    seen, waiting = set(), list(modules)
    while waiting:
        module = waiting.pop()
        if module not in seen:
            seen.add(module)
            waiting += uses[module]
    return seen


def module_of(path):
    for folder in path.parents:
        if str(folder) in uses:
            return str(folder)
    return None


may = {module: reach([module]) for module in uses}
may_in_tests = {module: reach([module, *test_uses[module]]) for module in uses}
faults = []
for module in uses:
    for file in (root / module).rglob("*"):
        path = file.relative_to(root)
        if file.suffix not in (".h", ".cpp", ".inc") or module_of(path) != module:
            continue
        for_tests = re.search(r"(_test|_bench|_main|_pictures)\.cpp$|Test\.h$|/testing/|/test/", str(path))
        allowed = (may_in_tests if for_tests else may)[module]
        for number, line in enumerate(file.read_text().splitlines(), 1):
            include = re.match(r'\s*#\s*include "([^"]+)"', line)
            used = module_of(pathlib.PurePath(include[1])) if include else None
            if used and used not in allowed:
                faults.append(f"{path}:{number}: {module} may not use {used}, says cmake/Modules.cmake")
print("\n".join(faults), file=sys.stderr)
sys.exit(bool(faults))
