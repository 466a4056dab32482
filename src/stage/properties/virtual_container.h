#pragma once

#include "behaviours/filters/kv_color_matrix_filter.h"
#include "canvas/machinery/property_machinery.h"

namespace sarvik {

// Holds the properties and settings of a whole document, so that they are found like those of any container.
// It is never on the display, and tells nobody of a change.
class VirtualSarvikContainer : public Object, public PropertyMachinery {
  KV_OBJECT(VirtualSarvikContainer)

  KV_MEMBER(QString, label, setLabel, "Dashboard Properties")
  KV_MEMBER(QString, svnRevision, setSvnRevision)  // of the build that saved the document
  KV_MEMBER(bool, allowContextMenuInViewer, setAllowContextMenuInViewer)
  KV_MEMBER(Ref<KvColorMatrixFilter>, scrollColorFilter, setScrollColorFilter)
  KV_MEMBER(bool, scrollbarsCustomized, setScrollbarsCustomized)
  KV_MEMBER(WeakRef<Object>, owner, setOwner)  // the stage

 public:
  VirtualSarvikContainer();

  Ref<ObservableList> dashboardProperties() const;  // facts about the device
  void setDashboardProperties(const Ref<ObservableList>& properties) {
    keep(dashboardProperties_, properties);
  }
  Ref<ObservableList> systemProperties() const { return systemProperties_; }  // about user, host and file
  void setSystemProperties(const Ref<ObservableList>& properties) { keep(systemProperties_, properties); }
  void setSarvikDataBindings(const Ref<ObservableList>& maps) override;  // none is an empty list here

  bool clearAll() override;

  void addEventListener(Name, const Listener&, bool = false, int = 0) override {}
  bool dispatchEvent(Event&) override { return false; }

 private:
  Object& host() const override { return const_cast<VirtualSarvikContainer&>(*this); }
  void keep(Ref<SarvikParentedCollection>& member, ObservableList* list);

  Ref<SarvikParentedCollection> dashboardProperties_;
  Ref<SarvikParentedCollection> systemProperties_;
};

}  // namespace sarvik
