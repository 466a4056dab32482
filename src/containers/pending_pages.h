#pragma once

#include "dashboard/relativization/relativization_history.h"
#include "kvml/creation_policy.h"
#include "live/contracts/irelativizable.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

class IKVMLRuntime;

// The pages of a stack whose content is still markup. What is done to the references of the document
// meanwhile is done to each of them when it is built.
class PendingPages : public IKVMLCreationPolicy, public virtual IRelativizable {
 public:
  QString kvCreationPolicy() const override { return policy_; }
  void setKvCreationPolicy(const QString& policy) override { policy_ = policy; }
  Pending& childDescriptorsMap() override { return pending_; }
  bool checkDefferedContentExists() const { return pending_.size() > 0; }
  void createAllChildren() override;
  // Creates the pages below a container in whose markup something is still to be replaced. Written as they
  // are described, they would bring back what was there before.
  static void createOutdatedPages(Container& top);

  SarvikRuntimeContext* ctx() override { return nullptr; }
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  explicit PendingPages(ViewStack& stack) : stack_(stack) {}

  // Returns whether content was made. Without a runtime the page stays pending, and so does one that fails.
  bool buildSelectedPage();

 private:
  bool build(Component& page, IKVMLRuntime& runtime);
  void introduce(Container& page);

  ViewStack& stack_;
  Pending pending_;
  RelativizationHistory history_;
  QString policy_ = QStringLiteral("auto");
};

}  // namespace sarvik
