#pragma once

#include "dashboard/metadata/property_features.h"

namespace sarvik {

// What an editor shows beside a script: a help text in simple HTML, and snippets to insert. The bundle
// "CommonContext1" may hold the help in another language.
struct ScriptHelp {
  const char* key;
  QString builtIn;
  QStringList tags;

  PropertyTip tip() const;  // for `.with(...)`: the property's line shows this help
};

const ScriptHelp& scriptHelp();               // scripts over a container's dynamic properties
const ScriptHelp& fillScriptHelp();           // a query's script for the fill of each series
const ScriptHelp& columnsFilterScriptHelp();  // a table query's script that chooses columns

}  // namespace sarvik
