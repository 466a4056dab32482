#pragma once

#include "core/function.h"
#include "dashboard/contracts/ihosted_property.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/contracts/irepeater.h"
#include "dashboard/metadata/property_descriptor.h"

namespace sarvik {

class IModelContainer;
class RecordRenderers;

// The record of one property of a hosted widget: what documents store, and bindings, value maps and actions
// address. It sends "valueCommit" when its value, or something inside that, has changed. The record of an
// item renderer repeats it over the rows of another property; a query writes its rows into `data`.
class KvMediaAppProperty : public PropertyFlag,
                           public ISarvikRepeater,
                           public INeedClear,
                           public IHostedProperty {
  KV_OBJECT(KvMediaAppProperty)
  KV_MEMBER(Ref<PropertyDescriptor>, descriptor, setDescriptor)  // none until it is attached to a widget

 public:
  explicit KvMediaAppProperty(const QString& name = {}, const Value& value = nullptr);
  ~KvMediaAppProperty() override;

  Object* parent() const { return parent_; }  // the media component; none when detached
  void setParent(Object* media) { parent_ = media; }
  // While a document is written: none for what the widget or a query produces, unless it is a table.
  Value value() const override;
  void setValue(const Value& value) override;
  bool hasType(QStringView editorType) const { return descriptor_ && descriptor_->type() == editorType; }

  Value data() const override;
  void setData(const Value& rows) override;
  ISarvikRepeaterQuery* query() const override;
  void setQuery(ISarvikRepeaterQuery* query) override;
  Ref<Function> feedback() const override { return feedback_; }
  void setFeedback(const Ref<Function>& feedback) override { feedback_ = feedback; }

  // --- item renderers ---
  Ref<ObservableList> getBoundDataProvider() const;  // the rows that they repeat
  RecordRenderers& renderers();
  Value kvItemRenderer() const override;
  void setKvItemRenderer(const Value& markup) override;
  Ref<List> childRenderers() const override;
  Ref<Object> getInitialItemRenderer() override;
  void updateProperties(IRepeaterChildRenderer& renderer, int row = 0) override;
  bool shouldSerializeChildren() const override { return false; }
  bool simpleRepeater() const override { return false; }
  Container* repeaterContainer() override { return nullptr; }

  bool clearAll() override;
  bool isClean() const override { return isClean_; }

 private:
  void release(const Value& old, const Value& next);
  void adopt(const Value& value);
  void commitValue() { dispatch("valueCommit"_n); }
  IModelContainer* modelContainer() const;

  WeakRef<Object> parent_;
  Value data_;
  Ref<Object> query_;
  Ref<Function> feedback_;
  Ref<RecordRenderers> renderers_;  // few records have any
  bool isClean_ = false;
};

using PropertyRecords = std::vector<Ref<KvMediaAppProperty>>;

}  // namespace sarvik
