#pragma once

#include "core/clock.h"
#include "live/values/value.h"

namespace sarvik {

class SarvikTreeNode;

// Finds one point at every child of a node, for the query that owns it. A parent definition without a unit
// first learns what it lacks from its first child. Only the latest load counts; its answer does so also after
// its time-out.
class DrillDownLoader {
 public:
  enum class State : uint8_t {
    NotInitialized,
    ParentDefinitionLoading,
    ChildNodesLoading,
    DataLoaded,
    LoadingFailed
  };
  enum class Kind : uint8_t { Values, Series };
  static constexpr double PARENT_DATA_DEFINITION_LOADING_TIMEOUT = 100'000;
  static constexpr double CHILD_NODES_LOADING_TIMEOUT = 50'000;

  // `changed` is called after each change of state; the owner then calls commit() soon.
  DrillDownLoader(Object& owner, std::function<void()> changed)
      : owner_(owner), changed_(std::move(changed)) {}
  DrillDownLoader(const DrillDownLoader&) = delete;

  // Starts what the state asks for, and returns whether a load runs. Without `mayBegin`, or without a parent
  // definition, "Not initialized" stays.
  bool commit(bool mayBegin, Kind kind);
  void reset();       // to "Not initialized"; the children stay until others are asked for
  void reloadAnew();  // the same, and the parent forgets its unit
  void cancel();      // to "Not initialized" without children, and nobody is told
  void dropChildren() { children_.clear(); }

  State state() const { return state_; }
  QString stateText() const;
  bool isLoading() const {
    return state_ == State::ParentDefinitionLoading || state_ == State::ChildNodesLoading;
  }
  bool hasEnded() const { return state_ == State::DataLoaded || state_ == State::LoadingFailed; }
  const std::vector<Ref<SarvikValue>>& children() const { return children_; }  // disabled, except at level 0

  // Setting any of these resets, unless the value is of no use.
  const Ref<SarvikDataDefinition>& parent() const { return parent_; }
  void setParent(const Ref<SarvikDataDefinition>& definition);
  int level() const { return level_; }
  void setLevel(int level);
  QString node() const { return parent_ ? parent_->navOrd() : node_; }
  void setNode(const QString& ord);
  const QString& tags() const { return tags_; }
  void setTags(const QString& tags);

  void trace(const QString& step) const;

 private:
  template <class Call>
  auto whileCurrent(Call call);
  void enter(State state);
  void beginLoad(double timeLimit);
  void limitTime(double milliseconds);
  void loadParentDefinition();
  void askForDefinition(const SarvikTreeNode* firstChild);
  void takeDefinition(const Xml* element);
  void loadChildren(Kind kind);
  void takeChildren(const std::vector<Value>& children);

  Object& owner_;
  const std::function<void()> changed_;
  const Listener parentUpdated_{&owner_, [this](Event&) { reset(); }};
  State state_ = State::NotInitialized;
  Ref<SarvikDataDefinition> parent_;
  int level_ = 1;
  QString node_;
  QString tags_;
  std::vector<Ref<SarvikValue>> children_;
  uint32_t load_ = 0;  // the number of the one that counts
  PendingCall timeOut_;
};
KV_ENUM(DrillDownLoader::State, "Not initialized", "Parent Definition Loading", "Child Nodes Loading",
        "Data loaded", "Loading Failed");

}  // namespace sarvik
