#pragma once

#include "core/observable_list.h"
#include "core/xml.h"
#include "live/contracts/irelativizable.h"
#include "live/ords/resolved_ord.h"
#include "live/ords/runtime_context.h"
#include "live/values/sparse_texts.h"
#include "live/values/word.h"

namespace sarvik {

// One point of a server: where it lives, what it is called, and how its values are shown. This class shows
// them as they come; its subclasses know numbers, enumerations and booleans.
//
// A dashboard may store ords relative to the node that it is opened on, and no host. They are made whole when
// they are assigned, by the context of the dashboard that holds the definition; requests use the absolute
// ones.
//
// Sends "instancePropertiesSet" whenever something was assigned and a server can be asked, "hostChanged",
// "navOrdChanged", and "dataDefinitionUpdated" after each update.
class SarvikDataDefinition : public Object, public IRelativizable {
  KV_OBJECT(SarvikDataDefinition)

  KV_MEMBER(WeakRef<Object>, parent, setParent)
  LIVE_TEXT(baseName, setBaseName)  // the name up to its first "/"
  LIVE_WORD(dataType, setDataType, QStringLiteral("string"))
  LIVE_WORD(icon, setIcon)
  LIVE_TEXT(description, setDescription)
  LIVE_WORD(unit, setUnit)  // "$" is money
  LIVE_WORD(unitDescription, setUnitDescription)
  LIVE_TEXT(fixedPrecision, setFixedPrecision)
  LIVE_TEXT(min, setMin)
  LIVE_TEXT(max, setMax)
  LIVE_TEXT(preferredAggregation, setPreferredAggregation)
  LIVE_WORD(preferredRollup, setPreferredRollup)
  LIVE_WORD(preferredInterval, setPreferredInterval)
  KV_MEMBER(uint32_t, preferredColor, setPreferredColor, 0)
  LIVE_TEXT(trueText, setTrueText)
  LIVE_TEXT(falseText, setFalseText)
  LIVE_TEXT(hisProxy, setHisProxy)             // a history query that stands in for the data ord
  KV_MEMBER(bool, trended, setTrended, false)  // keeps a history
  KV_MEMBER(bool, hasChildren, setHasChildren, false)
  KV_MEMBER(bool, isMetadata, setIsMetadata, false)  // sorts before the others
  KV_MEMBER(bool, fFirstSarvikValue, setFFirstSarvikValue, false)
  KV_MEMBER(Ref<ObservableList>, columnsOfQuery, setColumnsOfQuery)
  KV_MEMBER(bool, noUpdate, setNoUpdate, false)  // what describes the point is current

 public:
  // Takes what a server's definition element says. One that reports an error says nothing.
  void read(const Xml& element);

  const QString& name() const { return name_; }
  void setName(const QString& name);
  const QString& tags() const { return texts_.find("tags"_n); }
  void setTags(const QString& tags);
  const QString& precision() const;  // the assigned one, else the fixed one
  void setPrecision(const QString& precision);
  const Ref<ObservableList>& actions() const;  // of SarvikDataAction; never none
  void setActions(const Ref<ObservableList>& actions);

  // As stored; the absolute ones are what servers are asked with.
  const QString& host() const { return host_; }
  void setHost(const QString& host);
  const QString& navOrd() const { return navOrd_.stored(); }
  void setNavOrd(const QString& ord);
  const QString& data() const { return data_.stored(); }
  void setData(const QString& ord);
  const QString& actualHost() const { return actualHost_; }
  const QString& absoluteNavOrd() const { return navOrd_.absolute(); }
  const QString& absoluteDataOrd() const { return data_.absolute(); }
  bool instancePropertiesSet() const;  // host and both ords are known
  uint32_t pointKey() const;           // tells points apart; never 0

  // Asks the server to describe the point, unless that is current.
  virtual void updateDataDefinition();
  bool updateInProgress() const { return updateInProgress_; }
  bool updateOnLoad() const { return updateOnLoad_; }
  void setUpdateOnLoad(bool) {}  // documents carry it, and it means nothing
  // For connectors whose request failed: the update ends, and is tried again when the point is next polled.
  void updateFailed();
  void retryUpdate();
  // For connectors whose point is of another kind than this: a definition of that kind for the same place.
  void offerReplacement(const Ref<SarvikDataDefinition>& replacement);
  // That definition, once; else this one.
  Ref<SarvikDataDefinition> refreshDataDefintionType();

  Ref<SarvikDataDefinition> clone() const;
  virtual void copyTo(SarvikDataDefinition& target) const;
  bool compare(const SarvikDataDefinition* other) const;  // the same named point of one node

  // --- values as people read them ---
  virtual Value getValue(const Value& value) const;          // in the point's own terms
  virtual Value getFormatedValue(const Value& value) const;  // with unit
  virtual QString getFormatedName() const { return name(); }
  virtual QString getFormatedBaseName() const;
  QString getFormatedUnit() const;
  // Samples of a history, or plain values, in the same terms. Samples are changed in place.
  virtual std::vector<Value> postProcessTrendData(std::vector<Value> samples) const { return samples; }

  // The context is looked up once, also when there is none, and again after resetCtx().
  SarvikRuntimeContext* ctx() override;
  void resetCtx() { lookForContext_ = true; }
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  virtual void readFields(const Xml& element);

 private:
  void readData(const QString& ord);
  void tellWhenComplete();
  void finishUpdate(const Xml* element);
  void copyPlaceTo(SarvikDataDefinition& target) const;
  QString makeAbsolute(const QString& ord);

  bool lookForContext_ = true;
  bool updateInProgress_ = false;
  bool updateFailed_ = false;
  bool updateOnLoad_ = false;
  mutable uint32_t pointKey_ = 0;  // 0 until somebody asks for it
  SparseTexts texts_;
  QString name_;
  Word precision_;
  Word host_;
  Word actualHost_;
  ResolvedOrd navOrd_;
  ResolvedOrd data_;
  mutable Ref<ObservableList> actions_;  // made when somebody asks for it
  Ref<SarvikDataDefinition> replacement_;
  Ref<SarvikRuntimeContext> context_;
};

}  // namespace sarvik
