#pragma once

#include "live/values/display_named.h"
#include "live/values/parented_collection.h"

namespace sarvik {

class SarvikValue;

// Values that belong together: a chart series of categories, the needles of a gauge.
class SarvikValueCollection : public DisplayNamed<SarvikParentedCollection> {
  KV_OBJECT(SarvikValueCollection)
  KV_MEMBER(QString, groupId, setGroupId, "")
  KV_MEMBER(QString, groupName, setGroupName, "")
  KV_MEMBER(QString, groupTooltip, setGroupTooltip, "")
  KV_MEMBER(bool, ignoreUpdateDisplayName, setIgnoreUpdateDisplayName, false)

 public:
  using DisplayNamed::DisplayNamed;

  const QString& name() const { return name_; }
  void setName(const QString& name);
  const QString& formattedName() const { return formattedName_; }
  void setFormattedName(const QString& name);
  QString formattedFullName() const { return name_ + u'-' + formattedName_; }
  double s() const { return s_; }  // another number whenever a value that was added changes

  void addItemAt(const Value& item, int index) override;
  Value setItemAt(const Value& item, int index) override;
  Value removeItemAt(int index) override;
  void removeAll() override;

 protected:
  QString plainName() const override { return name_; }

 private:
  void nameChanged();
  void follow(const Value& item);
  void unfollow(const Value& item);
  void memberChanged();

  QString name_;
  QString formattedName_;
  double s_ = 0;
};

// Switches the polling of a value, or of all values of a collection.
void enableDisableDataProvider(Object* provider, bool enabled);

}  // namespace sarvik
