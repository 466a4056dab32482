#pragma once

#include "px/ipx_component.h"
#include "toolkit/component.h"

namespace sarvik {

// A binding that stands among the children of its widget, unseen, and hands it the attribute "ord".
class PxChildBinding : public Component, public IPxComponent {
  KV_OBJECT(PxChildBinding)
  KV_MEMBER_THEN(QString, ord, setOrd, ordChanged)

 public:
  PxChildBinding() { setIncludeInLayout(false); }
  void registerSetters() override;

 protected:
  virtual void handOver(const QString& absoluteOrd) = 0;
  void commitProperties() override;

 private:
  void ordChanged();

  bool ordChanged_ = false;
};

}  // namespace sarvik
