#pragma once

#include "core/watch.h"
#include "core/xml.h"
#include "tables/alarms/alarm_bars.h"
#include "tables/alarms/alarm_grid.h"
#include "tables/alarms/alarm_marque.h"

namespace sarvik {

// The alarms of the current host: searched, acknowledged, or folded into a ticker. It asks when it is made,
// on "Search", when a document changes its filter and after an acknowledgement.
class KvAlarmConsole : public VBox {
  KV_OBJECT(KvAlarmConsole)
  KV_MEMBER(QString, host, setHost)  // the alarm manager's, once it is complete
  KV_MEMBER_THEN(bool, showControlBar, setShowControlBar, showView, true)
  KV_MEMBER_THEN(Ref<ObservableList>, alarmsResult, setAlarmsResult, showAlarms)
  KV_MEMBER(Ref<Xml>, queryFilter, setQueryFilter)  // its children are sent with each query

 public:
  KvAlarmConsole();

  const QString& textSearch() const { return textSearch_; }
  void setTextSearch(const QString& text);
  const QString& alarmClass() const { return alarmClass_; }
  void setAlarmClass(const QString& name);
  QString timestampRange() const { return initialized() ? bars_->range->value() : timestampRange_; }
  void setTimestampRange(const QString& range);
  const QString& ackState() const { return ackState_; }
  void setAckState(const QString& state);

  void queryAlarms();
  void toggleView();
  void showAlarmList() { alarmMarque_->start(); }
  void hideAlarmList() { alarmMarque_->stop(); }
  void presistFilterSettings() {}

  AlarmBars& bars() const { return *bars_; }
  DataGrid* grid() const { return grid_; }
  AlarmMarque* alarmMarque() const { return alarmMarque_; }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  struct WrapperHeight {
    double pixels, percent;
  };

  Component* wrapper();
  void complete();
  void markSearch();
  void searchIfMarked();
  void writeFilter(const QString& name, const QString& text);
  void showAlarms();
  void showClasses();
  void showView();
  void selectAll();
  void acknowledge();
  void wrapperResized();

  Ref<AlarmBars> bars_ = make<AlarmBars>();
  Ref<AlarmGrid> grid_ = make<AlarmGrid>();
  Ref<AlarmMarque> alarmMarque_ = make<AlarmMarque>();
  Subscription classes_;
  QString textSearch_ = "", alarmClass_ = "", timestampRange_ = "", ackState_ = "";
  std::optional<WrapperHeight> fullHeight_;  // while only the ticker shows
  int queries_ = 0;
  bool queryHasFailed_ = false;
  bool searchIsPending_ = false;
  bool wrapperWasResized_ = false;
};

}  // namespace sarvik
