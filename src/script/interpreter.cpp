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
  throw Error(line > 0 ? QStringLiteral("%1 (line %2)").arg(message).arg(line) : message);
}

QJSValue Interpreter::call(const QJSValue& function, const QJSValueList& arguments, double timeLimit) {
  const Watchdog::Limit limit(watchdog_, timeLimit);
  const QJSValue result = function.call(arguments);
  if (engine_.isInterrupted()) throw Error(QStringLiteral("The script takes too long"), Script::tookTooLong);
  faces_.update();
  return checked(result);
}

Value Interpreter::call(const QJSValue& function, const Arguments& arguments) {
  const Faces::Visit visit(faces_);
  return faces_.fromScript(call(invoke_, {function, faces_.toScript(arguments)}, timeLimit));
}

}  // namespace sarvik
