#pragma once

#include "core/clock.h"
#include "core/observable_list.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

bool isAcknowledged(const Value& alarm);

// One alarm in a line: a dot that is red until it is acknowledged, its source and what happened.
class MarqueeItem : public Component {
  KV_OBJECT(MarqueeItem)

 public:
  explicit MarqueeItem(const Value& alarm = {});

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<TextField> text_;
  bool isAcknowledged_;
};

// The alarm ticker: a row of alarms that runs from right to left, over and over. It holds still under the
// pointer, and costs nothing while it is not seen.
class AlarmMarque : public Canvas {
  KV_OBJECT(AlarmMarque)

 public:
  AlarmMarque();

  ObservableList* dataProvider() const { return dataProvider_; }
  void setDataProvider(ObservableList* alarms);
  HBox* list() const { return list_; }
  bool playing() const { return playing_; }
  void start();
  void stop();
  void pause();
  void resume();

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  QRectF scrollableArea() const override { return {}; }

 private:
  void alarmsChanged();
  void run();  // on from where the row stands
  void halt();

  Ref<ObservableList> dataProvider_;
  Ref<HBox> list_ = make<HBox>();
  bool playing_ = true;
  bool isPaused_ = false;
  bool itemsAreStale_ = false;
  bool beginsAnew_ = false;
};

}  // namespace sarvik
