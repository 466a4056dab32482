#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Reads an entry of a menu: a record, or an XML element with the same names as attributes.
class MenuEntry {
 public:
  explicit MenuEntry(Value item) : item_(std::move(item)) {}

  Value field(const QString& name) const;
  bool isSeparator() const { return field(QStringLiteral("type")).toText() == QLatin1String("separator"); }
  bool isCheck() const { return field(QStringLiteral("type")).toText() == QLatin1String("check"); }
  bool isEnabled() const { return !isSeparator() && flag(QStringLiteral("enabled"), true); }
  bool isToggled() const { return flag(QStringLiteral("toggled"), false); }
  void setToggled(bool toggled) const;
  Ref<ObservableList> children() const;

 private:
  bool flag(const QString& name, bool otherwise) const;

  Value item_;
};

}  // namespace sarvik
