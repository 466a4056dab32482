#pragma once

#include "core/hook.h"
#include "core/list.h"
#include "core/record.h"

namespace sarvik {

// What a run has besides its context.
struct ScriptOptions {
  const Record* functions = nullptr;          // by the names under which this run may call them
  Object* self = nullptr;                     // `this`; its members are names too. Without it, the context
  Name contextName;                           // under which the script sees the context itself
  std::function<void(const QString&)> print;  // receives each text of printf
  double timeLimit = 3000;                    // milliseconds; then the run ends with an error
  std::function<void(Object& holder, Name member)> wroteObject;  // it has put an object into that member
};

// A text in the language of dashboards, ECMAScript: an expression, statements, or a body with `return`. Equal
// texts are compiled once. A name is looked up in the context, then in `self`, the functions and the globals;
// assigning an unknown one makes a member of the context. Scripts reach registered members only.
class Script {
 public:
  static constexpr int tookTooLong = 1502;  // the number of the Error that ends a run at a limit

  Script() = default;                    // does nothing
  explicit Script(const QString& text);  // an Error tells why and where it can't be read

  // The value that it returns, or that of its last expression. An Error carries the script's own message and
  // the line; what was assigned before stays in the context.
  Value run(Record& context, const ScriptOptions& options = {}) const;
  bool test(Record& context, const ScriptOptions& options = {}) const {
    return run(context, options).toBoolean();
  }

  // Runs once for each object in turn, with it as `this`. A run that fails gives undefined, and so do all
  // that follow one that took too long.
  using Outcome = std::function<void(size_t position, const Value& result)>;
  void runForEach(const List& selves, Record& context, const Outcome& outcome) const;

 private:
  struct Program;
  bool runsInBulk(const Record& context) const;
  size_t runInBulk(const List& selves, Record& context, const Outcome& outcome) const;

  std::shared_ptr<const Program> program_;
};

// What printf makes of a format and its values.
inline Hook<QString(const QString& format, const Arguments& values)> scriptFormat("scriptFormat");

}  // namespace sarvik
