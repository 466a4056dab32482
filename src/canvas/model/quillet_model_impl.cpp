/*
 * Reads and writes the position, size, scale and rotation of a component for the editor. A change
 * runs from setMeasure() through write(), which first adapts the layout constraints, then sets the
 * transform proxy where there is one, and last the component; after that the change is announced.
 * Without a parent the constraints cannot be worked out, so they wait for the component to reach
 * the stage. During a drag, x and y are answered from the last written values.
 */
#include "canvas/model/quillet_model_impl.h"

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/transform/transform_proxy.h"

namespace sarvik {

KV_REGISTER(QuilletModelImpl, IQuilletModel, "com.tolvane.doreriziz.editor.model");

namespace {

using Measure = IQuilletModel::Measure;

TransformProxy* proxyOf(Component& component) {
  const auto* container = dynamic_cast<ISarvikContainer*>(&component);
  return container ? container->transformProxy() : nullptr;
}

bool isPlaceOrSize(Measure which) {
  return which == Measure::X || which == Measure::Y || which == Measure::Width || which == Measure::Height;
}

bool hasConstraint(const Component& component, Name style) {
  // NaN stands for a style that is not set, so a constraint of 0 still counts as one.
  return !std::isnan(component.number(style, unset));
}

bool hasConstraints(const Component& component) {
  const Name styles[] = {"left"_n, "top"_n, "right"_n, "bottom"_n, "horizontalCenter"_n, "verticalCenter"_n};
  return std::ranges::any_of(styles, [&](Name style) { return hasConstraint(component, style); });
}

}  // namespace

double QuilletModelImpl::measure(Measure which) const {
  if (dragMode_ && which == Measure::X) return lastWritten_.x();
  if (dragMode_ && which == Measure::Y) return lastWritten_.y();
  Component* component = uicomponent();
  if (!component) return 0;
  // The proxy knows the flat rotation as RotationZ. Without a proxy the component answers, which
  // in turn has RotationZ under the name of Rotation.
  if (which == Measure::Rotation || which == Measure::ScaleX || which == Measure::ScaleY)
    if (const TransformProxy* proxy = proxyOf(*component))
      return proxy->get(nameOf(which == Measure::Rotation ? Measure::RotationZ : which)).toNumber();
  const double value =
      component->get(nameOf(which == Measure::RotationZ ? Measure::Rotation : which)).toNumber();
  return std::isnan(value) ? 0 : value;
}

void QuilletModelImpl::setMeasure(Measure which, double value) {
  const double old = measure(which);
  // The reference keeps the component alive through the write and whatever that sets off.
  const Ref<Component> component = uicomponent();
  if (old == value || !component) return;
  write(*component, which, value);
  announce(nameOf(which), old, value);
}

void QuilletModelImpl::write(Component& component, Measure which, double value) {
  if (isPlaceOrSize(which))
    updateConstraints(which, value);
  else if (TransformProxy* proxy = which == Measure::Z ? nullptr : proxyOf(component))
    proxy->set(nameOf(which == Measure::Rotation ? Measure::RotationZ : which), value);
  component.set(nameOf(which == Measure::RotationZ ? Measure::Rotation : which), value);
  if (which == Measure::X) lastWritten_.setX(value);
  if (which == Measure::Y) lastWritten_.setY(value);
}

void QuilletModelImpl::setDragMode(bool dragged) {
  // Goes on only when a drag ends; starting one, or setting the same mode again, does no more than
  // store the flag.
  if (std::exchange(dragMode_, dragged) == dragged || dragged) return;
  // With the drag mode off, measure() answers from the component again. Writing the last place
  // once more brings back a component that was moved elsewhere meanwhile; NaN coordinates are
  // skipped.
  const QPointF place = lastWritten_;
  if (!std::isnan(place.x())) setX(place.x());
  if (!std::isnan(place.y())) setY(place.y());
}

void QuilletModelImpl::updateConstraints(Measure which, double value) {
  Component* component = uicomponent();
  if (!component || !hasConstraints(*component)) return;
  if (!component->parent()) {
    // One value is kept for each measure, so a later write replaces an earlier one that still
    // waits.
    pendingConstraints_[which] = value;
    component->addEventListener("addedToStage"_n, {this, &QuilletModelImpl::handleComponentAddedToStage});
    return;
  }
  if (!isPlaceOrSize(which))
    throw Error(
        QStringLiteral("Illegal value 'parameter' at 'updateConstraint(parameter:String, newValue:Number)'"));

  const bool across = which == Measure::X || which == Measure::Width;
  const QSizeF area = component->parent()->ownSize();
  const double room = across ? area.width() : area.height();
  double start = across ? component->x() : component->y();
  // Start and length are the component's present ones, of which the measure being written is then
  // replaced by its new value.
  double length = across ? component->width() : component->height();
  (which == Measure::X || which == Measure::Y ? start : length) = value;
  auto follow = [component](Name style, double distance) {
    // Only constraints that are set already are moved; none is added to a component that did
    // without it.
    if (hasConstraint(*component, style)) component->setStyle(style, distance);
  };
  // In a parent 400 wide, moving a component of width 100 to x 80 gives left 80, right 400 - 80 -
  // 100 = 220 and horizontalCenter 80 + 50 - 200 = -70.
  follow(across ? "left"_n : "top"_n, start);
  follow(across ? "right"_n : "bottom"_n, room - start - length);
  follow(across ? "horizontalCenter"_n : "verticalCenter"_n, std::floor(start + length / 2 - room / 2));
}

void QuilletModelImpl::handleComponentAddedToStage() {
  Component* component = uicomponent();
  if (!component || !component->parent()) return;
  component->removeEventListener("addedToStage"_n, {this, &QuilletModelImpl::handleComponentAddedToStage});
  // The waiting values are taken out before they are applied, since updateConstraints() may itself
  // add to pendingConstraints_.
  for (const auto& [which, value] : std::exchange(pendingConstraints_, {})) updateConstraints(which, value);
}

}  // namespace sarvik
