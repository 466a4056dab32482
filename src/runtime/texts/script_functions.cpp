/*
 * Looks up by name the date and number functions that scripts may import and wraps each as a
 * function value. The wrappers unpack the arguments of the script and leave the work to
 * SarvikTypeUtil.
 */
#include "runtime/texts/script_functions.h"

#include "runtime/objects/call_arguments.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

namespace {

Value string2Date(const Arguments& arguments) {
  // An undefined second argument counts as true, so a script gets null for unreadable text only if
  // it passes something that converts to false.
  const Value nowOnFailure = argumentAt(arguments, 1);
  const Date date = SarvikTypeUtil::string2Date(textArgumentAt(arguments, 0),
                                                nowOnFailure.isUndefined() || nowOnFailure.toBoolean());
  return std::isnan(date.time) ? Value(nullptr) : Value(date);
}

Value formatDateArguments(const Arguments& arguments) {
  return SarvikTypeUtil::formatDate(argumentAt(arguments, 0).date(), textArgumentAt(arguments, 1));
}

Value toNumber(const Arguments& arguments) {
  return SarvikTypeUtil::string2Number_0(textArgumentAt(arguments, 0), argumentAt(arguments, 1).toBoolean());
}

}  // namespace

Ref<Function> scriptFunction(Name name) {
  if (name == "string2Date"_n) return make<Function>(string2Date);
  if (name == "formatDate"_n) return make<Function>(formatDateArguments);
  if (name == "toNumber"_n) return make<Function>(toNumber);
  return nullptr;
}

}  // namespace sarvik
