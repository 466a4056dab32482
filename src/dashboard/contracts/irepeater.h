#pragma once

#include "core/factory.h"
#include "core/function.h"
#include "dashboard/contracts/irenderer_container.h"
#include "kvml/creation_policy.h"

namespace sarvik {

class Container;
class ISarvikRepeaterQuery;

// Repeats an item renderer over rows, which are its `data`.
class ISarvikRepeater : public virtual IDataRenderer,
                        public virtual IKVMLShouldSerializeChildren,
                        public virtual IRendererContainer {
 public:
  static const ClassInfo& staticClass();

  // The query and its repeater know each other for as long as it is set.
  virtual ISarvikRepeaterQuery* query() const = 0;
  virtual void setQuery(ISarvikRepeaterQuery* query) = 0;
  virtual bool simpleRepeater() const = 0;  // a set number of renderers, without data
  // Kept for a hosted widget, which answers through it once.
  virtual Ref<Function> feedback() const = 0;
  virtual void setFeedback(const Ref<Function>& feedback) = 0;
  virtual Container* repeaterContainer() = 0;  // where the renderers are
};

}  // namespace sarvik
