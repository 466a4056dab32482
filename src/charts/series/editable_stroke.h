#pragma once

#include "kvml/kvml_runtime_manager.h"
#include "toolkit/component.h"

namespace sarvik {

// A series' own stroke behind one of its styles; changing the stroke redraws the series.
class EditableStroke : public Object {
 public:
  EditableStroke(Component& series, Name style) : series_(&series), style_(style) {}

  bool isHeld() const { return stroke_; }
  IStroke* stroke();  // at first a copy of the style's, which may be that of a shared sheet; or none
  void setStroke(IStroke* stroke);

 private:
  void answer(KvEvent& request) { request.setResult(series_.get()); }
  void show();

  WeakRef<Component> series_;
  Name style_;
  Ref<IStroke> stroke_;
};

}  // namespace sarvik
