#pragma once

#include "dashboard/contracts/icontainer.h"

namespace sarvik {

// The wrapper of one placed widget.
class ISarvikComponentContainer : public virtual ISarvikContainer {
 public:
  static const ClassInfo& staticClass();

  // The values, series, collections and queries that the widget shows; none without any.
  virtual Ref<ObservableList> sarvikDataProviders() const = 0;
  virtual void addSarvikValueBinding(const Ref<Object>& value) = 0;  // shows one more, through the binder
  // Shows the same data in another widget, in a wrapper of its own.
  virtual void replaceChart(const QString& widgetClass, bool removeOld = true,
                            const QString& labelSuffix = {}) = 0;

  enum class Indicator : uint8_t { Loading, Polling };
  virtual void showLoadingIndicator(Indicator = Indicator::Loading) {}
  virtual void hideLoadingIndicator() {}  // both kinds
};

}  // namespace sarvik
