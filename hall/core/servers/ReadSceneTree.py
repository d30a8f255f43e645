"""Prints a scene tree file, one scene a line: depth, id, players, limits and name."""
import struct
import sys


def show(block, depth):
    *numbers, name = struct.unpack_from("<IIiiii60s", block)
    print(depth, *numbers, name.rstrip(b"\0").decode())
    (count,) = struct.unpack_from("<i", block, 84)
    begin = 88 + 4 * count
    end = begin
    for offset in struct.unpack_from(f"<{count}i", block, 88):
        assert begin + offset == end, "a gap between two scenes"
        end += show(block[end:], depth + 1)
    return end


tree = open(sys.argv[1], "rb").read()
assert show(tree, 0) == len(tree), "bytes behind the last scene"
