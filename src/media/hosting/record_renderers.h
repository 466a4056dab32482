#pragma once

#include "canvas/repeaters/item_renderer_class_factory.h"
#include "media/hosting/kv_media_app_property.h"
#include "runtime/timing/orvalt_thread.h"

namespace sarvik {

// The item renderers that a record makes for its widget. The widget shows them itself, and is told through
// its callbacks what to add and to remove.
class RecordRenderers : public Object {
 public:
  struct Refresh {
    Ref<Function> add;     // (name, renderer, row)
    Ref<Function> remove;  // (name, renderer)
    Ref<Function> data;    // (name, renderer, row)
    bool showLoading = false;
  };

  explicit RecordRenderers(KvMediaAppProperty& record) : record_(&record) {}
  ~RecordRenderers() override;

  const Value& markup() const { return markup_; }
  void setMarkup(const Value& markup);  // forgets the renderers
  const std::vector<Value>& tracked() const { return tracked_; }

  Ref<Object> createItemRenderer();  // none when the markup builds nothing
  Ref<Object> getRendererForData(const Value& row);
  void releaseItemRenderer(const Value& renderer);  // it is no longer tracked, and stays where it is
  // One renderer a row. Missing ones are made in slices, over several frames.
  void refreshItemRenderers(const Refresh& request);
  void clear();

  static void giveRow(const Value& renderer, const Value& row);

 private:
  void takeOverValue();
  void discard(const Value& renderer);
  Value fillOne(const std::vector<Value>& rows);
  void finish(const std::vector<Value>& rows);
  void tell(Ref<Function> callback, Arguments arguments) const;
  void showLoading();

  WeakRef<KvMediaAppProperty> record_;
  Value markup_ = nullptr;
  Ref<SarvikItemRendererClassFactory> factory_;
  std::vector<Value> tracked_;
  Refresh request_;  // the latest
  Ref<OrvaltThread> fill_ = make<OrvaltThread>();
  PendingCall hiding_;
};

}  // namespace sarvik
