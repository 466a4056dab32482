/*
 * Turns a GradientInfo into the entries of a gradient and back, and registers both directions as
 * rules for the `GradientInfo` property. A rule picks the describer by the gradient's kind; the
 * describer checks the kind itself, as it can also be called directly, and leaves the work to
 * writeStops() or readStops(). Shape fills get GradientStop entries, other gradients
 * GradientEntry.
 */
#include "inspector/gradients/gradient_describers.h"

#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "toolkit/vector/vector_paints.h"

namespace sarvik {

namespace {

template <class Stop>
void writeStops(GradientBase* gradient, const GradientInfo* info) {
  // Without an info the old stops stay, whereas an info with no stops replaces them with an empty
  // list.
  if (!gradient || !info) return;
  const auto stops = make<List>();
  // The names bind by position in the order color, alpha, ratio, but the constructor of a stop
  // takes the ratio before the alpha. Keep both orders as they are.
  for (const auto& [color, alpha, ratio] : info->stops()) stops->add(make<Stop>(color, ratio, alpha));
  gradient->setEntries(stops);
}

Ref<GradientInfo> readStops(const GradientBase* gradient) {
  const auto info = make<GradientInfo>();
  if (!gradient) return info;
  // Entries of other types are skipped, so the info can have fewer stops than the gradient has
  // entries.
  for (const Value& item : itemsOf(gradient->entries()))
    if (const auto* stop = item.as<GradientEntry>())
      info->addStop({.color = stop->color(), .alpha = stop->alpha(), .ratio = stop->ratio()});
  return info;
}

// False for null too, so callers need no check of their own.
bool isShapeFill(const Object* gradient) {
  return dynamic_cast<const GradientFillBase*>(gradient);
}

const IGradientDescriber& describerOf(const GradientBase& gradient) {
  static const PelmetGradientDescriber ofShapes;
  static const ToolkitGradientDescriber ofToolkit;
  if (isShapeFill(&gradient)) return ofShapes;
  return ofToolkit;
}

const auto gradients = commitRule<GradientBase>(
    CommitStep::Gradient, {"GradientInfo"}, [](GradientBase& gradient, const Edit& edit) {
      describerOf(gradient).setGradientInfo(&gradient, edit.value.as<GradientInfo>());
    });
const auto shownGradients = readRule<GradientBase>(
    ReadStep::Gradient, {"GradientInfo"}, [](const GradientBase& gradient, const Edit&) {
      return Value(describerOf(gradient).getGradientInfo(&gradient));
    });

}  // namespace

void PelmetGradientDescriber::setGradientInfo(Object* gradient, const GradientInfo* info) const {
  writeStops<GradientStop>(dynamic_cast<GradientFillBase*>(gradient), info);
}

Ref<GradientInfo> PelmetGradientDescriber::getGradientInfo(const Object* gradient) const {
  return readStops(dynamic_cast<const GradientFillBase*>(gradient));
}

void ToolkitGradientDescriber::setGradientInfo(Object* gradient, const GradientInfo* info) const {
  // A shape fill is a GradientBase as well, so the cast alone would let it through and give it
  // entries of the wrong type.
  if (!isShapeFill(gradient)) writeStops<GradientEntry>(dynamic_cast<GradientBase*>(gradient), info);
}

Ref<GradientInfo> ToolkitGradientDescriber::getGradientInfo(const Object* gradient) const {
  return readStops(isShapeFill(gradient) ? nullptr : dynamic_cast<const GradientBase*>(gradient));
}

}  // namespace sarvik
