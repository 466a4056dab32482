/*
 * Draws one figure and keeps its brush texts, paints and pen in step. The text setters store what
 * is written, raise a flag and ask for a commit; commitProperties then decodes the texts into
 * paints, applies the pen to the stroke and attaches the bindings. Paints report their changes
 * back, which marks the matching text as outdated. The figure is made in createChildren, so until
 * then, and for the base itself, mainGeometry_ is null.
 */
#include "px/shapes/px_shape_base.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/numbers.h"
#include "core/stored_unless.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/pelmet_setters.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/iord_value_listener.h"
#include "toolkit/vector/vector_paints.h"

namespace sarvik {

KV_REGISTER(PxFakeParent, Object, "com.tolvane.px.components.utils");

KV_REGISTER(PxShapeBase, Surface, "com.tolvane.px.components.shapes")
    .element("pxShapes", "PxShapeBase")
    .feature(PxElement{"Shape"})
    .implements<IPxComponent>()
    .implements<INeedClear>()
    .property("geom", &PxShapeBase::geom, &PxShapeBase::setGeom)
    .property("fill", &PxShapeBase::fill, &PxShapeBase::setFill)
    .with(storedUnless<PxShapeBase>(&PxShapeBase::fillIsOutdated))
    .everyWrite()
    .property("stroke", &PxShapeBase::stroke, &PxShapeBase::setStroke)
    .with(storedUnless<PxShapeBase>(&PxShapeBase::strokeIsOutdated))
    .everyWrite()
    .property("pen", &PxShapeBase::pen, &PxShapeBase::setPen)
    .property("lineStroke", &PxShapeBase::lineStroke, &PxShapeBase::setLineStroke)
    .property("graphicsFill", &PxShapeBase::graphicsFill, &PxShapeBase::setGraphicsFill)
    .member("ordValueListeners")
    .bindingOnly()
    .method("clearAll", &PxShapeBase::clearAll);

// applyPen and hitTestRect read the pen and the stroke without a null check, so both must exist
// from here on. The fill stays null until a fill or its text is written.
PxShapeBase::PxShapeBase() {
  fakeParent_->setOwner(this);
  setPercentWidth(100);
  setPercentHeight(100);
  setPen(nullptr);
  setLineStroke(make<SolidStroke>(0, 1, 0));
}

// Once, here, for all kinds of shapes.
void PxShapeBase::registerSetters() {
  // An object of a derived class, such as PxRect, leaves here: a plain PxShapeBase has to make the
  // call that registers.
  if (&classInfo() != &staticClass()) return;
  SetterRegistrator(*this)
      .registerSetter<PelmetFillSetter>({"fill"})
      .registerSetter<SimplePropertySetter>({"geom", "name"})
      .registerSetter<BooleanPropertySetter>({"enabled"})
      .registerSetter<PenSetter>({"pen"})
      .registerSetter<PelmetStrokeSetter>({"stroke"});
}

// --- members ---

void PxShapeBase::setGeom(const QString& text) {
  using enum GeometryItem::Kind;
  const auto kind = primitiveKind();
  // For a rectangle, an ellipse or a line "10,20,30,40" turns into "10 20 30 40"; texts of points
  // and paths go through unaltered.
  const bool keepsCommas = kind == Polygon || kind == Polyline || kind == Path;
  assign(geom_, keepsCommas ? text : QString(text).replace(u',', u' '), "geom"_n, [this] {
    if (mainGeometry_) mainGeometry_->setData(geom_);
  });
}

void PxShapeBase::setFill(const QString& text) {
  // Raised even when the text is the same as before, so that writing it again brings back its
  // paint after that was replaced or edited.
  fillChanged_ = true;
  invalidateProperties();
  assign(fill_, text, "fill"_n);
}

void PxShapeBase::setStroke(const QString& text) {
  strokeChanged_ = true;
  invalidateProperties();
  assign(stroke_, text, "stroke"_n);
}

// A picture that cannot be found must not keep the paint from its place.
void PxShapeBase::adopt(Paint* old, Paint& paint) {
  // The old paint may meanwhile belong to another shape. It is released only while it still hangs
  // below this one.
  if (old && old != &paint && old->parent().get() == fakeParent_.get()) old->setParent(nullptr);
  guard(this, [&] { paint.setParent(fakeParent_.get()); });
}

void PxShapeBase::setGraphicsFill(const Ref<IFill>& fill) {
  const Ref<IFill> paint = fill ? fill : Ref<IFill>(make<SolidFill>(0, 0));
  const Listener listener(this, &PxShapeBase::fillEdited);
  // The listener leaves the old paint before it joins the new one: if the same paint is written
  // again, the other order would leave it unheard.
  if (graphicsFill_) graphicsFill_->removeEventListener("propertyChange"_n, listener);
  adopt(graphicsFill_, *paint);
  paint->addEventListener("propertyChange"_n, listener);
  fillIsOutdated_ = true;
  if (mainGeometry_) mainGeometry_->setFill(paint);
  assign(graphicsFill_, paint, "graphicsFill"_n);
}

void PxShapeBase::setLineStroke(const Ref<IStroke>& stroke) {
  const Ref<IStroke> paint = stroke ? stroke : Ref<IStroke>(make<SolidStroke>(0xFFFFFF, 1, 0));
  const Listener listener(this, &PxShapeBase::strokeEdited);
  if (lineStroke_) lineStroke_->removeEventListener("propertyChange"_n, listener);
  adopt(lineStroke_, *paint);
  paint->addEventListener("propertyChange"_n, listener);
  strokeIsOutdated_ = true;
  if (mainGeometry_) mainGeometry_->setStroke(paint);
  penChanged();
  assign(lineStroke_, paint, "lineStroke"_n);
}

void PxShapeBase::setPen(const Ref<PxPen>& given) {
  const Ref<PxPen> pen = given ? given : make<PxPen>();
  const Listener listener(this, &PxShapeBase::penChanged);
  if (pen_) {
    pen_->removeEventListener("valueCommit"_n, listener);
    pen_->setParent(nullptr);
  }
  pen->addEventListener("valueCommit"_n, listener);
  pen->setParent(this);
  penChanged();
  assign(pen_, pen, "pen"_n);
}

// The pen writes the first three, and pictures tell that they load.
static bool isEdit(const PropertyChangeEvent& change) {
  const Name member = change.property();
  return member != "weight"_n && member != "caps"_n && member != "joints"_n && member != "waiting"_n;
}

void PxShapeBase::fillEdited(PropertyChangeEvent& change) {
  fillIsOutdated_ = fillIsOutdated_ || isEdit(change);
}

// Of two shapes that share a stroke only its parent answers its changes, or they would never agree.
void PxShapeBase::strokeEdited(PropertyChangeEvent& change) {
  strokeIsOutdated_ = strokeIsOutdated_ || isEdit(change);
  if (lineStroke_->parent().get() == fakeParent_.get()) penChanged();
}

void PxShapeBase::penChanged() {
  if (!std::exchange(penChanged_, true)) invalidateProperties();
}

void PxShapeBase::listenersChanged() {
  listenersChanged_ = true;
  invalidateProperties();
}

// --- passes ---

void PxShapeBase::createChildren() {
  Surface::createChildren();
  const auto kind = primitiveKind();
  if (!kind) return;
  mainGeometry_ = make<GeometryItem>(*kind);
  // Setters that ran before this point found no geometry and just stored their values, so these
  // are handed over now.
  mainGeometry_->setData(geom_);
  mainGeometry_->setFill(graphicsFill_);
  mainGeometry_->setStroke(lineStroke_);
  mainGroup_ = addGroup();
  mainGroup_->addItem(mainGeometry_);
}

void PxShapeBase::commitProperties() {
  Surface::commitProperties();
  // The stroke comes before the pen: setLineStroke raises penChanged_, so a fresh stroke gets the
  // pen's weight, caps and joints in this same pass.
  if (std::exchange(strokeChanged_, false))
    guard(this, [this] {
      // A text that yields no stroke leaves the current one in place, whereas a missing fill below
      // becomes a transparent one.
      if (const Ref<IStroke> decoded = PelmetStrokeSetter::decodeFromString(stroke_, this))
        setLineStroke(decoded);
      // Must follow setLineStroke, which marks the text as outdated; here the paint does come from
      // the text.
      strokeIsOutdated_ = false;
    });
  if (penChanged_) applyPen();
  if (std::exchange(fillChanged_, false))
    guard(this, [this] {
      setGraphicsFill(PelmetFillSetter::decodeFromString(fill_, this));
      fillIsOutdated_ = false;
    });
  if (std::exchange(listenersChanged_, false)) IOrdValueListener::attach(ordValueListeners_, *this);
}

void PxShapeBase::applyPen() {
  constexpr double hairline = 0.0001;
  const double weight = pen_->weight();
  if (auto* line = dynamic_cast<Stroke*>(lineStroke_.get())) {
    line->setWeight(weight == 0 ? hairline : weight);
    line->setCaps(pen_->caps());
    line->setJoints(pen_->joints());
  }
  // Lowered after the setters above: changes they report come back through strokeEdited to
  // penChanged, which would ask for another pass if the flag were already down.
  penChanged_ = false;
  if (!mainGeometry_) return;
  const auto pattern = [weight](double on) {
    // Dashes and gaps grow with the weight: at weight 3 a dashed line gets "24,6" and a dotted one
    // "6,6".
    return numberToText(on * weight) + u',' + numberToText(2 * weight);
  };
  if (pen_->type() == PxPen::PT_SOLID) mainGeometry_->setDashes({});
  if (pen_->type() == PxPen::PT_DASHED) mainGeometry_->setDashes(pattern(8));
  if (pen_->type() == PxPen::PT_DOTTED) mainGeometry_->setDashes(pattern(2));
}

// --- hit test ---

// What is drawn; in a thin parent, a band wide enough to be hit.
QRectF PxShapeBase::hitTestRect() const {
  const double reach = lineStroke_->weight() > 0 ? lineStroke_->weight() / 2 : 0;
  const QRectF figure = mainGeometry_->bounds().value_or(QRectF());
  QRectF rect = mainGroup_->matrix().mapRect(figure.adjusted(-reach, -reach, reach, reach));
  if (!parent()) return rect;
  // A parent 2 high lacks 4 of the 6: the band starts 2 higher and is 6 high, so a figure from 0
  // to 2 is hit from -2 to 4.
  if (const double lack = MIN_SHAPE_HEIGHT_FOR_SELECTION - parent()->height(); lack >= 0)
    rect = {rect.x(), rect.y() - lack / 2, rect.width(), MIN_SHAPE_HEIGHT_FOR_SELECTION};
  if (const double lack = MIN_SHAPE_WIDTH_FOR_SELECTION - parent()->width(); lack >= 0)
    rect = {rect.x() - lack / 2, rect.y(), MIN_SHAPE_WIDTH_FOR_SELECTION, rect.height()};
  return rect;
}

bool PxShapeBase::geomHitTestPoint(QPointF point, bool inStageCoordinates) const {
  if (!mainGeometry_) return false;
  if (inStageCoordinates) point = globalToLocal(point);
  const QRectF rect = hitTestRect();
  // QRectF::contains takes in its edges. The right and the bottom one are left out here, so that
  // shapes side by side do not both answer on a common edge.
  if (!rect.contains(point) || point.x() == rect.right() || point.y() == rect.bottom()) return false;
  // In such a parent the band alone decides, before the matrix is inverted and the outline asked.
  if (parent() && (parent()->width() == 0 || parent()->height() == 0)) return true;
  return mainGeometry_->isHit(mainGroup_->matrix().inverted().map(point));
}

bool PxShapeBase::clearAll() {
  if (mainGroup_) mainGroup_->erase();
  // The fill may still be null; the cast then gives null as well and it is passed over.
  for (Paint* paint : std::initializer_list<Paint*>{graphicsFill_, lineStroke_})
    if (auto* clearable = dynamic_cast<INeedClear*>(paint)) clearable->clearAll();
  return true;
}

}  // namespace sarvik
