#pragma once

#include <QStringList>
#include <functional>
#include <utility>

namespace sarvik {

// Knows all hooks of the program by name.
class HookBase {
 public:
  HookBase(const HookBase&) = delete;
  static QStringList empty();  // the names of those that nobody has installed

 protected:
  explicit HookBase(const char* name);
  ~HookBase() = default;
  [[noreturn]] void failEmpty() const;

 private:
  virtual bool isInstalled() const = 0;

  const char* name_;
};

// Something that a room needs of a room above it, once for the whole program. The lower room declares it,
//
//   inline Hook<QString(const QString& ord)> resolveAsset("resolveAsset");
//
// and assembleProgram() (viewer/assembly.h) installs it. Calling an empty hook is an error, never a default.
template <class Signature>
class Hook;

template <class Result, class... Parameters>
class Hook<Result(Parameters...)> final : HookBase {
 public:
  using Body = std::function<Result(Parameters...)>;

  explicit Hook(const char* name) : HookBase(name) {}

  // Returns the one before.
  Body install(Body body) { return std::exchange(body_, std::move(body)); }

  Result operator()(Parameters... arguments) const {
    if (!body_) failEmpty();
    return body_(std::forward<Parameters>(arguments)...);
  }

 private:
  bool isInstalled() const override { return bool(body_); }

  Body body_;
};

}  // namespace sarvik
