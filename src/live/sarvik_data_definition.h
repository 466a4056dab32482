#pragma once

#include "core/observable_list.h"
#include "core/xml.h"

namespace sarvik {

class SarvikRuntimeContext;

// One point of a server: where it lives, what it is called, and how its values are shown. This class shows
// them as they come; its subclasses know numbers, enumerations and booleans.
//
// A dashboard may store ords relative to the node that it is opened on, and no host. They are made whole when
// they are assigned, by the context of the dashboard that holds the definition; requests use the absolute
// ones.
//
// Sends "instancePropertiesSet" whenever something was assigned and a server can be asked, "hostChanged",
// "navOrdChanged", and "dataDefinitionUpdated" after each update.
class SarvikDataDefinition : public Object {
  KV_OBJECT(SarvikDataDefinition)

  KV_MEMBER(QString, baseName, setBaseName)  // the name up to its first "/"
  KV_MEMBER(QString, dataType, setDataType, "string")
  KV_MEMBER(QString, icon, setIcon)
  KV_MEMBER(QString, description, setDescription)
  KV_MEMBER(QString, unit, setUnit)  // "$" is money
  KV_MEMBER(QString, unitDescription, setUnitDescription)
  KV_MEMBER(QString, fixedPrecision, setFixedPrecision)
  KV_MEMBER(QString, min, setMin)
  KV_MEMBER(QString, max, setMax)
  KV_MEMBER(QString, preferredAggregation, setPreferredAggregation)
  KV_MEMBER(QString, preferredRollup, setPreferredRollup)
  KV_MEMBER(QString, preferredInterval, setPreferredInterval)
  KV_MEMBER(uint32_t, preferredColor, setPreferredColor, 0)
  KV_MEMBER(bool, trended, setTrended, false)  // keeps a history
  KV_MEMBER(QString, trueText, setTrueText)
  KV_MEMBER(QString, falseText, setFalseText)
  KV_MEMBER(bool, hasChildren, setHasChildren, false)
  KV_MEMBER(bool, isMetadata, setIsMetadata, false)  // sorts before the others
  KV_MEMBER(Ref<ObservableList>, columnsOfQuery, setColumnsOfQuery)
  KV_MEMBER(bool, fFirstSarvikValue, setFFirstSarvikValue, false)
  KV_MEMBER(QString, hisProxy, setHisProxy)      // a history query that stands in for the data ord
  KV_MEMBER(bool, noUpdate, setNoUpdate, false)  // what describes the point is current
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  SarvikDataDefinition();
  ~SarvikDataDefinition() override;

  // Takes what a server's definition element says.
  virtual void read(const Xml& element);

  const QString& name() const { return name_; }
  void setName(const QString& name);
  const QString& tags() const { return tags_; }
  void setTags(const QString& tags);
  const QString& precision() const;  // the assigned one, else the fixed one
  void setPrecision(const QString& precision);
  const Ref<ObservableList>& actions() const;  // never none
  void setActions(const Ref<ObservableList>& actions);

  // As stored; the absolute ones are what servers are asked with.
  const QString& host() const { return host_; }
  void setHost(const QString& host);
  const QString& navOrd() const { return navOrd_; }
  void setNavOrd(const QString& ord);
  const QString& data() const { return data_; }
  void setData(const QString& ord);
  const QString& actualHost() const { return actualHost_; }
  const QString& absoluteNavOrd() const { return absoluteNavOrd_; }
  const QString& absoluteDataOrd() const { return absoluteDataOrd_; }
  bool instancePropertiesSet() const;  // host and both ords are known

  // Asks the server to describe the point, unless that is current.
  void updateDataDefinition();
  bool updateInProgress() const { return updateInProgress_; }
  bool updateOnLoad() const { return updateOnLoad_; }
  // After an update that found a point of another kind: a definition of that kind, once; else this one.
  Ref<SarvikDataDefinition> refreshDataDefintionType();

  Ref<SarvikDataDefinition> clone() const;
  virtual void copyTo(SarvikDataDefinition& target) const;

  // --- values as people read them ---
  virtual Value getValue(const Value& value) const;          // in the point's own terms
  virtual Value getFormatedValue(const Value& value) const;  // with unit
  virtual QString getFormatedName() const { return name_; }
  virtual QString getFormatedBaseName() const { return baseName(); }
  QString getFormatedUnit() const;
  // Brings the samples of a history into the same terms, in place; answers the list to use.
  virtual Ref<ObservableList> postProcessTrendData(const Ref<ObservableList>& samples) const;

  // The context of the dashboard that holds the definition: looked up once, also when there is none.
  SarvikRuntimeContext* ctx() const;
  void resetCtx();

 private:
  QString name_;
  QString tags_;
  QString precision_;
  QString host_;
  QString navOrd_;
  QString data_;
  QString actualHost_;
  QString absoluteNavOrd_;
  QString absoluteDataOrd_;
  bool updateInProgress_ = false;
  bool updateOnLoad_ = false;
  mutable Ref<ObservableList> actions_;
  Ref<SarvikDataDefinition> replacement_;
};

}  // namespace sarvik
