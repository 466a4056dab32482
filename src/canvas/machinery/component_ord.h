#pragma once

#include "core/class_info.h"
#include "dashboard/contracts/irelativizable_container.h"
#include "live/ords/runtime_context.h"
#include "toolkit/container.h"

namespace sarvik {

// The second base of a container that may stand for a component of the server. Giving it another ord turns
// all references inside it that lie under the old one to the new one.
class ComponentOrd : public virtual IRelativizableContainer {
 public:
  QString componentOrd() const override { return ord_; }
  void setComponentOrd(const QString& ord) override;  // ignores all but slot ords
  void clearComponentOrd() override;
  const QString& absoluteComponentOrd() const { return absolute_; }
  // A document says by this where the references inside were made for.
  void setAbsoluteComponentOrd(const QString& ord);

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  void commitComponentOrd();  // a step of the commit pass

 private:
  Container& ordHolder() { return dynamic_cast<Container&>(*this); }
  QString baseOrd();
  void announceOrd(const QString& old);

  QString ord_;
  QString absolute_;
  QString pendingOld_;
  QString pendingNew_;
  WeakRef<SarvikRuntimeContext> context_;
  bool isFirstRetarget_ = true;
  bool isRetargeting_ = false;
};

inline constexpr auto addComponentOrdMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  table.template implements<IRelativizableContainer>().template implements<IRelativizable>();
  table.property("componentOrd", &ComponentOrd::componentOrd, &ComponentOrd::setComponentOrd);
  table
      .property("absoluteComponentOrd", &ComponentOrd::absoluteComponentOrd,
                &ComponentOrd::setAbsoluteComponentOrd)
      .silent();
  table.method("clearComponentOrd", &ComponentOrd::clearComponentOrd);
};

}  // namespace sarvik
