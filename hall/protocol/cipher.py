"""The links' cipher once more, for tests that read and write packages with nothing of the hall's own code."""
import struct

WORD = 0xFFFFFFFF
CYCLES = [cycle * 0x9E3779B9 & WORD for cycle in range(1, 17)]


def xor(left, right):
    return bytes(a ^ b for a, b in zip(left, right))


def encrypt_block(block, key):
    y, z = struct.unpack(">2I", block)
    a, b, c, d = struct.unpack(">4I", key)
    for total in CYCLES:
        y = y + ((z << 4) + a ^ z + total ^ (z >> 5) + b) & WORD
        z = z + ((y << 4) + c ^ y + total ^ (y >> 5) + d) & WORD
    return struct.pack(">2I", y, z)


def decrypt_block(block, key):
    y, z = struct.unpack(">2I", block)
    a, b, c, d = struct.unpack(">4I", key)
    for total in reversed(CYCLES):
        z = z - ((y << 4) + c ^ y + total ^ (y >> 5) + d) & WORD
        y = y - ((z << 4) + a ^ z + total ^ (z >> 5) + b) & WORD
    return struct.pack(">2I", y, z)


def encrypt(plain, key):
    """With zeros for all random bytes."""
    padding = -(len(plain) + 10) % 8
    stream = bytes([padding]) + bytes(padding + 2) + plain + bytes(7)
    cipher, block, mixed = b"", bytes(8), bytes(8)
    for at in range(0, len(stream), 8):
        before, mixed = mixed, xor(stream[at : at + 8], block)
        block = xor(encrypt_block(mixed, key), before)
        cipher += block
    return cipher


def decrypt(cipher, key):
    plain, before, mixed = b"", bytes(8), bytes(8)
    for at in range(0, len(cipher), 8):
        block = cipher[at : at + 8]
        mixed = decrypt_block(xor(block, mixed), key)
        plain += xor(mixed, before)
        before = block
    assert plain.endswith(bytes(7)), "another key"
    return plain[3 + (plain[0] & 7) : -7]
