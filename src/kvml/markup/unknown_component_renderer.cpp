/*
 * Shows a labelled box in place of an element without a class. The static describe builds the
 * descriptor while a document is read, with the markup and the position and size of the element,
 * and announces it by an event. The component made from it later lays out its label in the middle.
 */
#include "kvml/markup/unknown_component_renderer.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "core/xml.h"
#include "kvml/kvml_events.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

KV_REGISTER(UnknownComponentRenderer, Container, "");

static bool isPlace(const QString& attribute) {
  return attribute == u"x" || attribute == u"y" || attribute == u"width" || attribute == u"height";
}

UnknownComponentRenderer::UnknownComponentRenderer() {
  setDefaultStyle("borderStyle"_n, "solid");
  setDefaultStyle("cornerRadius"_n, 8);
}

Ref<KVMLComponentDescriptor> UnknownComponentRenderer::describe(const Xml& element) {
  auto descriptor = make<KVMLComponentDescriptor>(staticClass());
  // Only place attributes with a numeric value become properties; the others survive only where
  // the whole markup is kept.
  for (const Xml::Attribute& attribute : element.attributes())
    if (const double number = textToNumber(attribute.value); isPlace(attribute.name) && !std::isnan(number))
      descriptor->propertyDescriptors[attribute.name] = number;
  const QString markup = element.first() ? element.toMarkup() : element.content();
  descriptor->propertyDescriptors["markup"_n] = markup;
  KvEventDispatcher::instance().dispatchEvent(*make<UnknownMarkupEvent>(element.name(), markup));
  return descriptor;
}

void UnknownComponentRenderer::createChildren() {
  Container::createChildren();
  label_ = addChrome(make<Label>());
  label_->setText(QStringLiteral("Unknown"));
}

void UnknownComponentRenderer::measure() {
  Container::measure();
  // A floor for the size: a measured 30 by 50 becomes 40 by 50.
  setMeasured(std::max(measuredWidth(), 40.0), std::max(measuredHeight(), 20.0), 40, 20);
}

void UnknownComponentRenderer::updateDisplay(QSizeF size) {
  Container::updateDisplay(size);
  // The label never gets wider than the box. In a box 100 wide, a label of 40 is placed at 30.
  label_->setActualSize(std::min(size.width(), label_->preferredWidth()), label_->preferredHeight());
  label_->move((size.width() - label_->width()) / 2, (size.height() - label_->height()) / 2);
}

}  // namespace sarvik
