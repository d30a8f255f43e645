#!/usr/bin/env python3
"""Plays the logging server with nothing of the hall's own code: reads two hellos, and answers them as well as wrongly.

Prints its port first, and what it has read."""
import pathlib
import socket
import struct
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[2] / "protocol"))
from cipher import decrypt, encrypt


def hello(peer):
    data = peer.recv(4096)
    length, zero, field, dialog, uin, flags, sealed = struct.unpack_from(">HHihIBB", data)
    assert (length, zero, flags, sealed) == (len(data), 0, 0x11, 48)
    proof = decrypt(data[16:64], b"ZozuvLog" + bytes(8))
    key = proof[:16]
    assert key.isalpha() and proof[16:28] == bytes(12) and struct.unpack_from(">I", proof, 28) == (uin,)
    body = decrypt(data[64:], key)
    head = struct.unpack_from(">hhiBBhhH", body)
    assert head == (20400, 2, field, 0, 147, -1, -1, len(body) - 14), head
    numbers = struct.unpack_from(">Iiiii16sih", body, 16)
    units, at = [], 16 + struct.calcsize(">Iiiii16sih")
    while at < len(body):
        kind, size = struct.unpack_from(">hh", body, at)
        units.append((kind, body[at + 4 : at + 4 + size]))
        at += 4 + size
    assert numbers[-1] == len(units) and [kind for kind, _ in units] == [2, 20, 21, 22, 23]
    values = [struct.unpack(">I", value)[0] for _, value in units[1:]]
    print(len(data), field, dialog, *numbers[:5], numbers[5].hex(), units[0][1].decode(), values[0], *values[2:], flush=True)
    return key


def reply(key, start, end, size, document=b"", excess=0):
    body = bytes(12) + struct.pack(">4IH", start, end, size, 0, 3) + b"any" + bytes(range(16))
    body += struct.pack(">H", len(document) + excess) + document
    message = struct.pack(">hhiBBhhH", 20401, 2, 1, 0, 147, -1, -1, len(body) + 2) + body
    if key:
        message = encrypt(message, key)
    return struct.pack(">HHihIBB", 16 + len(message), 0, 1, -1, 0, 0x11 if key else 0x10, 0) + message


with socket.create_server(("127.0.0.1", 0)) as server:
    print(server.getsockname()[1], flush=True)
    peer, _ = server.accept()
    key = hello(peer)
    good = reply(key, 100, 200, 300, b"<c/>\0rest")
    wrong = reply(None, 1, 1, 1) + reply(bytes(16), 2, 2, 2) + reply(key, 3, 3, 3, excess=1)
    peer.sendall(wrong + good[:50])
    peer.sendall(good[50:])
    hello(peer)
    peer.sendall(struct.pack(">H", 40000) + bytes(100))
    print("closed" if peer.recv(1) == b"" else "open")
