#pragma once

#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/metadata/class_features.h"
#include "px/ipx_component.h"
#include "toolkit/vector/px_pen.h"
#include "toolkit/vector/surface.h"

namespace sarvik {

// The parent of a shape's paints: through its owner they find their document.
class PxFakeParent : public Object {
  KV_OBJECT(PxFakeParent)
  KV_MEMBER(WeakRef<Object>, owner, setOwner)
};

// One figure with a fill, a stroke and a pen. It fills its parent, whose coordinates are those of the figure.
// The base itself has no figure and shows nothing.
class PxShapeBase : public Surface, public IPxComponent, public INeedClear {
  KV_OBJECT(PxShapeBase)
  KV_MEMBER_THEN(Ref<List>, ordValueListeners, setOrdValueListeners, listenersChanged)

 public:
  // In place of a size of 0 when points are stretched, so that they can grow again.
  static constexpr double MIN_WIDTH = 0.01, MIN_HEIGHT = 0.01;
  static constexpr double MIN_SHAPE_WIDTH_FOR_SELECTION = 6, MIN_SHAPE_HEIGHT_FOR_SELECTION = 6;

  static DataBinder binder() { return {.acceptedDataType = DataType::RealTime}; }  // for registrations

  PxShapeBase();
  void registerSetters() override;

  const QString& geom() const { return geom_; }  // see GeometryItem::Kind; fields may be divided by commas
  virtual void setGeom(const QString& text);
  // Brush texts; they become the paints below in the next commit. Once another paint has taken its place, or
  // the paint was changed itself, a text is not saved.
  const QString& fill() const { return fill_; }
  void setFill(const QString& text);
  const QString& stroke() const { return stroke_; }
  void setStroke(const QString& text);

  // Writing none gives a transparent paint, or the default pen. The pen decides on the stroke's weight, caps
  // and joints.
  IFill* graphicsFill() const { return graphicsFill_; }
  void setGraphicsFill(const Ref<IFill>& fill);
  IStroke* lineStroke() const { return lineStroke_; }
  void setLineStroke(const Ref<IStroke>& stroke);
  PxPen* pen() const { return pen_; }
  void setPen(const Ref<PxPen>& pen);

  // Inside the figure or near its outline, whatever its paints are.
  bool geomHitTestPoint(QPointF point, bool inStageCoordinates) const;

  bool clearAll() override;
  bool isClean() const override { return true; }

  bool fillIsOutdated() const { return fillIsOutdated_; }
  bool strokeIsOutdated() const { return strokeIsOutdated_; }

 protected:
  virtual std::optional<GeometryItem::Kind> primitiveKind() const { return {}; }

  void createChildren() override;
  void commitProperties() override;

  GeometryGroup* mainGroup_ = nullptr;  // both none before the first time on the display
  Ref<GeometryItem> mainGeometry_;

 private:
  void adopt(Paint* old, Paint& paint);
  void fillEdited(PropertyChangeEvent& change);
  void strokeEdited(PropertyChangeEvent& change);
  void penChanged();
  void applyPen();
  void listenersChanged();
  QRectF hitTestRect() const;

  QString geom_;
  QString fill_;
  QString stroke_;
  Ref<IFill> graphicsFill_;
  Ref<IStroke> lineStroke_;
  Ref<PxPen> pen_;
  Ref<PxFakeParent> fakeParent_ = make<PxFakeParent>();
  bool fillChanged_ = false;
  bool strokeChanged_ = false;
  bool fillIsOutdated_ = false;
  bool strokeIsOutdated_ = false;
  bool penChanged_ = false;
  bool listenersChanged_ = false;
};

}  // namespace sarvik
