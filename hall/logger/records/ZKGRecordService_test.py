#!/usr/bin/env python3
"""Reads a ".rec" file with nothing of the game's own code, and prints a line for each of its records.

    ZKGRecordService_test.py FILE"""
import struct
import sys

data = open(sys.argv[1], "rb").read()
magic, version, created, uin, account, frame, game, unused, kind, messages, infos = struct.unpack_from(
    "<4siqq64sIiiiII", data)
assert (magic, version, unused) == (b"REC\0", 4097, 0)
print(uin, account.rstrip(b"\0").decode(), kind, game, frame, messages, infos)
at = 112
for _ in range(messages + infos):
    kind, length, time, frame, scene = struct.unpack_from("<BHQIH", data, at)
    name = data[at + 17 : at + 17 + scene].decode()
    (section,) = struct.unpack_from("<I", data, at + 17 + scene)
    content = data[at + 21 + scene : at + length]
    layout = {1: "<H", 2: "<BHHH", 3: "<BHH", 4: "<ffffhH"}[kind]
    numbers = struct.unpack_from(layout, content)
    text = content[struct.calcsize(layout) :]
    assert len(text) == numbers[-1] and time >= created
    print(kind, frame, name, section, *numbers, text.decode())
    at += length
assert at == len(data)
