/*
 * Keeps the help texts and snippets for three kinds of script. Each accessor builds its object on
 * the first call and returns a reference to that same object from then on, so callers share it and
 * need not copy it. tip() turns such an object into the tip of a property line, pairing the
 * built-in text with the key of a text that can replace it.
 */
#include "dashboard/metadata/script_help.h"

namespace sarvik {

PropertyTip ScriptHelp::tip() const {
  // The tooltip is left empty and resourceKey keeps its default, so only the help is given. The
  // key "fillScriptHelp", for one, becomes "CommonContext1.fillScriptHelp".
  return {.toolTip = {}, .help = builtIn, .helpResourceKey = QStringLiteral("CommonContext1.") + key};
}

const ScriptHelp& scriptHelp() {
  // The values follow the member order of ScriptHelp: key, text, tags. The tags are calls with
  // their arguments left blank, for the user to fill in.
  static const ScriptHelp help{"scriptHelp",
                               "<b>String examples:</b><BR/>"
                               "(A,B,C - some String dynamic properties)<BR/><BR/>"
                               "<b>find value</b>:  A==\"Hello\"<BR/>"
                               "<b>find substring</b>:  A.indexOf(\"value\")>-1<BR/>"
                               "<b>to lower case</b>:  A.toLowerCase()==\"hello\"<BR/>"
                               "<b>subString</b>:  A.substr(2,2)==\"ll\" //start position, length<BR/>"
                               "<b>Parse date</b>:  string2Date(A) = Date<BR/>"
                               "<b>Format date</b>:  formatDate(date, formatString), <BR/>"
                               " see the documentation of formatDate for its format strings<BR/><BR/>"
                               "<b>Parse float</b>: parseFloat(A) = Numebr<BR/><BR/>"
                               "<b>Numeric examples:</b><BR/>"
                               "(A,B,C - some Number dynamic properties)<BR/><BR/>"
                               "<b>basic operations</b>:  A>0<BR/>"
                               "<b>max</b>:  Math.max(A,B)>1<BR/>"
                               "<b>min</b>:  Math.min(A,B)!=-1<BR/><BR/>"
                               "Press 'Escape' to hide this window",
                               {".indexOf(\"\")", ".toLowerCase()", ".substr(,)", "string2Date()",
                                "formatDate(,)", "parseFloat()", "Math.max(,)", "Math.min(,)"}};
  return help;
}

const ScriptHelp& fillScriptHelp() {
  static const ScriptHelp help{"fillScriptHelp",
                               "<b>Input variables:</b><BR/>"
                               "<b>index</b>:  series index<BR/>"
                               "<b>target</b>:  Template copy, object to change<BR/><BR/>",
                               {"index", "target"}};
  return help;
}

const ScriptHelp& columnsFilterScriptHelp() {
  static const ScriptHelp help{
      "columnsFilterScriptHelp",
      "<b>Input variables:</b><BR/>"
      "<b>column</b>:  table column, see tags <BR/><BR/>",
      {"column.name", "column.name='string|number|formula|binding'", "column.script"}};
  return help;
}

}  // namespace sarvik
