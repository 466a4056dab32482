/*
 * Runs scripts in one shared engine and turns their failures into C++ errors. A call runs the
 * function, lets the records and lists made by scripts follow their changes, and then checks the
 * result, which read() turns into a value of ours. An interruption by the watchdog is looked for
 * first, so that it wins over other errors.
 */
#include "script/interpreter.h"

#include <QCoreApplication>
#include <QRegularExpression>

#include "core/error.h"
#include "script/script.h"

namespace sarvik {

Interpreter::Interpreter() : invoke_(faces_.prelude().property(QStringLiteral("invoke"))) {}

Interpreter& Interpreter::instance() {
  static Interpreter* interpreter = nullptr;
  if (!interpreter) {
    interpreter = new Interpreter;
    // Post routines run as the QCoreApplication is destroyed, so the engine does not outlive it.
    qAddPostRoutine([] { delete std::exchange(interpreter, nullptr); });
  }
  return *interpreter;
}

QJSValue Interpreter::checked(const QJSValue& result, int lastLine) {
  if (!result.isError()) return result;
  // The first place in a script: the error itself may come from the prelude.
  static const QRegularExpression place(QStringLiteral("file:script:(\\d+)"));
  const QString stack = result.property(QStringLiteral("stack")).toString();
  const int line = std::min(place.match(stack).captured(1).toInt(), lastLine);
  const QString message = result.property(QStringLiteral("message")).toString();
  instance().throwIfInterrupted();
  throw Error(line > 0 ? QStringLiteral("%1 (line %2)").arg(message).arg(line) : message);
}

void Interpreter::throwIfInterrupted() {
  if (!engine_.isInterrupted()) return;
  throw Error(watchdog_.ranOutOfMemory() ? QStringLiteral("The script takes too much memory")
                                         : QStringLiteral("The script takes too long"),
              Script::tookTooLong);
}

QJSValue Interpreter::evaluate(const QString& text) {
  const Run run;  // a text may close the function that it is put into
  const QJSValue result = engine_.evaluate(text, QStringLiteral("script"));
  throwIfInterrupted();
  return result;
}

QJSValue Interpreter::call(const QJSValue& function, const QJSValueList& arguments) {
  const QJSValue result = function.call(arguments);
  throwIfInterrupted();
  // This may run getters of the script, hence the second check after it.
  faces_.update();
  throwIfInterrupted();
  return checked(result);
}

Value Interpreter::read(const QJSValue& value) {
  const Value result = faces_.fromScript(value);
  throwIfInterrupted();
  return result;
}

Value Interpreter::invoke(const QJSValue& function, const Arguments& arguments) {
  // Declared first, so that the faces' numbers hold until the result has been read and the Run is
  // over.
  const Faces::Visit visit(faces_);
  const Run run;
  return read(call(invoke_, {function, faces_.toScript(arguments)}));
}

}  // namespace sarvik
