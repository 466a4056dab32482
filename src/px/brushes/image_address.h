#pragma once

#include "live/contracts/irelativizable.h"
#include "live/ords/runtime_context.h"

namespace sarvik {

// Makes the address of an object's picture one of the document's references.
class ImageAddress : public IRelativizable {
 public:
  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  virtual Name addressField() const = 0;    // the member that holds it
  virtual QString ownHostText() const = 0;  // how an item names the document's own host
  // For the address that a member of the owner holds; of an empty one it carries nothing but the owner.
  Ref<RelativizableDataItem> referenceItem(Object& owner, Name field) const;
  Ref<RelativizableDataItem> referenceItem(Object& owner, Name field, const QString& text) const;

 private:
  Object& holder() { return dynamic_cast<Object&>(*this); }
  QString address() { return fromValue<QString>(holder().get(addressField())); }
  void setAddress(const QString& address) { holder().set(addressField(), address); }

  WeakRef<SarvikRuntimeContext> context_;
};

}  // namespace sarvik
