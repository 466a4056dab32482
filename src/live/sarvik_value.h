#pragma once

#include "core/clock.h"
#include "core/observable_list.h"
#include "live/imap_value.h"
#include "live/isarvik_pollable.h"
#include "live/sarvik_data_definition.h"

namespace sarvik {

// The live value of one point. While it is enabled and somebody holds it, it asks the connector of its point
// on every tick and sends "valueChanged" when status, value or formatted value are others than before.
class SarvikValue : public IMapValue, public ISarvikPollable {
  KV_OBJECT(SarvikValue)

  KV_MEMBER(QString, queryId, setQueryId)  // of the query that manages the value, which then needs approval
  KV_MEMBER(WeakRef<Object>, parent, setParent)
  KV_MEMBER(QString, errorMessage, setErrorMessage)
  KV_MEMBER(bool, liveValue, setLiveValue, false)              // a reply has come
  KV_MEMBER(Ref<ObservableList>, expressions, setExpressions)  // of SarvikExpression
  KV_MEMBER(QString, internalID, setInternalID)                // tells several values of one node apart
  KV_MEMBER(QString, secondDisplayName, setSecondDisplayName)

 public:
  SarvikValue();
  ~SarvikValue() override;

  SarvikDataDefinition* dataDefinition() const { return dataDefinition_; }
  virtual void setDataDefinition(const Ref<SarvikDataDefinition>& definition);
  bool enabled() const override { return enabled_; }
  void setEnabled(bool enabled) override;
  bool approved() const { return approved_; }
  virtual void setApproved(bool approved) { approved_ = approved; }

  // --- the latest reply ---
  const QString& status() const { return status_; }
  void setStatus(const QString& status);
  const Value& rawValue() const { return rawValue_; }
  void setRawValue(const Value& value);
  QString value() const override;  // in the point's own terms
  QString formatedValue() const;   // as the server wrote it, else as the definition does
  void setFormatedValue(const QString& text);
  Date lastPollTime() const { return lastPollTime_; }

  // --- what is asked for ---
  const QString& dateRange() const { return dateRange_; }
  void setDateRange(const QString& range);
  QString rollup() const;  // the definition's preferred one when empty
  void setRollup(const QString& rollup);

  void poll() override;
  bool pollInProgress() const override { return pollInProgress_; }
  // The answer to a poll; queries that fill values themselves call it too.
  virtual void pollValueReturn(const Value& value, const QString& status = "ok",
                               const QString& errorMessage = {});
  void dispatchDataUpdate();  // something changed outside a reply: sends "valueChanged"
  void invoke(const QString& actionName, const Value& argument = {});

  QString displayFullName() const override;
  Ref<IMapValue> clone(Object* parent = nullptr) const override;

 protected:
  void setLastPollTime(Date time) { lastPollTime_ = time; }

 private:
  Ref<SarvikDataDefinition> dataDefinition_;
  QString status_ = "ok";
  Value rawValue_ = 0.0;
  QString formatedValue_;
  QString dateRange_ = "";
  QString rollup_ = "";
  Date lastPollTime_{std::numeric_limits<double>::quiet_NaN()};
  bool enabled_ = false;
  bool approved_ = false;
  bool pollInProgress_ = false;
};

}  // namespace sarvik
