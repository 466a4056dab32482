#pragma once

#include "core/observable_list.h"
#include "core/record.h"
#include "toolkit/component.h"

namespace sarvik {

// The editor's node of one component; the nodes form a tree like that of the components. A node keeps its
// component alive, so a component refers to its node weakly.
class IQuilletModel : public Object {
  KV_OBJECT(IQuilletModel)
  KV_MEMBER(WeakRef<IQuilletModel>, parent, setParent)  // changes no list
  KV_MEMBER(bool, highlight, setHighlight, false)
  KV_MEMBER(bool, highlightWithEffect, setHighlightWithEffect, false)  // a fading glow instead of a frame
  KV_MEMBER(QString, highlightedLabelText, setHighlightedLabelText)
  KV_MEMBER(bool, proposedContainer, setProposedContainer, false)  // for what is being dragged
  // What changed in the component since its row of the outline was drawn.
  KV_MEMBER(bool, dirtyKvVisible, setDirtyKvVisible, false)
  KV_MEMBER(bool, dirtyGroupLocked, setDirtyGroupLocked, false)
  KV_MEMBER(bool, dirtyCommonLocked, setDirtyCommonLocked, false)
  KV_MEMBER(bool, dirtySarvikBehaviors, setDirtySarvikBehaviors, false)
  KV_MEMBER(bool, dirtySarvikBindings, setDirtySarvikBindings, false)
  KV_MEMBER(bool, oldVisible, setOldVisible, false)

 public:
  static inline const Name QUILLET_CHILDREN_PROPERTY = "children";
  // Sent by a component whose view in the editor must be drawn again.
  static inline const Name UPDATE_QUILLET_VIEW_EVENT = "updateQuilletModel";

  // The component as "uicomponent", and the editor's flags by name.
  const Ref<Record>& modelProperties() const { return modelProperties_; }
  Component* uicomponent() const;
  void setUicomponent(Component* component);

  const Ref<ObservableList>& children() const { return children_; }
  std::vector<Ref<IQuilletModel>> childModels() const;
  // A child stays where it is.
  void addChildModel(IQuilletModel* child) { addChildModelAt(child, children_->length()); }
  void addChildModelAt(IQuilletModel* child, int index);
  void removeChildModel(IQuilletModel* child);

  // The geometry of the component, 0 without one. Writing keeps its constraints and its transform proxy in
  // step.
  enum class Measure : uint8_t {
    X,
    Y,
    Z,
    Width,
    Height,
    Rotation,
    RotationX,
    RotationY,
    RotationZ,
    ScaleX,
    ScaleY
  };
  virtual double measure(Measure which) const = 0;
  virtual void setMeasure(Measure which, double value) = 0;
  double x() const { return measure(Measure::X); }
  void setX(double x) { setMeasure(Measure::X, x); }
  double y() const { return measure(Measure::Y); }
  void setY(double y) { setMeasure(Measure::Y, y); }
  double width() const { return measure(Measure::Width); }
  void setWidth(double width) { setMeasure(Measure::Width, width); }
  double height() const { return measure(Measure::Height); }
  void setHeight(double height) { setMeasure(Measure::Height, height); }

  // While it is on, the node stands where it was put last, wherever others move the component.
  virtual bool dragMode() const = 0;
  virtual void setDragMode(bool dragged) = 0;

 protected:
  static Name nameOf(Measure which);

 private:
  Ref<Record> modelProperties_ = make<Record>();
  Ref<ObservableList> children_ = make<ObservableList>();
};

}  // namespace sarvik
