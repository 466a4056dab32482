#pragma once

#include "core/list.h"

namespace sarvik {

class IRepeaterChildRenderer;

// Holds the markup of an item renderer and the renderers made from it.
class IRendererContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IRendererContainer() = default;

  // None: the default renderer of a series, no renderers in a container. A changed markup remakes them.
  virtual Value kvItemRenderer() const = 0;
  virtual void setKvItemRenderer(const Value& markup) = 0;
  virtual Ref<Object> getInitialItemRenderer() = 0;  // what a user begins a renderer of his own with
  virtual Ref<List> childRenderers() const = 0;      // none in containers: theirs are children
  // Gives a renderer the container's dynamic properties and the fields of one row.
  virtual void updateProperties(IRepeaterChildRenderer& renderer, int row = 0) = 0;
};

}  // namespace sarvik
