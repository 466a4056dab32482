/*
 * Puts a DrillDownLoader into a query by inheritance and exposes its settings and state as
 * properties. A setter hands its value to the loader, which resets itself where needed and calls
 * invalidateProperties(), so that the query's next commit can start the load. The setters for
 * level, node and tags then announce the change.
 */
#pragma once

#include "core/class_info.h"
#include "live/walks/drill_down_loader.h"

namespace sarvik {

// Gives a query a DrillDownLoader and the members that steer it. `Base` has invalidateProperties(); the
// query's commit calls `loader().commit()`, and its registration says `.include(drillDownMembers<Query>)`.
template <class Base>
class WithDrillDown : public Base {
 public:
  const Ref<SarvikDataDefinition>& parentDataDefinition() const { return loader_.parent(); }
  void setParentDataDefinition(const Ref<SarvikDataDefinition>& definition) { loader_.setParent(definition); }

  int drillDownLevel() const { return loader_.level(); }
  void setDrillDownLevel(int level) {
    const int old = drillDownLevel();
    if (level == old) return;
    loader_.setLevel(level);
    // Read back, as the loader turns a level outside 0 to 3 into 1: after 2, a 7 is announced as
    // 1.
    this->announce("drillDownLevel"_n, old, drillDownLevel());
  }

  QString overridenParentNode() const { return loader_.node(); }
  void setOverridenParentNode(const QString& ord) {
    // With a parent definition this is its navOrd, which an empty `ord` leaves as it is, so
    // nothing is announced then.
    const QString old = overridenParentNode();
    loader_.setNode(ord);
    if (!same(old, overridenParentNode()))
      this->announce("overridenParentNode"_n, old, overridenParentNode());
  }

  const QString& overridenParentTags() const { return loader_.tags(); }
  void setOverridenParentTags(const QString& tags) {
    // A copy, since tags() returns a reference to the member that setTags() overwrites.
    const QString old = overridenParentTags();
    loader_.setTags(tags);
    if (!same(old, tags)) this->announce("overridenParentTags"_n, old, tags);
  }

  QString state() const { return loader_.stateText(); }

 protected:
  using Base::Base;
  DrillDownLoader& loader() { return loader_; }
  const DrillDownLoader& loader() const { return loader_; }

 private:
  DrillDownLoader loader_{*this, [this] { this->invalidateProperties(); }};
};

// The two silent members are those whose changes no setter here announces.
template <class Query>
constexpr auto drillDownMembers = [](auto& builder) {
  builder.property("parentDataDefinition", &Query::parentDataDefinition, &Query::setParentDataDefinition)
      .silent()
      .property("drillDownLevel", &Query::drillDownLevel, &Query::setDrillDownLevel)
      .property("overridenParentNode", &Query::overridenParentNode, &Query::setOverridenParentNode)
      .property("overridenParentTags", &Query::overridenParentTags, &Query::setOverridenParentTags)
      .property("state", &Query::state)
      .silent();
};

}  // namespace sarvik
