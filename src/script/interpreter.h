#pragma once

#include <QJSEngine>

#include "script/faces.h"
#include "script/watchdog.h"

namespace sarvik {

// The one engine that all scripts run in.
class Interpreter {
 public:
  static constexpr double timeLimit = 3000;  // milliseconds

  static Interpreter& instance();

  QJSValue evaluate(const QString& text) { return engine_.evaluate(text, QStringLiteral("script")); }
  // The same, or an Error with message and line.
  static QJSValue checked(const QJSValue& result, int lastLine = INT_MAX);
  bool isGlobal(const QString& name) const { return engine_.globalObject().hasProperty(name); }
  QJSValue newObject() { return engine_.newObject(); }
  Faces& faces() { return faces_; }

  // A function of scripts, with values of theirs or ours. That it takes too long is an Error, too.
  QJSValue call(const QJSValue& function, const QJSValueList& arguments, double timeLimit);
  Value call(const QJSValue& function, const Arguments& arguments);

 private:
  Interpreter();

  QJSEngine engine_;
  Faces faces_{engine_};
  Watchdog watchdog_{engine_};
  QJSValue invoke_;
};

}  // namespace sarvik
