#pragma once

#include "toolkit/charts/axes/axis.h"

// What the axes of dashboards add to those of the toolkit.
namespace sarvik {

class IKvAxis {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKvAxis() = default;

  virtual const QString& axisID() const = 0;  // under which the binder uses it again
  virtual void setAxisID(const QString& id) = 0;
  // Its renderer; the chart for the categories of one in space; the series for the radius of bubbles.
  virtual Object* parent() const = 0;
  virtual void setParent(Object* holder) = 0;
  virtual bool isReplacable() const = 0;  // by one of another `axisType`
};

// A holder gives up one axis for another; either may be none.
void passAxis(Object& holder, Axis* old, Axis* axis);
// "linear", "logarithmic", "category" or "datetime"; its own type and other texts change nothing.
void changeAxisType(Axis& axis, const QString& type);
QString axisTypeOf(const Axis& axis);
bool isInCartesianChart(const IKvAxis& axis);
bool showsTableData(const Axis& axis);  // a series that its renderer's chart draws against it does

template <class Base>
class WithAxisID : public Base, public IKvAxis {
 public:
  const QString& axisID() const override { return axisID_; }
  void setAxisID(const QString& id) override { this->assign(axisID_, id, "axisID"_n); }
  Object* parent() const override { return parent_; }
  void setParent(Object* holder) override { parent_ = holder; }
  QString axisType() const { return axisTypeOf(*this); }
  void setAxisType(const QString& type) { changeAxisType(*this, type); }

  template <class Builder>
  static void registerAxis(Builder& builder) {
    builder.template implements<IKvAxis>()
        .property("axisID", &WithAxisID::axisID, &WithAxisID::setAxisID)
        .property("parent", &WithAxisID::parent, &WithAxisID::setParent)
        .transient()
        .property("axisType", &WithAxisID::axisType, &WithAxisID::setAxisType)
        .transient()
        .property("isReplacable", &IKvAxis::isReplacable);
  }

 private:
  QString axisID_;
  WeakRef<Object> parent_;
};

// "showAll" has the renderer show every label; any other mode lets it drop some, and "minMax" has only the
// first and the last.
template <class Base>
class WithLabelsMode : public WithAxisID<Base> {
 public:
  const QString& labelsMode() const { return labelsMode_; }
  void setLabelsMode(const QString& mode) {
    this->assign(labelsMode_, mode, "labelsMode"_n);
    tellHolder();
    this->invalidateLabels();
  }
  void setParent(Object* holder) override {
    WithAxisID<Base>::setParent(holder);
    tellHolder();
  }
  AxisLabelSet getLabels(double length) override { return reduced(Base::getLabels(length)); }
  AxisLabelSet getLabelEstimate() override { return reduced(Base::getLabelEstimate()); }

  template <class Builder>
  static void registerAxis(Builder& builder) {
    WithAxisID<Base>::registerAxis(builder);
    builder.property("labelsMode", &WithLabelsMode::labelsMode, &WithLabelsMode::setLabelsMode);
  }

 private:
  void tellHolder() {
    if (auto* holder = dynamic_cast<IStyleClient*>(this->parent()))
      holder->setStyle("canDropLabels"_n, labelsMode_ != u"showAll");
  }
  AxisLabelSet reduced(AxisLabelSet set) const {
    if (labelsMode_ == u"minMax" && set.labels.size() > 2)
      set.labels.erase(set.labels.begin() + 1, set.labels.end() - 1);
    return set;
  }

  QString labelsMode_ = QStringLiteral("showAll");
};

}  // namespace sarvik
