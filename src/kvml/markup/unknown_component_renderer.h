#pragma once

#include "kvml/markup/kvml_component_descriptor.h"
#include "toolkit/container.h"

namespace sarvik {

class Label;
class Xml;

// Stands where a document has an element that no class stands for, and keeps its markup.
class UnknownComponentRenderer : public Container {
  KV_OBJECT(UnknownComponentRenderer)
  KV_MEMBER(QString, markup, setMarkup, "")

 public:
  UnknownComponentRenderer();
  // The descriptor of the placeholder; "unknownMarkup" tells whoever wants to know.
  static Ref<KVMLComponentDescriptor> describe(const Xml& element);

 protected:
  void createChildren() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<Label> label_;
};

}  // namespace sarvik
