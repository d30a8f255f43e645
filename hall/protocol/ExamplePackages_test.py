#!/usr/bin/env python3
"""Packs the example packages a second time, from nothing but their description, so that a mistake of the
hall's code cannot hide in the examples. With the name of another file, checks that one."""
import pathlib
import struct
import sys

KEY = struct.unpack(">4I", bytes(range(16)))
WORD = 0xFFFFFFFF


def tea(block):
    y, z = struct.unpack(">2I", block)
    for cycle in range(1, 17):
        total = cycle * 0x9E3779B9 & WORD
        y = y + ((z << 4) + KEY[0] ^ z + total ^ (z >> 5) + KEY[1]) & WORD
        z = z + ((y << 4) + KEY[2] ^ y + total ^ (y >> 5) + KEY[3]) & WORD
    return struct.pack(">2I", y, z)


def xor(left, right):
    return bytes(a ^ b for a, b in zip(left, right))


def encrypt(plain):
    """With zeros for all random bytes."""
    padding = -(len(plain) + 10) % 8
    stream = bytes([padding]) + bytes(padding + 2) + plain + bytes(7)
    cipher, block, mixed = b"", bytes(8), bytes(8)
    for at in range(0, len(stream), 8):
        before, mixed = mixed, xor(stream[at : at + 8], block)
        block = xor(tea(mixed), before)
        cipher += block
    return cipher


def package(field, dialog, uin, signature, command, kind, sequence, service, first, second, body):
    message = struct.pack(">hhiBBhhH", command, kind, sequence, 0, service, first, second, 2 + len(body)) + body
    head = struct.pack(">HihIBB", 0, field, dialog, uin, 0x11, len(signature)) + signature
    cipher = encrypt(message)
    return struct.pack(">H", 2 + len(head) + len(cipher)) + head + cipher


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
