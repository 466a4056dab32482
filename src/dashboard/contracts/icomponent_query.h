#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

class ISarvikComponentContainer;
class SarvikDataDefinition;

// A query, itself an Object, that feeds the widget of a wrapper. Documents keep its member
// `sarvikComponentContainer`.
class IComponentQuery {
 public:
  virtual ~IComponentQuery() = default;

  virtual void setSarvikComponentContainer(ISarvikComponentContainer* wrapper) = 0;  // none ends its work
  virtual bool keepsContainerAsBinding() const { return false; }  // when it is added by a dialog
  virtual void startIn(Object& /*wrapper*/) {}                    // it was made for a dropped point
};

// A value or a series whose numbers come out of a table.
class IFedByTable {
 public:
  virtual ~IFedByTable() = default;

  virtual Object* tableHolder() const = 0;  // its `value` is the table; none when that is unknown
  virtual QString tableEnumeration() const = 0;
};

// A class feature: such queries stand for the points that are dropped on a widget.
struct QueryForPoints {
  // Of the nodes whose ord begins so. Empty: of all other nodes while the application is in dynamic mode; the
  // definition is then that of the node's parent.
  QString nodeOrdPrefix;
  std::function<Ref<Object>(const Ref<SarvikDataDefinition>& definition, const QString& type)> make;
};

// A table, or a point of a business application, whose user must say which fields the widget shows.
struct BindingRequest {
  QString dataType{};  // "tabledata", "salesforce"
  QString state{};     // "chartBindingState", "gaugeBindingState", "simpleBindingState"
  Ref<Object> wrapper{};
  Ref<Object> target{};      // holds the table
  Ref<Object> descriptor{};  // of that property
  Ref<Object> node{};
  Ref<Object> definition{};  // of the node's point
  QString type{};            // "historic", "realtime", "both"
};

}  // namespace sarvik
