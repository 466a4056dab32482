#pragma once

#include "dashboard/editing/iquillet_model.h"

namespace sarvik {

// Stands unseen on a canvas in place of the component whose menu the editor's menu button asks for.
class ContextMenuProxy : public Component {
  KV_OBJECT(ContextMenuProxy)
  KV_MEMBER(WeakRef<IQuilletModel>, model, setModel)
  KV_MEMBER(WeakRef<Component>, layout, setLayout)  // the canvas
};

}  // namespace sarvik
