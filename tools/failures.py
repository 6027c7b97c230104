"""Tells what matters of the test run that has failed, in few lines: python3 tools/failures.py LOG.

CI keeps only the end of its log, and a report of the address sanitizer alone is longer than that. LOG is what CTest has
written of the last run.
"""
import re
import sys

MOST_LINES = 60
OURS = re.compile(r"\s+#\d+ 0x[0-9a-f]+ (?:in )?(.*?)((?:\./)?(?:src|tests|localworld|pagelayout)/\S+\.(?:cpp|h):\d+)")


def stack(lines, most):
    """The first functions of our own in a stack that begins with `lines`."""
    told = []
    for line in lines:
        if not re.match(r"\s+#\d+ ", line):
            if told:
                break
            continue
        frame = OURS.match(line)
        if frame:
            told.append(f"    {frame[2]} {frame[1].strip()[:90]}")
            if len(told) == most or "TestBody" in line:
                break
    return told or [line.rstrip()[:150] for line in lines[:most]]


def failures(lines):
    """What one program has to tell of its failure, the most important first."""
    crashes, failed = [], []
    running = ""
    for i, line in enumerate(lines):
        if line.startswith("[ RUN      ]"):
            running = line.split("]", 1)[1].strip()
        elif line.startswith(("[       OK ]", "[  FAILED  ]", "[  SKIPPED ]")):
            running = ""
        elif "ERROR: AddressSanitizer" in line or "ERROR: LeakSanitizer" in line or "runtime error:" in line:
            crashes += [line.strip()[:200]] + stack(lines[i + 1:], 10)
        elif re.match(r"(freed|previously allocated) by thread", line):
            crashes += ["  " + line.strip()] + stack(lines[i + 1:], 5)
        elif re.match(r"\S+:\d+: Failure$", line):
            if running not in failed:
                failed.append(running)
            failed.append("  " + line.strip())
            for told in lines[i + 1:i + 7]:
                if not told.strip() or told.startswith("[") or told.endswith(": Failure"):
                    break
                failed.append("    " + told.strip()[:200])
    if running:
        crashes.insert(0, f"It ended in the middle of {running}")
    return crashes + failed or [line.rstrip()[:200] for line in lines[-15:]]


def main():
    with open(sys.argv[1], encoding="utf-8", errors="replace") as log:
        programs = re.split(r"^(?=\d+/\d+ Testing: )", log.read(), flags=re.M)
    bad = []
    for program in programs:
        name = re.match(r"\d+/\d+ Testing: (\S+)", program)
        if name and not re.search(r"^Test Passed\.$", program, flags=re.M):
            bad.append((name[1], failures(program.splitlines())))
    for name, lines in bad:
        room = max(MOST_LINES // len(bad) - 1, 3)
        print(f"==== {name}")
        print("\n".join(lines[:room]))
    if bad:
        print("All that the tests have said: " + sys.argv[1])


main()
