/*
 * Works out for the rules which wrapper and widget surround an edit's target, which number its
 * property name carries and whether that name fits a rule.
 */
#include "inspector/processor/property_rules.h"

#include "core/record.h"
#include "dashboard/contracts/icomponent_container.h"
#include "inspector/processor/property_inspector_adapter.h"

namespace sarvik {

ISarvikComponentContainer* Edit::container() const {
  return PropertyInspectorAdapter::instance().getSarvikComponentContainer(&target);
}

Node* Edit::widget() const {
  const ISarvikComponentContainer* wrapper = container();
  return wrapper ? wrapper->chart() : nullptr;
}

int Edit::slot(int place) const {
  bool isNumber = false;
  // Parts count from 0, so place 2 of "fills_color_3" is 3; "fills_color_" has an empty part there
  // and gives -1.
  const int number = property.text().section(u'_', place, place).toInt(&isNumber);
  return isNumber ? number : -1;
}

bool PropertyMatch::matches(Name property) const {
  return names.empty() ? property.text().startsWith(prefix)
                       : std::ranges::find(names, property) != names.end();
}

PropertyMatch startingWith(const char* prefix) {
  PropertyMatch match;
  match.prefix = QString::fromUtf8(prefix);
  return match;
}

Value fillValue(const Value& fill, const Value& presets) {
  // Undefined presets are stored as null.
  return Record::of({{"value"_n, fill}, {"fills"_n, presets.isNone() ? nullptr : presets}});
}

}  // namespace sarvik
