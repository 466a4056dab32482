"""sarvik-show does each of its steps, and says why when it cannot."""

import pathlib
import subprocess
import sys
import tempfile
import unittest

SHOW = sys.argv.pop()
FORM = """<mx:Canvas xmlns:mx="http://www.orvalt.com/kvml/mx" id="page" width="300" height="200"
    backgroundColor="#FFFFFF">
  <mx:CheckBox id="fan" label="Fan" x="10" y="10"/>
  <mx:TextInput id="input" x="10" y="50" width="150" height="30"/>
  <mx:Label id="echo" x="10" y="900" text="{input.text}"/>
  <mx:Button id="hidden" visible="false"/>
</mx:Canvas>"""


class Show(unittest.TestCase):
    def setUp(self):
        self.folder = pathlib.Path(self.enterContext(tempfile.TemporaryDirectory()))
        (self.folder / "form.kvml").write_text(FORM)

    def show(self, *arguments):
        return subprocess.run([SHOW, *arguments], cwd=self.folder, capture_output=True, text=True)

    def test_steps(self):
        result = self.show("--size", "300x200", "--density", "2", "form.kvml", "tap=fan", "print=fan.selected",
                           "tap=20,60", "type=Pump 1", "print=echo.text", "set=fan.label=a=b", "drag=200,180,200,20",
                           "wait=2000", "print=page.verticalScrollPosition", "picture=p.png", "save=saved.kvml")
        self.assertEqual((result.returncode, result.stderr), (0, ""))
        selected, text, scrolled = result.stdout.splitlines()
        self.assertEqual((selected, text), ("fan.selected = true", "echo.text = Pump 1"))
        self.assertGreater(float(scrolled.split(" = ")[1]), 100)
        self.assertEqual((self.folder / "p.png").read_bytes()[16:24], (600).to_bytes(4) + (400).to_bytes(4))
        self.assertEqual(self.show("saved.kvml", "print=fan.label").stdout, "fan.label = a=b\n")

    def test_dashboard_of_the_host(self):
        self.assertRegex(self.show("file:!kvml/glance.kvml", "print=supply.text").stdout, r"^supply.text = [1-9].* °C\n$")

    def test_refusals(self):
        (self.folder / "cut.kvml").write_text(FORM[:-5])
        (self.folder / "empty.kvml").write_text("")
        for arguments, reason in [(["cut.kvml"], "."), (["none.kvml"], "cannot be read"), (["file:!none.kvml"], "none.kvml"),
                                  (["form.kvml", "tap=pump"], "no 'pump'"), (["form.kvml", "print=fan.lable"], "no 'lable'"),
                                  (["form.kvml", "set=fan.lable=a"], "cannot be set"), (["form.kvml", "jump=1"], "no step"),
                                  (["empty.kvml"], "is empty"), (["form.kvml", "set=fan.label"], "ID.member=TEXT"),
                                  (["form.kvml", "tap=hidden"], "is hidden"), (["form.kvml", "tap=echo"], "off the screen"),
                                  (["--user", "anna", "form.kvml"], "go together"), (["--density", "inf", "form.kvml"], "longer")]:
            with self.subTest(arguments):
                result = self.show(*arguments)
                self.assertEqual(result.returncode, 1)
                self.assertRegex(result.stderr, reason)

    def test_faults_of_documents(self):
        begin = """<components:SarvikComponentContainer xmlns:components="com.tolvane.sarvik.components.*"
            xmlns:datatypes="com.tolvane.sarvik.datatypes.*" %s>"""
        value = """<components:sarvikDataProviders><datatypes:SarvikParentedCollection><datatypes:SarvikValue>
            <datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:/AHU1" data="slot:/AHU1/%s"/>
            </datatypes:dataDefinition></datatypes:SarvikValue></datatypes:SarvikParentedCollection></components:sarvikDataProviders>"""
        label = "<components:KvBoundLabel %s/>"
        for attributes, content, reason in [("", value % "SupplyTemp" + label % 'text="a"', "^$"),
                                            ("", value % "SupplyTmp", "^The point 'slot:/AHU1/SupplyTmp': "),
                                            ("", label % 'fontsize="20"', "^Line 2: 'KvBoundLabel' takes no 'fontsize'$"),
                                            ("", label % 'text="{pump.value}"', "there is no 'pump'$"),
                                            ('id="box"', label % 'text="{box.lable}"', "has no 'lable'$"),
                                            ("", label % 'text="{a.b.c}"', "it is no {id}"),
                                            ('executeOnChange="true" script="Math.rnd(2)"', "", "^A script: Error: .*rnd")]:
            with self.subTest(reason):
                (self.folder / "faulty.kvml").write_text(begin % attributes + content + "</components:SarvikComponentContainer>")
                result = self.show("faulty.kvml", "wait=2000")
                self.assertRegex(result.stderr.strip(), reason)
                self.assertEqual(result.returncode, int(bool(result.stderr)))


unittest.main()
