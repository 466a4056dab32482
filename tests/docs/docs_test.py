"""The examples of the README and of the guide work as they are printed."""

import pathlib
import re
import subprocess
import sys
import tempfile
import unittest

SHOW = sys.argv.pop()
ROOT = pathlib.Path(__file__).resolve().parents[2]
PLACE = "<!-- The widgets go here. -->"


def blocks(page, language):
    """Each block of code in that language, with the file name that stands behind its fence."""
    return re.findall(rf"^```{language} ?(\S*)\n(.*?)^```", page, re.M | re.S)


def with_any_numbers(output):
    """Values change with the hour, but one that has not come is 0 or none."""
    return "^" + r"[1-9][0-9.]*".join(map(re.escape, re.split(r"\d[\d.]*", output))) + "$"


class Docs(unittest.TestCase):
    def follow(self, path):
        page = (ROOT / path).read_text()
        folder = pathlib.Path(self.enterContext(tempfile.TemporaryDirectory()))
        (name, document), *pieces = blocks(page, "xml")
        (folder / name).write_text(document.replace(PLACE, "".join(piece for _, piece in pieces)))
        (_, session), = blocks(page, "console")
        for command in session.split("$ tools/show ")[1:]:
            arguments, output = command.split("\n", 1)
            result = subprocess.run([SHOW, *arguments.split()], cwd=folder, capture_output=True, text=True)
            self.assertEqual((result.returncode, result.stderr), (0, ""), arguments)
            self.assertRegex(result.stdout, with_any_numbers(output))
        return document

    def test_the_first_dashboard(self):
        self.assertEqual(len(self.follow("README.md").splitlines()), 20)

    def test_the_guide(self):
        self.follow("docs/writing-dashboards.md")


unittest.main()
