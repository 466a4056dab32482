#pragma once

#include <QHash>
#include <deque>

#include "live/values/value.h"

namespace sarvik {

// The texts from which the tip and the name of a value are made.
struct ValueTemplates {
  explicit ValueTemplates(const SarvikValue& value);
  void giveTipTo(SarvikValue& value) const;
  void giveNameTo(SarvikValue& value) const;

  QString usualTip;
  QString tip;
  QString usualName;
  QString name;
  bool isNameExtended;
};

// Those of values that have left a chart, for the values that take their places. The oldest keys make room.
class TemplateCache {
 public:
  static constexpr size_t capacity = 1000;

  void keep(const QString& key, const SarvikValue& value);
  std::optional<ValueTemplates> find(const QString& key) const;

 private:
  QHash<QString, std::optional<ValueTemplates>> templates_;
  std::deque<QString> keys_;
};

}  // namespace sarvik
