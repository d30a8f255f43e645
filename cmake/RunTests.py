"""Runs a test program whole, and shows of what it prints only what concerns tests that fail.

python3 RunTests.py PROGRAM

A test that hangs ends the program, and is shown, too.
"""
import signal
import subprocess
import sys

LONGEST_TEST = 600  # seconds, with the sanitizers and on a busy machine

program = subprocess.Popen(sys.argv[1:], stdout=subprocess.PIPE, stderr=subprocess.STDOUT)


def hang(*_):
    print("a test took longer than", LONGEST_TEST, "seconds", flush=True)
    program.kill()


signal.signal(signal.SIGALRM, hang)


def show(lines):
    sys.stdout.buffer.writelines(lines)
    sys.stdout.flush()


test = []  # what the one under way has printed
for line in program.stdout:
    if line.startswith(b"[ RUN "):
        signal.alarm(LONGEST_TEST)
        test = []
    test.append(line)
    if b"[  FAILED  ]" in line or line.startswith(b"[  PASSED  ]"):
        show(test)
    if b"[  FAILED  ]" in line or b"[       OK ]" in line or line.startswith(b"[  PASSED  ]"):
        test = []
signal.alarm(0)

code = program.wait()
if code != 0:
    show(test)  # it was not the tests that ended the program
    print(sys.argv[1], "ended with", code if code > 0 else signal.Signals(-code).name)
sys.exit(code != 0)
