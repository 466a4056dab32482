#pragma once

#include "core/clock.h"
#include "core/observable_list.h"
#include "live/contracts/imap_value.h"
#include "live/contracts/ipollable.h"
#include "live/definitions/data_definition.h"
#include "live/values/display_named.h"
#include "live/values/sparse_texts.h"

namespace sarvik {

// The live value of one point. While it is enabled and somebody holds it, it asks the connector of its point
// on every tick, and sends "valueChanged" when status, value or formatted value are others than before.
//
// A value that was never polled, or whose definition was updated, is loading: "firstPollStarted" and
// "firstPollEnded" come in pairs around that.
//
// Its status is "stale" after two polls in a row without a usable answer, after one before any answer, and
// after half a minute of silence. It keeps its last reading then, until the next good answer.
class SarvikValue : public DisplayNamed<IMapValue>, public ISarvikPollable {
  KV_OBJECT(SarvikValue)

  LIVE_TEXT(queryId, setQueryId)  // of the query that manages the value and must approve it
  // The owner. A value whose owner has none itself was taken out of its document, and stops.
  KV_MEMBER(WeakRef<Object>, parent, setParent)
  LIVE_TEXT(errorMessage, setErrorMessage)
  KV_MEMBER(Ref<ObservableList>, expressions, setExpressions)  // of SarvikExpression
  LIVE_TEXT(internalID, setInternalID)                         // tells several values of one node apart
  LIVE_TEXT(secondDisplayName, setSecondDisplayName)
  LIVE_TEXT(explicitName, setExplicitName)  // in place of the node's name
  LIVE_TEXT(defaultAssignedDataTip, setDefaultAssignedDataTip)
  KV_MEMBER(bool, liveValue, setLiveValue, false)  // a reply has come
  KV_MEMBER(bool, extendedDisplayNameFlag, setExtendedDisplayNameFlag, false)
  KV_MEMBER(bool, restoredDataTip, setRestoredDataTip, false)
  KV_MEMBER(bool, useSecondAxisDataProvider, setUseSecondAxisDataProvider, false)
  KV_MEMBER(bool, autoupdate, setAutoupdate, false)  // a new range or rollup reloads

 public:
  const Ref<SarvikDataDefinition>& dataDefinition() const { return dataDefinition_; }
  virtual void setDataDefinition(const Ref<SarvikDataDefinition>& definition);
  void definitionUpdated();  // called by the definition whose parent this is
  bool enabled() const override { return enabled_; }
  void setEnabled(bool enabled) override;
  bool approved() const { return approved_; }
  virtual void setApproved(bool approved) { approved_ = approved; }

  // --- the latest reply ---
  const QString& status() const { return status_; }
  void setStatus(const QString& status);
  // Whether the status mentions "alarm", "down", ...
  bool hasStatus(const char* word) const { return status().contains(QLatin1String(word)); }
  bool isUnanswered() const { return hasMissedPoll_ && !liveValue(); }  // asked in vain, and never answered
  const Value& rawValue() const { return rawValue_; }
  void setRawValue(const Value& value);
  QString value() const override;         // in the point's own terms
  virtual QString formatedValue() const;  // as the server wrote it, else as the definition does
  void setFormatedValue(const QString& text);
  // It still holds the 0 that it began with or the reading of another point, or its point has none.
  bool awaitsReading() const;
  virtual bool fTableData() const { return false; }  // it comes out of a table, and never polls

  // --- what is asked for ---
  const QString& dateRange() const { return texts_.find("dateRange"_n, everything()); }
  void setDateRange(const QString& range);
  QString rollup() const;  // the definition's preferred one when empty
  bool hasOwnRollup() const { return !rollup_.isEmpty(); }
  void setRollup(const QString& rollup);

