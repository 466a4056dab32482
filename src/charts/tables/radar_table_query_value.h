#pragma once

#include "sheets/values/table_query_value.h"

namespace sarvik {

// A corner of a radar's line: its node is the column of the values, and its name that of its row.
class RadarTableQueryValue : public TableQueryValue {
  KV_OBJECT(RadarTableQueryValue)

  KV_MEMBER(bool, justAdded, setJustAdded)
  KV_MEMBER(bool, isNullValue, setIsNullValue)
  KV_MEMBER(QString, seriesName, setSeriesName)

 public:
  QString formatedName() const override { return formatedName_; }
  void setFormatedName(const QString& name) { assign(formatedName_, name, "formatedName"_n); }
  QString nodeName() const override { return nodeName_; }
  void setNodeName(const QString& name) { assign(nodeName_, name, "nodeName"_n); }
  QString displayName() const override { return givenDisplayName(); }  // tokens stay
  bool isBoundToData() const override { return !isNullValue_; }

 private:
  QString formatedName_;
  QString nodeName_;
};

}  // namespace sarvik
