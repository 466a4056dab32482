/*
 * Lists hooks as they are constructed, so that startup code can ask which are still empty.
 */
#include "core/hook.h"

#include <vector>

#include "core/error.h"

namespace sarvik {

namespace {
// Hooks are globals of many files, so the list is built when the first one registers.
std::vector<const HookBase*>& allHooks() {
  static auto& hooks = *new std::vector<const HookBase*>;
  return hooks;
}
}  // namespace

HookBase::HookBase(const char* name) : name_(name) {
  // Nothing removes the entry again, so a hook must last as long as the program.
  allHooks().push_back(this);
}

QStringList HookBase::empty() {
  QStringList names;
  for (const HookBase* hook : allHooks())
    if (!hook->isInstalled()) names.append(QLatin1String(hook->name_));
  return names;
}

void HookBase::failEmpty() const {
  throw Error(QStringLiteral("Nothing is installed for '%1'").arg(QLatin1String(name_)));
}

}  // namespace sarvik
