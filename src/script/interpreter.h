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

  // Scripts run only while one of these lives. Reading what they return runs them too: getters, texts.
  class Run {
   public:
    explicit Run(double milliseconds = timeLimit) : limit_(instance().watchdog_, milliseconds) {}

   private:
    Watchdog::Limit limit_;
  };

  QJSValue evaluate(const QString& text);
  // The same, or an Error with message and line.
  static QJSValue checked(const QJSValue& result, int lastLine = INT_MAX);
  bool isGlobal(const QString& name) const { return engine_.globalObject().hasProperty(name); }
  QJSValue newObject() { return engine_.newObject(); }
  Faces& faces() { return faces_; }

  // Within a Run. That it takes too long or too much memory is an Error, too.
  QJSValue call(const QJSValue& function, const QJSValueList& arguments);
  Value read(const QJSValue& value);
  // A function of scripts with values of ours, in a Run of its own.
  Value invoke(const QJSValue& function, const Arguments& arguments);

 private:
  Interpreter();
  void throwIfInterrupted();

  QJSEngine engine_;
  Faces faces_{engine_};
  Watchdog watchdog_{engine_};
  QJSValue invoke_;
};

}  // namespace sarvik