  // --- names of the point ---
  QString name() const;
  virtual QString nodeName() const;
  virtual QString absoluteNodeOrd() const;
  void setNodeOrd(const QString& ord);
  QString tags() const;
  void setTags(const QString& tags);
  virtual QString path() const;
  virtual QString formatedName() const;
  QString formatedBaseName() const;
  QString formatedFullName() const;
  QString displayFullName() const override;
  QString categoryID() const;  // the key in charts
  virtual QString getFormatedUnit() const;
  QString formatValue(const Value& value) const;
  bool extendedDisplayName() const { return extendedDisplayNameFlag(); }
  void setExtendedDisplayName(bool extended);  // node, name, value and share, a line each
  QString assignedDataTip() const;
  void setAssignedDataTip(const QString& text) { texts_.set("assignedDataTip"_n, text); }
  bool isRelative() const;
  virtual bool isBoundToData() const { return !absoluteNodeOrd().isEmpty(); }

  // --- actions of the point ---
  Ref<ObservableList> actions() const;
  QString actionsString() const;
  void invoke(const QString& actionName, const Value& argument = {});

  // --- polling ---
  void poll() override;
  void checkSilence() override;
  bool pollInProgress() const override { return pollInProgress_; }
  bool firstPoll() const { return firstPoll_; }
  bool firstPollInProgress() const { return firstPollIndicated_; }
  Date lastPollTime() const { return lastPollTime_; }  // when the latest request left
  // The answer to a poll; queries that fill values themselves call it too.
  virtual void pollValueReturn(const Value& value, const QString& status = "ok",
                               const QString& errorMessage = {});
  void dispatchDataUpdate();    // something changed outside of a reply
  virtual void reloadSeries();  // soon; several calls are one
  void setForceReloadSeries(const Value&) { reloadSeries(); }

  // Follows one point without a document. An empty node ord is taken from the data ord.
  void subscribeToData(const QString& host, const QString& ord, const QString& data,
                       std::function<void(SarvikValue&)> onUpdate = {});

  // A plain live value of the same point, whatever this one is.
  Ref<IMapValue> clone(Object* parent = nullptr) const override;

 protected:
  QString plainName() const override { return nodeName(); }
  void storeDefinition(const Ref<SarvikDataDefinition>& definition);  // without asking the server about it
  virtual void reload();
  void beginFirstPoll();
  void endFirstPoll();
  void expectFirstPoll() { firstPoll_ = true; }
  static constexpr double soon = 100;  // milliseconds
  bool putOffFirstPoll();              // true the first time: the poll comes a little later
  void noteMissedPoll(bool wasEverAnswered);
  void noteAnsweredPoll() { hasMissedPoll_ = false; }
  void setLastPollTime(Date time) { lastPollTime_ = time; }
  // Tells points apart; 0 without one.
  uint32_t pointKey() const { return dataDefinition_ ? dataDefinition_->pointKey() : 0; }

 private:
  static const QString& everything();  // the usual range
  bool isDetached() const;
  void ask();
  bool holdsOtherPoint() const { return readPoint_ && readPoint_ != pointKey(); }
  void takeAnswer(uint32_t point, const QString& value, const QString& status, const QString& error);
  void pollFailed(const QString& errorMessage);

  bool enabled_ = true;
  bool approved_ = false;
  bool synchronous_ = false;
  bool pollInProgress_ = false;
  bool wasPolled_ = false;
  bool firstPoll_ = true;
  bool firstPollIndicated_ = false;
  bool reloadPending_ = false;
  bool hasMissedPoll_ = false;  // the latest one
  uint32_t requests_ = 0;
  uint32_t answeredRequest_ = 0;  // the latest that was; an answer to an earlier one is history
  uint32_t readPoint_ = 0;        // the key of the point whose reading this is
  Ref<SarvikDataDefinition> dataDefinition_;
  Word status_{QStringLiteral("ok")};
  Value rawValue_ = 0.0;
  QString formatedValue_;
  Word rollup_{QStringLiteral("")};
  SparseTexts texts_;
  Date lastPollTime_{std::numeric_limits<double>::quiet_NaN()};
  double requestedAt_ = 0;
  double waitingSince_ = 0;  // the first request of those that are under way
};

}  // namespace sarvik
