/*
 * Turns the recorded rotation, flip, scale or raw matrix into a projection of the target, and the
 * colour settings into one filter. Setters only record and schedule; updata3D() later picks
 * update3DRotation() or update3DRaw(), and both end in project(). The placement in force is held
 * in matrix_, center_, offset_ and last_, which have to agree with each other. Moves and resizes
 * made by others come in through the target's events and are worked into the same state.
 */
#include "dashboard/transform/transform_proxy.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "dashboard/contracts/icontainer.h"
#include "toolkit/geometry.h"
#include "toolkit/space/pose.h"

namespace sarvik {

KV_REGISTER(TransformProxy, EventDispatcher, "com.tolvane.doreriziz.editor.view")
    .element("uiHelpers", "TransformManager")
    .element("view", "TransformProxy")
    .property("target", &TransformProxy::target, &TransformProxy::setTarget)
    .transient()
    .property("parent", &TransformProxy::target)
    .silent()
    .property("rotationX", &TransformProxy::rotationX, &TransformProxy::setRotationX)
    .property("rotationY", &TransformProxy::rotationY, &TransformProxy::setRotationY)
    .property("rotationZ", &TransformProxy::rotationZ, &TransformProxy::setRotationZ)
    .property("scaleX", &TransformProxy::scaleX, &TransformProxy::setScaleX)
    .property("scaleY", &TransformProxy::scaleY, &TransformProxy::setScaleY)
    .property("scaleZ", &TransformProxy::scaleZ, &TransformProxy::setScaleZ)
    .property("flipH", &TransformProxy::flipH, &TransformProxy::setFlipH)
    .property("flipV", &TransformProxy::flipV, &TransformProxy::setFlipV)
    .property("raw3D", &TransformProxy::raw3D, &TransformProxy::setRaw3D)
    .property("centerPoint", &TransformProxy::centerPoint, &TransformProxy::setCenterPoint)
    .silent()
    .property("last3Dx", &TransformProxy::last3Dx, &TransformProxy::setLast3Dx)
    .property("last3Dy", &TransformProxy::last3Dy, &TransformProxy::setLast3Dy)
    .property("topLeft", &TransformProxy::topLeft)
    .silent()
    .property("tint", &TransformProxy::tint, &TransformProxy::setTint)
    .property("hue", &TransformProxy::hue, &TransformProxy::setHue)
    .property("contrast", &TransformProxy::contrast, &TransformProxy::setContrast)
    .property("brightness", &TransformProxy::brightness, &TransformProxy::setBrightness)
    .property("saturation", &TransformProxy::saturation, &TransformProxy::setSaturation)
    .property("colorMatrixFilter", &TransformProxy::colorMatrixFilter, &TransformProxy::setColorMatrixFilter)
    .silent()
    .transient()
    .method("reset3D", &TransformProxy::reset3D)
    .method("updata3D", &TransformProxy::updata3D)
    .event("rotate3D")
    .event("raw3DChanged");

void TransformProxy::setTarget(Component* target) {
  if (target == target_.get()) return;
  const Ref<Component> old = target_.get();
  // Read before leaveTarget(), which clears both signs of a placement. The new target then gets
  // the same settings applied.
  const bool wasPlaced = matrix_ || placeIsPending_;
  if (old) leaveTarget();
  target_ = target;
  if (target) {
    target->addEventListener("move"_n, {this, &TransformProxy::onTargetMove});
    target->addEventListener("resize"_n, {this, &TransformProxy::onTargetResize});
    if (wasPlaced) updata3DLater();
    if (filter_) setColorMatrixLater();
    // By now target_ is set, so the setters reached from here apply the values instead of holding
    // them back again. Moving the map out first means they are applied once, not again to the next
    // target.
    if (const auto delayed = std::move(delayed_))
      for (const auto& [property, value] : *delayed) set(property, value);
  }
  announce("target"_n, old, target);
}

// Nobody would keep its placement in step with its moves any more.
void TransformProxy::leaveTarget() {
  target_->removeEventListener("move"_n, {this, &TransformProxy::onTargetMove});
  target_->removeEventListener("resize"_n, {this, &TransformProxy::onTargetResize});
  target_->removeEventListener("creationComplete"_n, {this, &TransformProxy::updata3D});
  placeIsPending_ = false;
  // flatten() works on target_, so this has to happen while the old target is still in place.
  if (matrix_) flatten();
}

// --- place ---

QString TransformProxy::centerPoint() const {
  return center_ ? numberToText(center_->x()) + u',' + numberToText(center_->y()) : QString();
}

void TransformProxy::setCenterPoint(const QString& text) {
  const QStringList parts = text.split(u',');
  center_.reset();
  // value(1) gives an empty text when there is no comma, where an index would run past the end of
  // the list.
  if (!text.isEmpty()) center_ = QPointF(parseFloat(parts[0]), parseFloat(parts.value(1)));
}

Ref<Object> TransformProxy::topLeft() const {
  if (!target_) return {};
  // With a centre of 100,50 and a target of 40 by 20 this is 80,40: the corner of the target as it
  // would lie unturned, not where the turned corner appears.
  return make<Point>(center_ ? *center_ - QPointF(target_->width(), target_->height()) / 2 : position());
}

void TransformProxy::setLast3Dx(double x) {
  // The flag has the next update3DRotation() shift a placed target so that its corner lands here.
  // On a first placement the flag is dropped, and last_ serves storedCenter() instead.
  assign(last_.rx(), x, "last3Dx"_n, [this] { lastPositionIsPending_ = true; });
}

void TransformProxy::setLast3Dy(double y) {
  assign(last_.ry(), y, "last3Dy"_n, [this] { lastPositionIsPending_ = true; });
}

void TransformProxy::updateRaw3DfromPoints(QPointF topLeft, QPointF topRight, QPointF bottomLeft,
                                           QPointF bottomRight, QSizeF size) {
  auto values = make<List>();
  const Matrix matrix = Matrix::ofCorners(topLeft, topRight, bottomLeft, bottomRight, size);
  for (double value : matrix.values()) values->add(value);
  setRaw3D(values);
}

// The centre depends on the target's size, which one without a size of its own has only after its first
// layout.
void TransformProxy::updata3DLater() {
  // However many setters run before the delayed call, only the first one queues it. The flag also
  // tells updata3D() that there is work.
  if (std::exchange(placeIsPending_, true)) return;
  callLater(this, [this] {
    if (!target_) return;
    // The sum is NaN as soon as one of the two explicit sizes is missing, so a single test covers
    // both.
    if (target_->initialized() || !std::isnan(target_->explicitWidth() + target_->explicitHeight()))
      return updata3D();
    target_->addEventListener("creationComplete"_n, {this, &TransformProxy::updata3D});
  });
}

void TransformProxy::updata3D() {
  // The flag is cleared as it is tested. A direct call therefore applies the waiting change at
  // once, and the queued call that follows finds nothing to do. Without a target the flag is left
  // alone.
  if (!target_ || !std::exchange(placeIsPending_, false)) return;
  if (place_.raw3D)
    update3DRaw();
  else
    update3DRotation();
}

// A target may be shrunk to nothing, but no matrix that holds a 0 can place it.
static double scaleToPlaceBy(double scale) {
  return scale == 0 ? 1e-6 : scale;
}

// Brings the target's middle to the origin, turns and scales it there, then carries it to center_,
// so both must be set before. A flip is a half turn on top of the rotation: rotationY 30 with
// flipH turns by 210 degrees.
Matrix TransformProxy::rotationMatrix() const {
  return Matrix()
      .translate(-offset_.x(), -offset_.y(), 0)
      .rotate(place_.rotationX + (place_.flipV ? 180 : 0), Matrix::Axis::X)
      .rotate(place_.rotationY + (place_.flipH ? 180 : 0), Matrix::Axis::Y)
      .rotate(place_.rotationZ, Matrix::Axis::Z)
      .scale(scaleToPlaceBy(place_.scaleX), scaleToPlaceBy(place_.scaleY), scaleToPlaceBy(place_.scaleZ))
      .translate(center_->x(), center_->y(), 0);
}

std::optional<Matrix> TransformProxy::rawMatrix() const {
  return Matrix::of(place_.raw3D);
}

// A target that follows its parent's size may have been larger or smaller when its document was stored. How
// large, the way from its middle to its corner tells.
QPointF TransformProxy::storedCenter() const {
  // Undoing the turn on the way from corner to centre gives half the size at the time of storing.
  // Unturned, with centre x 100 and corner x 60, that half is 40; if the target is now 120 wide,
  // its half is 60 and the centre moves by 20 to 120, which leaves the corner at 60. A direction
  // without a percent size gets no shift.
  const Matrix::Values turned = rotationMatrix().values();
  const QTransform flat(turned[0], turned[1], turned[4], turned[5], 0, 0);
  // Seen edge-on, the target is flat in the plane and its former size cannot be worked out, so the
  // stored centre is taken as it is.
  if (!flat.isInvertible()) return *center_;
  const QPointF halfThen = flat.inverted().map(*center_ - last_);
  const auto shift = [](double percent, double now, double then) {
    return !std::isnan(percent) && then > 0 && std::isfinite(then) ? now - then : 0;
  };
  return *center_ + QPointF(shift(target_->percentWidth(), offset_.x(), halfThen.x()),
                            shift(target_->percentHeight(), offset_.y(), halfThen.y()));
}

void TransformProxy::update3DRotation() {
  const QPointF half = QPointF(target_->width(), target_->height()) / 2;
  // offset_ must hold the new half size before storedCenter() and rotationMatrix() run, since both
  // read it.
  const QPointF halfBefore = std::exchange(offset_, half);
  // A placed target that grows from 100 to 140 in width has its centre moved by 20, so its
  // unturned corner stays put. A first placement starts from the stored centre, or from where the
  // target lies now.
  if (center_ && matrix_) {
    *center_ += half - halfBefore;
  } else {
    center_ = center_ ? storedCenter() : position() + half;
    lastPositionIsPending_ = false;
  }
  Matrix matrix = rotationMatrix();
  if (!matrix.isUsable()) return;
  // The exchange stands first in the condition, so the request is used up even if the way is not
  // finite.
  if (const QPointF way = last_ - matrix.origin();
      std::exchange(lastPositionIsPending_, false) && std::isfinite(way.x() + way.y())) {
    *center_ += way;
    matrix.translate(way.x(), way.y(), 0);
  }
  project(matrix);
  dispatch("rotate3D"_n);
  for (Name event : {"updateQuilletModel"_n, "xChanged"_n, "yChanged"_n}) target_->dispatch(event);
}

void TransformProxy::update3DRaw() {
  const std::optional<Matrix> matrix = rawMatrix();
  if (!matrix || !matrix->isUsable()) return;
  // A raw matrix has no middle of its own to turn about, so its origin serves as the centre and
  // the offset is zero. flatten() then leaves the target at that corner.
  center_ = matrix->origin();
  offset_ = {};
  project(*matrix);
  dispatch("rotate3D"_n);
  target_->dispatch("updateQuilletModel"_n);
}

// In space, x and y of the target say where its top-left corner has gone; documents store them so.
void TransformProxy::project(const Matrix& matrix) {
  // Leaving here, before matrix_ and last_ change, keeps the former projection in force.
  if (!matrix.projection(*center_)) return;
  matrix_ = std::make_unique<Matrix>(matrix);
  last_ = matrix.origin();
  showPlacement();
  // The watches are set up once and last until flatten() clears them, however often the target is
  // projected in between.
  if (scales_.empty())
    for (const char* scale : {"scaleX", "scaleY"})
      scales_.push_back(watch(target_, scale, [this](const Value&) { showPlacement(); }));
  // matrix_ is already the new one, so a move event from this call finds the target at its origin
  // and onTargetMove() returns at once.
  target_->move(last_.x(), last_.y());
  if (Component* parent = target_->parent()) parent->invalidateDisplay();
}

void TransformProxy::showPlacement() {
  // In a Qt product the left transform acts first: the target's own scale, then the projection.
  if (const auto projection = center_ ? matrix_->projection(*center_) : std::nullopt)
    target_->setProjection(QTransform::fromScale(target_->scaleX(), target_->scaleY()) * *projection);
}

void TransformProxy::onTargetMove() {
  if (!center_ || !matrix_ || position() == matrix_->origin()) return;
  const QPointF way = position() - matrix_->origin();
  const Matrix moved = Matrix(*matrix_).translate(way.x(), way.y(), 0);
  // Items 12 and 13 are the x and y shift of the matrix. They are changed in place, not through
  // setRaw3D(), so no further update is scheduled: a move from 10,10 to 15,10 adds 5 to item 12.
  if (rawMatrix()) {
    std::vector<Value>& values = place_.raw3D->items();
    values[12] = values[12].toNumber() + way.x();
    values[13] = values[13].toNumber() + way.y();
    center_ = position();
  } else {
    *center_ += way;
  }
  project(moved);
}

// It goes on turning about its own middle, where it is also found after saving.
void TransformProxy::onTargetResize() {
  if (matrix_ && !place_.raw3D) updata3DLater();
}

void TransformProxy::flatten() {
  // Cleared before the move below, so that onTargetMove() does not take it for a move of a placed
  // target and project again.
  matrix_.reset();
  scales_.clear();
  target_->setProjection({});
  // The target goes back to its unturned place: centre 100,50 less offset 20,10 gives 80,40.
  if (center_) target_->move(center_->x() - offset_.x(), center_->y() - offset_.y());
}

void TransformProxy::reset3D() {
  if (!target_ || !matrix_ || !center_) return;
  place_ = {};
  placeIsPending_ = false;
  Pose::clear(*target_);
  flatten();
  // Only now, as flatten() needs the centre to find the plain position.
  center_.reset();
  dispatch("rotate3D"_n);
  target_->dispatch("xChanged"_n);
  target_->dispatch("yChanged"_n);
  dispatch("raw3DChanged"_n);
  target_->dispatch("updateQuilletModel"_n);
}

// --- colours ---

void TransformProxy::setColorMatrixLater() {
  // The settings are read when the delayed call runs, so several changes before it end up in one
  // filter.
  if (std::exchange(colorsArePending_, true)) return;
  callLater(this, [this] {
    colorsArePending_ = false;
    setColorMatrixFilter(make<ColorMatrixFilter>(ColorMatrix()
                                                     .tint(tint_)
                                                     .hue(hue_)
                                                     .contrast(contrast_)
                                                     .brightness(brightness_)
                                                     .saturation(saturation_)));
  });
}

void TransformProxy::setColorMatrixFilter(const Ref<ColorMatrixFilter>& filter) {
  // Stored before the container is told, so that it finds the new filter when it asks for it.
  filter_ = filter;
  if (auto* container = dynamic_cast<ISarvikContainer*>(target_.get())) container->updateFilters();
}

}  // namespace sarvik
