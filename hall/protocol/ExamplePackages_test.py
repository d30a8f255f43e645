#!/usr/bin/env python3
"""Packs the example packages a second time, from nothing but their description, so that a mistake of the
hall's code cannot hide in the examples. With the name of another file, checks that one."""
import pathlib
import struct
import sys

import cipher

KEY = bytes(range(16))


def package(field, dialog, uin, signature, command, kind, sequence, service, first, second, body):
    message = struct.pack(">hhiBBhhH", command, kind, sequence, 0, service, first, second, 2 + len(body)) + body
    head = struct.pack(">HihIBB", 0, field, dialog, uin, 0x11, len(signature)) + signature
    body = cipher.encrypt(message, KEY)
    return struct.pack(">H", 2 + len(head) + len(body)) + head + body


def unhex(text):
    return b"" if text == "-" else bytes.fromhex(text)


def main():
    here = pathlib.Path(__file__)
    lines = pathlib.Path(sys.argv[1] if sys.argv[1:] else here.with_name("ExamplePackages.txt")).read_text()
    examples = [line.split() for line in lines.splitlines() if line and not line.startswith("#")]
    wrong = 0
    for name, field, dialog, uin, signature, *numbers, body, expected in examples:
        numbers = [int(number) for number in numbers]
        made = package(int(field), int(dialog), int(uin), unhex(signature), *numbers, unhex(body)).hex()
        if made != expected:
            wrong += 1
            print(f"{name}: expected {expected}\n{' ' * len(name)}       made {made}")
    print(f"{len(examples) - wrong} of {len(examples)} examples are right")
    return 1 if wrong or not examples else 0


if __name__ == "__main__":
    sys.exit(main())
