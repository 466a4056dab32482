/*
 * Keeps one error hook for the whole program and sends each reported message to it, or to the Qt
 * warning log while none is set.
 */
#include "core/error.h"

#include <QDebug>

#include "core/object.h"

namespace sarvik {

namespace {
// Built on first use, so globals of other files can set or call the hook during startup.
ErrorHook& currentHook() {
  static ErrorHook hook;
  return hook;
}
}  // namespace

ErrorHook setErrorHook(ErrorHook hook) {
  return std::exchange(currentHook(), std::move(hook));
}

void reportError(const Object* source, const QString& text) {
  const QString message = source ? source->describe() + QStringLiteral(": ") + text : text;
  if (currentHook())
    currentHook()(message);
  else
    qWarning().noquote() << message;
}

}  // namespace sarvik
