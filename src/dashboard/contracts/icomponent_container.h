#pragma once

#include "dashboard/contracts/icontainer.h"
#include "toolkit/container.h"

namespace sarvik {

// The wrapper of one placed widget.
class ISarvikComponentContainer : public virtual ISarvikContainer {
 public:
  static const ClassInfo& staticClass();

  // The values, series, collections and queries that the widget shows; none without any.
  virtual Ref<ObservableList> sarvikDataProviders() const = 0;
  virtual bool addSarvikValueBinding(const Ref<Object>& value) = 0;  // one more, unless the binder refuses it
  // Shows the same data in another widget, in a wrapper of its own; none when there is no place for one.
  virtual Ref<Container> replaceChart(const QString& widgetClass, bool removeOld = true,
                                      const QString& labelSuffix = {}) = 0;

  enum class Indicator : uint8_t { Loading, Polling };
  virtual void showLoadingIndicator(Indicator = Indicator::Loading) {}
  virtual void hideLoadingIndicator() {}  // both kinds
};

}  // namespace sarvik
