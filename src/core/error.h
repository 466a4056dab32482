#pragma once

#include <QString>
#include <exception>
#include <functional>

namespace sarvik {

class Object;

// The one type of the system's own errors. Callers may test the number; 0 says that nobody does.
class Error : public std::exception {
 public:
  explicit Error(const QString& text, int number = 0) : text_(text), utf8_(text.toUtf8()), number_(number) {}

  const QString& text() const { return text_; }
  int number() const { return number_; }
  const char* what() const noexcept override { return utf8_.constData(); }

 private:
  QString text_;
  QByteArray utf8_;
  int number_;
};

// Receives what nobody caught: errors of listeners, passes, timers and scripts. The message names the object.
using ErrorHook = std::function<void(const QString& message)>;
ErrorHook setErrorHook(ErrorHook hook);  // returns the one before; without a hook messages go to the log
void reportError(const Object* source, const QString& text);

// Runs `work`, which belongs to `source`; an error is reported and ends only this piece of work.
template <class Work>
bool guard(const Object* source, Work&& work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    reportError(source, QString::fromUtf8(error.what()));
  } catch (...) {
    reportError(source, QStringLiteral("unknown error"));
  }
  return false;
}

}  // namespace sarvik
