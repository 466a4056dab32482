#pragma once

#include "core/object.h"

namespace sarvik {

// One reference of an object, as tools list and edit it. Once the item knows its object and the names of the
// members that hold the reference, what is written here goes there.
class RelativizableDataItem : public Object {
  KV_OBJECT(RelativizableDataItem)

  KV_MEMBER(Ref<Object>, instance, setInstance)
  KV_MEMBER(Name, hostField, setHostField)
  KV_MEMBER(Name, navOrdField, setNavOrdField)
  KV_MEMBER(Name, dataField, setDataField)
  KV_MEMBER(Name, urlField, setUrlField)       // holds an address made of host and node ord
  KV_MEMBER(bool, fullUrl, setFullUrl, false)  // an address without host is written in full all the same

 public:
  const QString& host() const { return host_; }
  void setHost(const QString& host);
  const QString& navOrd() const { return navOrd_; }
  void setNavOrd(const QString& ord);
  const QString& dataOrd() const { return dataOrd_; }
  void setDataOrd(const QString& ord);
  void updateUrl();

 private:
  void writeBack(Name field, const QString& text);

  QString host_;
  QString navOrd_;
  QString dataOrd_;
};

}  // namespace sarvik
