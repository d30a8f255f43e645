#!/usr/bin/env python3
"""Logs in with the program of the local servers, and reads what travelled once more, with nothing of the hall's
own code: a mistake that hall and local server share cannot hide here.

    Login_test.py PROGRAM"""
import base64
import json
import pathlib
import struct
import subprocess
import sys
import tempfile

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / "hall/protocol"))
from cipher import decrypt

WORLD = json.loads("".join(
    line for line in pathlib.Path(__file__).with_name("World.json").read_text().splitlines()
    if not line.strip().startswith("//")))


def frame(data, uin, key):
    """The signature in front of a message, its head and its body."""
    length, zero, field, dialog, sender, flags, signed = struct.unpack_from(">HHihIBB", data)
    assert (length, zero, field, sender, flags) == (len(data), 0, -1, uin, 0x11), data.hex()
    message = decrypt(data[16 + signed :], key)
    command, kind, sequence, nothing, service, first, second, size = struct.unpack_from(">hhiBBhhH", message)
    assert (nothing, first, second, size) == (0, -1, -1, len(message) - 14), message.hex()
    return data[16 : 16 + signed], dialog, (command, kind, service), sequence, message[16:]


def field(kind, value):
    value = struct.pack(">i", value) if isinstance(value, int) else value.encode()
    return struct.pack(">hh", kind, len(value)) + value


def check(program, account, record):
    done = subprocess.run([program, "--login", account["openId"], record], capture_output=True, text=True, check=True)
    uin = account["uin"]
    assert f"{account['nick']} is logged in: user {uin}," in done.stdout, done.stdout

    lines = [line.split() for line in pathlib.Path(record).read_text().splitlines()]
    modulus, exponent = (int(number, 16) for number in lines[0][1:])
    questions = {path.rsplit("/", 1)[1]: (bytes.fromhex(asked), json.loads(bytes.fromhex(answered)))
                 for kind, path, asked, answered in (line for line in lines if line[0] == "web")}
    login = {"lurvi": "Common_Lurvi_SafeLogin", "zank": "Common_MobileZank_SafeLoginByOpenID"}[account["service"]]
    asked, answered = questions[login]
    asked = json.loads(asked)
    size = (modulus.bit_length() + 7) // 8

    def secret(name):
        number = pow(int.from_bytes(base64.b64decode(asked[name]), "big"), exponent, modulus)
        return number.to_bytes(size, "big").rstrip(b"\0")

    assert secret("a1").decode() == account["openId"]
    assert secret("a2").decode() == account["token"]
    random_key = secret("a3")
    assert len(random_key) == 16
    signature = decrypt(base64.b64decode(answered["skey"]), random_key)
    key = decrypt(base64.b64decode(answered["enckey"]), random_key)
    assert (answered["myuin"], answered["skeylen"], len(key)) == (uin, len(signature), 16)

    sent = [frame(bytes.fromhex(line[1]), uin, key) for line in lines if line[0] == "client"]
    assert all(proof == signature and dialog == -3 for proof, dialog, *_ in sent)
    bodies = {head: body for _, _, head, _, body in sent}
    kind = {"lurvi": 1, "zank": 2}[account["service"]]
    sender = struct.pack(">Iihhi16x", uin, kind, 87, 64, 0)
    name = field(2, account["openId"])
    device = field(1, 1) + name + field(7, "Unknown") + field(8, "Wifi") + field(11, 1) + field(12, 0) + field(18, "00000000000001")
    device += field(25, account["token"])
    assert bodies == {
        (14700, 2, 147): sender + struct.pack(">h", len(device)) + device + bytes(4),
        (14702, 2, 147): sender + bytes(4) + struct.pack(">h", len(name)) + name,
        (9907, 0, 99): struct.pack(">hIh", 0, uin, 87),
        (7301, 0, 73): struct.pack(">I5i", uin, 0, 64, 0, 0, 0),
        (361, 0, 110): struct.pack(">I4i", uin, 100000, 0, 0, 64),
    }, bodies

    sequences = {head: sequence for _, _, head, sequence, _ in sent}
    replies = [frame(bytes.fromhex(line[1]), uin, key) for line in lines if line[0] == "server"]
    assert [head[0] for _, _, head, _, _ in replies] == [14703, 9907, 7301], replies
    assert all(sequences[head] == sequence for _, _, head, sequence, _ in replies[1:])


with tempfile.TemporaryDirectory() as folder:
    for account in {a["openId"]: a for a in reversed(WORLD["accounts"])}.values():  # the first of each name
        check(sys.argv[1], account, f"{folder}/record")
        print(account["openId"], "is right")
