#pragma once

#include <QRectF>
#include <QTransform>
#include <cmath>
#include <optional>
#include <vector>

#include "core/event.h"
#include "toolkit/painting/drawing.h"

class QPainter;

namespace sarvik {

class Component;
class Filter;
class Stage;
struct ColorTransform;

// Something on the screen: a place, a drawing and a pointer's target. `Shape`, `Bitmap` and `TextField` are
// nodes as they are: cheap, without styles and passes of their own.
//
// Coordinates are pixels with y down, in the parent's space; angles are degrees, clockwise about the top-left
// corner.
class Node : public Object {
  KV_OBJECT(Node)

 public:
  Node();
  ~Node() override;

  // --- place in the tree ---
  const QString& name() const { return name_; }  // set before adding: parents look children up by it
  virtual void setName(const QString& name);
  Component* parent() const { return parent_; }
  // Who declared or adopted it; for objects in no parent the way up goes here.
  Object* owner() const { return owner_; }
  virtual void setOwner(Object* owner) { owner_ = owner; }
  Stage* stage() const { return stage_; }      // none while off the display
  bool contains(const Node* other) const;      // true for itself
  bool isChrome() const { return isChrome_; }  // its parent's decoration, not content
  int depth() const { return depth_; }         // on the stage, whose own is 0

  // Children in painting order, decoration included; none for plain nodes.
  struct Children {
    std::vector<Ref<Node>> behind;   // decoration under the content
    std::vector<Ref<Node>> content;  // laid out, scrolled, written to documents
    std::vector<Ref<Node>> above;    // decoration over the content
  };
  const Children& children() const;

  // --- geometry ---
  virtual double x() const { return x_; }
  virtual void setX(double x);
  virtual double y() const { return y_; }
  virtual void setY(double y);
  virtual double width() const { return width_; }
  virtual void setWidth(double width);
  virtual double height() const { return height_; }
  virtual void setHeight(double height);
  double scaleX() const { return scaleX_; }
  virtual void setScaleX(double scale);
  double scaleY() const { return scaleY_; }
  virtual void setScaleY(double scale);
  double rotation() const { return rotation_; }  // reads back within -180 to 180
  virtual void setRotation(double degrees);
  QSizeF ownSize() const;            // unscaled
  const QTransform& matrix() const;  // from own to the parent's coordinates
  // A placement in space in place of x, y, scale and rotation; the identity takes it off.
  void setProjection(const QTransform& projection);

  QPointF localToGlobal(QPointF point) const { return toStage().map(point); }
  QPointF globalToLocal(QPointF point) const;
  QTransform toStage() const;
  virtual QTransform childrenToOwn() const { return {}; }  // what scrolling moves the content by
  virtual std::optional<QRectF> childrenClip() const {
    return {};
  }                                        // what the content is cut to, own coordinates
  virtual QRectF drawnBounds() const;      // own drawing with strokes, own coordinates
  QRectF bounds(const Node* space) const;  // drawn, with children, unclipped
  // From bottom to top, also those deaf to the pointer.
  std::vector<Node*> objectsUnder(QPointF stagePoint) const;

  // --- look ---
  double alpha() const { return alpha_; }
  virtual void setAlpha(double alpha);
  virtual bool visible() const { return visible_; }
  virtual void setVisible(bool visible);
  virtual void showSilently(bool visible);  // without events and effects
  Drawing& drawing();                       // beneath its children; retained until cleared
  bool hasDrawing() const { return drawing_ != nullptr; }
  // What it shows besides its drawing, and over it, in own coordinates and within drawnBounds(). May change
  // pen, brush and font; whoever changes more puts it back.
  virtual void paint(QPainter&) const {}

  // Rarer parts of a look; see compositing.h.
  const QString& blendMode() const;
  virtual void setBlendMode(const QString& mode);
  const std::vector<Ref<Filter>>& filters() const;
  void setFilters(std::vector<Ref<Filter>> filters);  // as a whole: a changed filter is set again
  Ref<List> filterList() const;
  void setFilterList(const Ref<List>& filters);
  Node* mask() const;
  // Shows this only where the mask, wherever it stands, would be seen: a component by its alpha, a plain node
  // by its shape. The mask itself is not painted. One partner each; ancestors and descendants are refused.
  void setMask(Node* mask);
  bool cacheAsBitmap() const;  // painted once, then shown as a picture until something in it changes
  void setCacheAsBitmap(bool cached);
  const ColorTransform* colorTransform() const;
  void setColorTransform(const ColorTransform& transform);

  // Repaint: the own drawing has changed, or everything from here down has moved or changed its look.
  void damage();
  void damageTree();

  // --- pointer ---
  KV_MEMBER(bool, mouseEnabled, setMouseEnabled, true)
  KV_MEMBER(bool, doubleClickEnabled, setDoubleClickEnabled, false)
  KV_MEMBER(bool, useHandCursor, setUseHandCursor, false)
  KV_MEMBER(bool, tabEnabled, setTabEnabled, false)

 public:
  virtual bool mouseChildren() const { return mouseChildren_; }
  virtual void setMouseChildren(bool enabled) { assign(mouseChildren_, enabled, "mouseChildren"_n); }
  double mouseX() const;  // the pointer in own coordinates, at any time
  double mouseY() const;
  // What is drawn catches the pointer, also with alpha 0; an area without drawing lets it pass.
  virtual bool containsPoint(QPointF local) const;

  void addEventListener(Name type, const Listener& listener, bool capture = false, int priority = 0) override;
  QString describe() const override;

 protected:
  Object* eventParent() const override;
  void changeGeometry(double& member, double value, Name property);
  virtual const Children* childLists() const { return nullptr; }

 private:
  friend class Component;
  friend class Painting;
  friend class TreePainter;
  friend class Stage;
  struct Look;  // filters, mask, blend mode, colour transform, projection

  Look& look();
  void enterStage(Stage* stage);
  void leaveStage();
  void damageParents();
  void endMasking();

  // What painting looks at stands together.
  enum Damage : uint8_t { Own = 1, Tree = 2, Below = 4 };
  mutable uint8_t damage_ = 0;
  bool visible_ = true;
  bool isChrome_ = false;
  bool mouseChildren_ = true;
  mutable bool matrixIsCurrent_ = true;
  int16_t depth_ = 0;
  double alpha_ = 1;
  // In pixels of the screen, as they were when last painted; kept by Painting.
  mutable QRect treeArea_;  // what it reaches with everything below, inside all clips
  mutable QRect ownArea_;   // what the own drawing reaches
  std::unique_ptr<Look> look_;
  std::unique_ptr<Drawing> drawing_;
  mutable QTransform matrix_;

  Component* parent_ = nullptr;
  Stage* stage_ = nullptr;
  double x_ = 0, y_ = 0, width_ = 0, height_ = 0;
  double scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
  QString name_;
  WeakRef<Object> owner_;
};

// A node that only draws. Its size is that of the drawing, outline included; setting it scales.
class Shape : public Node {
  KV_OBJECT(Shape)

 public:
  double width() const override { return drawnBounds().width() * std::abs(scaleX()); }
  void setWidth(double width) override;
  double height() const override { return drawnBounds().height() * std::abs(scaleY()); }
  void setHeight(double height) override;
};

}  // namespace sarvik
