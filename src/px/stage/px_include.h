#pragma once

#include "px/stage/px_stage_container.h"
#include "px/widgets/px_widget.h"

namespace sarvik {

// A graphic inside a graphic, on a stage of its own: its links and relative ords stay in it.
class PxInclude : public PxWidget {
  KV_OBJECT(PxInclude)
  KV_MEMBER_THEN(QString, ord, setOrd, ordChanged)  // "file:^...", or "http://server/ord?..."
  KV_MEMBER(QString, variables, setVariables)       // only kept

 public:
  PxInclude();
  void registerSetters() override;

  PxStageContainer* content() const { return content_; }

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  void ordChanged();

  Ref<PxStageContainer> content_ = make<PxStageContainer>();
  bool ordChanged_ = false;
};

}  // namespace sarvik
