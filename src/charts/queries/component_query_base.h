#pragma once

#include "canvas/wrapper/component_container.h"
#include "sheets/model/table_data.h"

namespace sarvik {

class ChartBase;
class SarvikValueSeries;
class StackedSeries;

// Decides by itself which values or histories a wrapper shows. It knows its own among them by `queryId`
// alone. All changes within a tick of the commit timer lead to one synchronisation, and that to one data
// pass.
class ComponentQueryBase : public Object, public IComponentQuery {
  KV_OBJECT(ComponentQueryBase)
  KV_MEMBER_THEN(QString, queryId, setQueryId, invalidateSeries)
  KV_MEMBER_THEN(int, queryType, setQueryType, invalidateSeries, 0)
  KV_MEMBER_THEN(int, sheetid, setSheetid, invalidateSeries, -1)
  KV_MEMBER_THEN(bool, autostack, setAutostack, invalidateSeries, false)  // off dissolves a leading set

 public:
  static constexpr int PQT_HISTORIC = 1;
  static constexpr int PQT_REALTIME = 2;
  static constexpr int COMMIT_DUTY = 100;  // milliseconds

  ComponentQueryBase();
  ~ComponentQueryBase() override;

  SarvikComponentContainer* sarvikComponentContainer() const { return wrapper_; }
  void setSarvikComponentContainer(ISarvikComponentContainer* wrapper) override;
  KvTableData* table() const { return table_; }
  void setTable(const Ref<KvTableData>& table);

  virtual QString getName() const { return getClassName(); }  // its heading in the inspector
  QString getClassName() const { return classInfo().shortName(); }
  virtual void setForceSynchronize(bool) { invalidateSeries(); }
  void setDeleteQuery(const Value&);  // asks whether its values are to go with it

  void invalidateProperties();
  void invalidateSeries();
  void invalidateData();

 protected:
  virtual void commitProperties();
  virtual bool canBeSynchronized() const = 0;
  virtual void synchronizeHistoric() = 0;
  virtual void synchronizeRealtime() = 0;
  virtual void checkLoadData() = 0;
  virtual void customizeSeries() {}  // of a chart, after they were stacked

  void synchronize();
  void processBeforeDelete(bool deleteSeries);
  void blockInspector();
  void updatePropertyInspector();
  void internalTrace(const QString& message) const;

  // --- what it manages ---
  Ref<ChartBase> chart() const;  // none for other widgets
  bool owns(const SarvikValue& value) const;
  std::vector<Ref<SarvikValue>> ownValuesIn(const ObservableList* list) const;
  std::vector<Ref<SarvikValueSeries>> getManagedSarvikValueSeries() const;  // with placeholders
  Ref<ObservableList> getManagedSarvikValueCollection();  // may hold the values of others too
  std::vector<Ref<SarvikValue>> managedProviders();       // of its type
  bool bind(SarvikValue& value);                          // without refreshing the inspector
  void remove(SarvikValue& provider);                     // a history with its series
  void setPropertyInManagedProviders(Name property, const QString& text);
  void setPropertyForAllManagedSeries(Name property, const QString& text);  // as a user's edit

  bool invalidateSeriesFlag_ = false;
  bool invalidateDataFlag_ = false;

 private:
  bool validateProperties();
  void widgetAdded();
  void handleTableDataChanged(TableChangeEvent& event);
  Ref<ObservableList> providers() const;
  Ref<ObservableList> collectionShownBy(const ChartBase& chart);
  bool updateStacking();

  WeakRef<SarvikComponentContainer> wrapper_;
  Ref<KvTableData> table_;
  Ref<StackedSeries> lastStacker_;  // keeps its settings while all its members are exchanged
  bool invalidatePropertiesFlag_ = false;
};

}  // namespace sarvik
